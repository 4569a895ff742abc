import type { ReactNode } from "react";
import { createStore } from "zustand/vanilla";
import { onSessionEnd } from "../session/session";
import { type Layer, topLayer } from "./layers";

interface Question {
  id: number;
  /** What lay on top when it was asked: the question lies above it. */
  from: Layer | undefined;
  /** Once answered it is drawn closed for a moment, so that it can fade. */
  isOpen: boolean;
  draw: (isOpen: boolean) => ReactNode;
  dismiss: () => void;
}

const FADE_MS = 300;

export const questions = createStore<readonly Question[]>(() => []);
let lastId = 0;

/** Shows a dialog above everything that is open and waits for its answer; undefined when the user left it. */
export function ask<T>(
  draw: (isOpen: boolean, answer: (value?: T) => void) => ReactNode,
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
      from: topLayer(),
      isOpen: true,
      draw: (isOpen) => draw(isOpen, answer),
      dismiss: () => answer(),
    };
    questions.setState((all) => [...all, question], true);
  });
}

// A question belongs to the login that it was put to.
onSessionEnd(() => {
  for (const { dismiss } of questions.getState()) dismiss();
});
