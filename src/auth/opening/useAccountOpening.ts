/*
 * Holds the form state for opening a real or a demo account and turns it into requests. A real
 * account takes two steps: sendCode sends a code to the typed number and stores a target with the
 * user name and passwords, then open registers that target together with the typed code. A demo
 * account needs no code and takes its credentials from the answer. Both ways end in finish, which
 * starts showing the credentials before it reports the account to the caller.
 */
import { useRef, useState } from "react";
import { Refusal, type RequestOptions, SessionOver, toastFailure, UnknownOutcome } from "@/core/api/request";
import { useAction } from "@/core/api/useAction";
import { getDeviceId } from "@/core/device/device-id";
import { isTouchScreen } from "@/core/device/focus";
import { text } from "@/core/read";
import { toast } from "@/core/toast";
import { registerAccount, registerDemoAccount, sendSignUpCode } from "../actions";
import { SIGN_IN_LIMIT } from "../sign-in/sign-in";
import type { VisitorPlace } from "../sign-in/visitor";
import type { SignInBrand } from "../ui/brand";
import { useCountdown } from "../ui/useCountdown";
import { showAccount } from "./AccountOpenedSheet";
import {
  type AccountKind,
  areDetailsComplete,
  DEFAULT_DEMO_DEPOSIT,
  demoMobile,
  generateLoginName,
  generatePassword,
  isMobileValid,
  noFields,
  type OpenedAccount,
  type OpeningFields,
  tenDigits,
} from "./account";

export interface AccountOpeningProps {
  kind: AccountKind;
  brand: SignInBrand;
  place: () => VisitorPlace;
  /** The new account, whose credentials are on screen by now. */
  onCreated: (account: OpenedAccount) => void;
}

/** Where the last code went, with the generated user name and passwords: a retry or a new code keeps the same ones. */
interface CodeTarget {
  mobile: string;
  username: string;
  password: string;
  investor_password: string;
}

/**
 * Handed to the countdown after each sent code; canSend stays false until the countdown is back at
 * 0.
 */
const RESEND_WAIT = 30;

/**
 * A function and not a constant, because the time limit starts running when the signal is created:
 * each request, the retry with another user name included, gets a full one.
 */
const requestOptions = (): RequestOptions => ({
  signal: AbortSignal.timeout(SIGN_IN_LIMIT),
  success: { strict: false },
});

const showFailure = (failure: unknown, refused: string): void =>
  toastFailure(failure, { refused, network: "No connection to the server. Please try again." });

