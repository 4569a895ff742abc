import { useEffect, useState } from "react";
import { useNavigate } from "react-router";
import type { Operation } from "@/core/api/operations";
import { explain, type FailureTexts, request } from "@/core/api/request";
import { useAction } from "@/core/api/useAction";
import { refreshBrand } from "@/core/brand/brand";
import { type Fields, text } from "@/core/read";
import { playSound } from "@/core/sound/sound";
import { toast } from "@/core/toast";
import { emptyCode } from "@/core/ui/fields/CodeField";
import { useCountdown } from "../kit/useCountdown";

export type Step = 1 | 2 | 3;

/** By field; an empty message is none. */
export type Messages<K extends string> = Partial<Record<K | "otp", string>>;

const RESEND_WAIT = 60;
/** How long the last outcome can be read before the sign-in screen follows, in milliseconds. */
const FAREWELL = 1200;
const CODE_LENGTH = 6;

export const mobileMessage = (phone: string): string =>
  !phone.trim() ? "Mobile number is required" : phone.length < 10 ? "Min 10 digits required" : "";

/** What is wrong with a new password, and with its repetition. */
export function passwordMessages(
  password: string,
  repeated: string,
  texts: { missing: string; short: string; notRepeated: string },
): [password: string, repeated: string] {
  const short = password.length < 6 ? texts.short : "";
  const different = repeated === password ? "" : "Passwords do not match";
  return [password ? short : texts.missing, repeated ? different : texts.notRepeated];
}

interface OutcomeTexts extends FailureTexts {
  /** Shown for an accepted request whose answer has no message. */
  done: string;
  /** Without a sound when it fails. */
  quiet?: boolean;
}

/** Sends a request and tells how it went; gives the failure, if any. */
export async function ask(
  operation: Operation,
  record: Fields,
  { done, quiet, ...failed }: OutcomeTexts,
  signal?: AbortSignal,
): Promise<unknown> {
  try {
    const answer = await request(operation, record, { signal });
    toast.success(text(answer.message) || done);
  } catch (failure) {
    const message = explain(failure, failed);
    if (message) toast.error(message);
    if (message && !quiet) playSound("error");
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
  const [resend, isResending] = useAction((operation: Operation, record: Fields) =>
    sendCode(operation, record, RESENT),
  );
  const navigate = useNavigate();

  // The choice of a brand may be stored without a notice.
  useEffect(() => {
    const timer = setInterval(refreshBrand, 300);
    return () => clearInterval(timer);
  }, []);

  useEffect(() => {
    if (!isDone) return;
    const timer = setTimeout(navigate, FAREWELL, "/login");
    return () => clearTimeout(timer);
  }, [isDone, navigate]);

  /** True when a code is on its way. */
  async function sendCode(operation: Operation, record: Fields, texts: OutcomeTexts): Promise<boolean> {
    if (await ask(operation, record, texts)) return false;
    startWait(RESEND_WAIT);
    return true;
  }

  const unmark = (name: K | "otp") =>
    setMessages((known) => (known[name] ? { ...known, [name]: "" } : known));

  return {
    step,
    setStep,
    fields,
    setField(name: K, value: string) {
      setFields((known) => ({ ...known, [name]: value }));
      unmark(name);
    },
    otp,
    setOtp(boxes: string[]) {
      setOtp(boxes);
      unmark("otp");
    },
    messages,
    setMessages,
    /** Shows what is wrong with the fields; true when nothing is. */
    check(found: Messages<K>): boolean {
      setMessages(found);
      return !Object.values(found).some(Boolean);
    },
    /** The whole code; undefined, and said so, while a box is empty. */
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
    resendCode: (operation: Operation, record: Fields) => wait === 0 && resend(operation, record),
    back: () => setStep((now) => (now === 3 ? 2 : 1)),
    /** The last step went through: the sign-in screen follows unless the visitor leaves first. */
    finish() {
      playSound("login");
      setDone(true);
    },
  };
}

export type Steps<K extends string> = ReturnType<typeof useSteps<K>>;
