import type { ReactNode } from "react";
import { createStore } from "zustand/vanilla";
import { onSessionEnd } from "../session/session";
import { BAND, type Layer, topLayer } from "./layers";

interface Question {
  id: number;
  /** The top layer at the time it opened; the dialog is stacked above it. */
  from: Layer | undefined;
  /** False once answered. It stays mounted a moment longer to fade out. */
  isOpen: boolean;
  render: (isOpen: boolean) => ReactNode;
  dismiss: () => void;
}

const FADE_MS = 300;

export const questions = createStore<readonly Question[]>(() => []);
let lastId = 0;

/** Shows a dialog above everything that is open and waits for its answer; undefined when it is dismissed. */
export function ask<T>(
  render: (isOpen: boolean, answer: (value?: T) => void) => ReactNode,
): Promise<T | undefined> {
  const id = ++lastId;
  return new Promise((resolve) => {
    const answer = (value?: T) => {
      resolve(value);
      questions.setState((all) => all.map((one) => (one.id === id ? { ...one, isOpen: false } : one)), true);
      setTimeout(() => questions.setState((all) => all.filter((one) => one.id !== id), true), FADE_MS);
    };
    const question: Question = {
      id,
      from: topLayer(BAND.lock),
      isOpen: true,
      render: (isOpen) => render(isOpen, answer),
      dismiss: () => answer(),
    };
    questions.setState((all) => [...all, question], true);
  });
}

// A dialog must not be answered by the next session.
onSessionEnd(() => {
  for (const { dismiss } of questions.getState()) dismiss();
});
