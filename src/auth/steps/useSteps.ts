import { useEffect, useState } from "react";
import { useNavigate } from "react-router";
import type { ApiAnswer } from "@/core/api/contract";
import { explain, type FailureTexts, Refusal, toastFailure, UnknownOutcome } from "@/core/api/request";
import { useAction } from "@/core/api/useAction";
import { text } from "@/core/read";
import { followStore } from "@/core/session/session";
import { playSound } from "@/core/sound/sound";
import { toast } from "@/core/toast";
import { emptyCode } from "@/core/ui/fields/CodeField";
import { useCountdown } from "../ui/useCountdown";

export type Step = 1 | 2 | 3;

/** Error messages by field; an empty text means no error. */
export type Messages<K extends string> = Partial<Record<K | "otp", string>>;

const RESEND_WAIT = 60;
/** Milliseconds to read the last toast before the redirect to the sign-in screen. */
const REDIRECT_DELAY = 1200;
const CODE_LENGTH = 6;

export const mobileMessage = (phone: string): string =>
  !phone.trim() ? "Mobile number is required" : phone.length < 10 ? "Min 10 digits required" : "";

/** Validates a new password and its repetition. */
export function passwordMessages(
  password: string,
  repeated: string,
  texts: { missing: string; short: string; notRepeated: string },
): [password: string, repeated: string] {
  const short = password.length < 6 ? texts.short : "";
  const different = repeated === password ? "" : "Passwords do not match";
  return [password ? short : texts.missing, repeated ? different : texts.notRepeated];
}

type Send = () => Promise<ApiAnswer>;

interface OutcomeTexts extends FailureTexts {
  /** The success toast when the response has no message. */
  done: string;
  /** Plays no sound on failure. */
  quiet?: boolean;
}

const UNSURE = "No answer came. It may have gone through: try to sign in.";

/** Sends a request and toasts the outcome; returns the failure, if any. */
export async function sendStep(send: Send, { done, quiet, ...failed }: OutcomeTexts): Promise<unknown> {
  try {
    const answer = await send();
    toast.success(text(answer.message) || done);
  } catch (failure) {
    toastFailure(failure instanceof UnknownOutcome ? new UnknownOutcome(UNSURE) : failure, failed);
    if (!quiet && explain(failure, failed)) playSound("error");
    return failure;
  }
}

const RESENT: OutcomeTexts = {
  done: "OTP resent successfully",
  refused: "Failed to resend OTP",
  network: "Failed to resend OTP",
  quiet: true,
};

/** What the password reset and the sign-up share: three steps, their fields and messages, and a one-time code. */
export function useSteps<K extends string>(emptyFields: Record<K, string>) {
  const [step, setStep] = useState<Step>(1);
  const [fields, setFields] = useState(emptyFields);
  const [otp, setOtp] = useState(() => emptyCode(CODE_LENGTH));
  const [messages, setMessages] = useState<Messages<K>>({});
  const [wait, startWait] = useCountdown();
  const [isDone, setDone] = useState(false);
  const [run, isBusy] = useAction((action: () => Promise<void>) => action());
  const [resend, isResending] = useAction((send: Send) => sendCode(send, RESENT));
  const navigate = useNavigate();

  // The brand choice can be stored without an event, so poll for it.
  useEffect(() => {
    const timer = setInterval(followStore, 300);
    return () => clearInterval(timer);
  }, []);

  useEffect(() => {
    if (!isDone) return;
    const timer = setTimeout(navigate, REDIRECT_DELAY, "/login");
    return () => clearTimeout(timer);
  }, [isDone, navigate]);

  /**
   * True when a code was sent. It empties the boxes of the old one, unless something was typed into them meanwhile. What
   * is wrong with the user name is also said beside it.
   */
  async function sendCode(send: Send, texts: OutcomeTexts): Promise<boolean> {
    const failure = await sendStep(send, texts);
    if (failure instanceof Refusal && /user ?name/i.test(failure.message))
      setMessages({ username: failure.message } as Messages<K>);
    if (failure) return false;
    setOtp((now) => (now === otp ? emptyCode(CODE_LENGTH) : now));
    clearMessage("otp");
    startWait(RESEND_WAIT);
    return true;
  }

  const clearMessage = (name: K | "otp") =>
    setMessages((known) => (known[name] ? { ...known, [name]: "" } : known));

  return {
    step,
    setStep,
    fields,
    setField(name: K, value: string) {
      setFields((known) => ({ ...known, [name]: value }));
      clearMessage(name);
    },
    otp,
    setOtp(boxes: string[]) {
      setOtp(boxes);
      clearMessage("otp");
    },
    messages,
    setMessages,
    /** Shows the fields' errors; true when there are none. */
    check(found: Messages<K>): boolean {
      setMessages(found);
      return !Object.values(found).some(Boolean);
    },
    /** The complete code. While a box is empty it shows an error and returns undefined. */
    readCode(): string | undefined {
      const code = otp.join("");
      const isWhole = code.length === CODE_LENGTH;
      setMessages((isWhole ? {} : { otp: "Please enter 6-digit OTP code" }) as Messages<K>);
      return isWhole ? code : undefined;
    },
    wait,
    sendCode,
    isBusy,
    isResending,
    isDone,
    run: (action: () => Promise<void>) => !isDone && run(action),
    resendCode: (send: Send) => wait === 0 && resend(send),
    back: () => setStep((now) => (now === 3 ? 2 : 1)),
    /**
     * After the last step: redirects to the sign-in screen unless the user leaves first. So it does without an answer,
     * since a login shows whether the step went through.
     */
    finish(failure: unknown) {
      if (!failure) playSound("login");
      if (!failure || failure instanceof UnknownOutcome) setDone(true);
    },
  };
}

export type Steps<K extends string> = ReturnType<typeof useSteps<K>>;
