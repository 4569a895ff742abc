import { useEffect, useEffectEvent } from "react";
import { text } from "../read";
import { ask } from "./ask";
import { ConfirmDialog, type ConfirmTexts } from "./ConfirmDialog";
import { type PromptTexts, TransactionPasswordPrompt } from "./TransactionPasswordPrompt";

/** The question before a change: for a confirmation, or for the transaction password. */
export interface Question {
  /** What is done, to whose record and by how much. */
  what: string;
  confirm?: ConfirmTexts;
  password?: Omit<PromptTexts, "details">;
}

export interface LatestQuestion extends Question {
  /** The record that it is about is gone or has become another, so the question is withdrawn. */
  isGone?: boolean;
}

interface Answer extends Pick<LatestQuestion, "what" | "isGone"> {
  /** "" after a confirmation. */
  tpassword: string;
}

interface QuestionDialogProps {
  useLatest: () => LatestQuestion;
  isOpen: boolean;
  answer: (answer?: Answer) => void;
}

function QuestionDialog({ useLatest, isOpen, answer }: QuestionDialogProps) {
  const { what, confirm, password, isGone } = useLatest();
  const withdraw = useEffectEvent(() => answer({ what, isGone, tpassword: "" }));
  useEffect(() => {
    if (isGone) withdraw();
  }, [isGone]);
  const dialog = {
    isOpen,
    onClose: () => answer(),
    onConfirm: (tpassword = "") => answer({ tpassword, what }),
  };
  if (password) return <TransactionPasswordPrompt {...password} {...dialog} details={what} />;
  const isSaid = text(confirm?.message).includes(what);
  return <ConfirmDialog showDetails={isSaid ? undefined : what} {...confirm} {...dialog} />;
}

/** Undefined when the user cancels. `useLatest` is a hook that gives the question as its record is by now. */
export const askQuestion = (
  question: Question,
  useLatest: () => LatestQuestion = () => question,
): Promise<Answer | undefined> =>
  ask((isOpen, answer) => <QuestionDialog useLatest={useLatest} isOpen={isOpen} answer={answer} />);