/** State and actions shared by the desktop and phone account-opening forms. */
export function useAccountOpening({ kind, brand, place, onCreated }: AccountOpeningProps) {
  const [fields, setFields] = useState(noFields);
  const [isAccepted, setAccepted] = useState(false);
  const [target, setTarget] = useState<CodeTarget>();
  const [code, setCode] = useState("");
  // The code as it stood when an opening was last refused. It is read only while typing, so a ref
  // is enough and changing it needs no render.
  const refusedCode = useRef("");
  const codeField = useRef<HTMLInputElement>(null);
  const [wait, startWait] = useCountdown();
  const [isCodeJustSent, setCodeJustSent] = useState(false);
  // Merges into the latest fields, so that two changes before one render do not undo each other.
  const set = (changes: Partial<OpeningFields>) => {
    setFields((known) => ({ ...known, ...changes }));
    setCodeJustSent(false);
  };

  const mobile = tenDigits(fields.mobile);
  // The target counts only while the typed number equals the one its code went to. Editing the
  // number hides it, and typing the old number again brings it back with the same user name and
  // passwords.
  const codeTarget = target?.mobile === mobile ? target : undefined;
  const hasCode = kind === "demo" || (codeTarget !== undefined && code.length >= 4);
  const server = brand.key;
  const domain = brand.record.DOMAIN;

  async function sendCode(): Promise<void> {
    if (!fields.first_name.trim()) {
      toast.error("Enter your first name first");
      return;
    }
    // Returns the user name along with the message, so that the name stored below is the one the
    // backend accepted, whether from the first attempt or the second.
    const send = async (username: string) => {
      const answer = await sendSignUpCode({ mobile, username, server, domain }, requestOptions());
      return { username, message: text(answer.message) };
    };
    try {
      const { username, message } = await send(codeTarget?.username ?? generateLoginName(fields.first_name))
        // The generated user name is taken: retry once with another.
        .catch((failure) => {
          // Any other refusal, and a second one after the retry, ends in the outer catch, which
          // leaves the earlier target and the typed code as they were.
          const isTaken = failure instanceof Refusal && /already registered/i.test(failure.message);
          if (!isTaken) throw failure;
          return send(generateLoginName(fields.first_name));
        });
      // Stored only after a successful answer. The number is the one this request carried, even if
      // the field has been edited since, and then the target does not apply to the new number.
      setTarget({
        mobile,
        username,
        password: codeTarget?.password ?? generatePassword(8),
        investor_password: codeTarget?.investor_password ?? generatePassword(8),
      });
      // Whoever has gone on to another field stays there.
      setCodeJustSent(!document.activeElement?.matches("input"));
      setCode("");
      startWait(RESEND_WAIT);
      toast.success(message || `OTP sent to ${mobile}`);
    } catch (failure) {
      showFailure(failure, "Could not send the OTP. Please try again.");
    }
  }

  function finish(account: OpenedAccount): void {
    void showAccount(account, brand.record.SERVER);
    onCreated(account);
  }

  async function openReal({ username, password, investor_password }: CodeTarget): Promise<void> {
    const { ip, latitude, longitude, city, country } = place();
    const answer = await registerAccount(
      {
        name: `${fields.first_name.trim()} ${fields.last_name.trim()}`,
        username,
        email: fields.email.trim(),
        mobile,
        password,
        investor_password,
        otp: code,
        real: 1,
        server,
        domain,
        ip,
        latitude,
        longitude,
        city,
        country,
      },
      requestOptions(),
    ).catch((failure) => {
      // The account may exist, and nobody else knows its passwords.
      if (failure instanceof UnknownOutcome || failure instanceof SessionOver) return undefined;
      // The remaining failures mean that no account was opened as far as is known, so they go on
      // to open, which shows them.
      throw failure;
    });
    // Without an answer the generated user name stands in for the confirmed one, and the account
    // is marked as unconfirmed. With an answer the last spread is of false, which adds no
    // property.
    finish({
      kind,
      username: (text(answer?.username) || username).toUpperCase(),
      password,
      investor_password,
      server: brand.record.SERVER,
      ...(!answer && { isUnconfirmed: true }),
    });
  }

  async function openDemo(): Promise<void> {
    // The device id is awaited while the first argument is built, so the time limit in the second
    // one starts only after it is known.
    const answer = await registerDemoAccount(
      {
        ...fields,
        mobile: demoMobile(fields.mobile),
        email: fields.email.trim(),
        server,
        deviceid: await getDeviceId(),
      },
      requestOptions(),
    );
    // An answer without a user name leaves no credentials to show, so it is handled like a
    // refusal.
    if (!text(answer.username)) throw new Refusal(answer);
    finish({
      kind,
      username: text(answer.username),
      password: text(answer.password),
      investor_password: text(answer.investor_password),
      server: text(answer.server),
      deposit: text(answer.deposit) || undefined,
      currency: text(answer.currency) || undefined,
    });
  }

  async function open(): Promise<void> {
    try {
      if (kind === "demo") await openDemo();
      else if (codeTarget) await openReal(codeTarget);
    } catch (failure) {
      const what = kind === "demo" ? "demo account" : "account";
      showFailure(failure, `Could not open the ${what}. Please try again.`);
      // Only a refusal says anything about the code. After a network failure the same code may
      // still be good, so further digits are added to it as usual.
      if (failure instanceof Refusal) refusedCode.current = code;
      // It is typed again, unless something else is being typed already.
      if (!isTouchScreen() && !document.activeElement?.matches("input")) codeField.current?.focus();
    }
  }

  // One lock for both requests, so that they never overlap.
  const [run, isBusy] = useAction((step: () => Promise<void>) => step());
  // Checked by the rule for real accounts, since only these need a code.
  const canSend = isMobileValid("real", fields.mobile) && !isBusy && wait === 0;
  const canOpen = areDetailsComplete(kind, fields) && isAccepted && hasCode && !isBusy;

  return {
    fields,
    set,
    // The deposit goes back to the default of the new currency, even if another amount was entered
    // before.
    chooseCurrency: (currency: OpeningFields["currency"]) =>
      set({ currency, deposit: DEFAULT_DEMO_DEPOSIT[currency] }),
    isAccepted,
    setAccepted,
    code,
    // Keeps digits only, six at most. If 1234 was refused and a 5 is typed behind it, the field
    // reports 12345 and the code becomes 5. Deleting a digit gives 123, which does not start with
    // 1234 and is kept as it is.
    setCode(typed: string) {
      const digits = typed.replace(/\D/g, "");
      // What is typed behind a refused code is another one.
      const another =
        code === refusedCode.current && digits.startsWith(code) ? digits.slice(code.length) : "";
      setCode((another || digits).slice(0, 6));
    },
    codeField,
    /** The number that the current code was sent to. */
    codeSentTo: kind === "real" ? codeTarget?.mobile : undefined,
    /** The code field takes the focus only then, not when retyping the number brings it back. */
    isCodeJustSent,
    wait,
    isBusy,
    canSend,
    sendCode: () => canSend && run(sendCode),
    canOpen,
    open: () => canOpen && run(open),
  };
}

export type AccountOpening = ReturnType<typeof useAccountOpening>;
