/*
 * Keeps the conversation with the assistant and runs its questions. On mount it requests a
 * greeting, and afterwards ask appends the question at once and its answer when that arrives. Both
 * go through add, which also switches the typing state and starts a hand-over if the answer calls
 * for one.
 */
import { useEffect, useEffectEvent, useState } from "react";
import { askAssistant, isNotReady, NOT_READY, type Question } from "../actions";
import { chipLabel, readBotAnswer, type SupportBotAnswer } from "./answers";

const HAND_OVER_DELAY = 700;

const NO_CONNECTION: SupportBotAnswer = {
  text: "I could not connect right now. Please check your internet and try again.",
  chips: ["human"],
};

interface Entry extends SupportBotAnswer {
  id: number;
  mine: boolean;
  time: number;
}

export interface Assistant {
  entries: Entry[];
  isTyping: boolean;
  ask: (question: Question) => void;
}

/**
 * A failed request becomes an ordinary answer, so callers need no error branch. That includes a
 * cancelled one.
 */
const answerTo = (question: Question, signal?: AbortSignal): Promise<SupportBotAnswer> =>
  askAssistant(question, signal).then(
    ({ data }) => readBotAnswer(data),
    (failure) => (isNotReady(failure) ? { text: NOT_READY } : NO_CONNECTION),
  );

/** The conversation with the assistant, which starts with its greeting. */
export function useAssistant(onHandOver: () => void): Assistant {
  const [entries, setEntries] = useState<Entry[]>([]);
  const [isTyping, setTyping] = useState(true);

  const add = (content: SupportBotAnswer, mine: boolean) => {
    const time = Date.now();
    // Entries are only ever appended, so the position serves as a unique id. The updater form
    // matters because ask adds its answer after an await, when the entries it closed over are out
    // of date.
    setEntries((earlier) => [...earlier, { ...content, id: earlier.length, mine, time }]);
    setTyping(mine);
    // The delay leaves the answer readable for 700 ms before the view changes.
    if (content.handsOver) setTimeout(onHandOver, HAND_OVER_DELAY);
  };

  const addGreeting = useEffectEvent((answer: SupportBotAnswer) => add(answer, false));
  useEffect(() => {
    const controller = new AbortController();
    // A cancelled request still resolves with an answer, so the signal has to be checked before
    // adding it. Otherwise cancelling would put a connection message into the conversation.
    void answerTo({ intent: "start" }, controller.signal).then((answer) => {
      if (!controller.signal.aborted) addGreeting(answer);
    });
    return () => controller.abort();
  }, []);

  const ask = async (question: Question) => {
    add({ text: question.text ?? chipLabel(question.intent) }, true);
    add(await answerTo(question), false);
  };

  return { entries, isTyping, ask };
}
