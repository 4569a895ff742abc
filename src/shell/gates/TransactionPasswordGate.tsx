/*
 * Holds back its children until the owner has proved the transaction password, with one phase
 * deciding what is rendered. A closed gate starts in "loading", where the effect asks the backend
 * for the status and moves on to entry, set-up or the open application. Both forms receive the
 * same message text and the same way to open, so a message survives a change of phase unless
 * something clears it. Roles other than the owner start in "open" and send no status request.
 */
import { Check, X } from "lucide-react";
import { type ReactNode, useEffect, useState } from "react";
import { Refusal, request, requestWithPassword } from "@/core/api/request";
import { useSubmit } from "@/core/api/submit";
import { rememberFields } from "@/core/device/focus";
import { failureText, flag } from "@/core/read";
import { UserRole } from "@/core/roles";
import { getSession } from "@/core/session/session";
import { Button } from "@/core/ui/controls/Button";
import { cx } from "@/core/ui/cx";
import { PasswordField } from "@/core/ui/fields/PasswordField";
import { Loading } from "@/core/ui/states/Loading";
import { setTransactionPassword } from "../actions";
import { GateCard } from "./GateCard";
import {
  hasPassed,
  lockOutText,
  type NewPassword,
  rememberPassed,
  TRANSACTION_PASSWORD_RULES,
  validationError,
} from "./owner-gate";
import { usePasswordCheck } from "./usePasswordCheck";

type Phase = "loading" | "enter" | "setup" | "open";

/**
 * Evaluated when the gate mounts, to choose the first phase. The mark behind hasPassed is named
 * after the account id and the end of the token, so a new login finds no mark of its own.
 */
const isGateClosed = (): boolean => getSession().role === UserRole.owner && !hasPassed();

/** Blocks the owner's application until the transaction password was entered in this window. */
export function TransactionPasswordGate({ children }: { children: ReactNode }) {
  const [phase, setPhase] = useState<Phase>(() => (isGateClosed() ? "loading" : "open"));
  const [text, setText] = useState("");

  // Runs again whenever the phase returns to "loading", which is how the set-up form has the
  // status checked anew.
  useEffect(() => {
    if (phase !== "loading") return;
    request("tpassword_status").then(
      ({ required, needs_setup, locked_until }) => {
        // An owner who needs no password is marked as passed too, so a later mount for this login
        // skips the request.
        if (!flag(required)) rememberPassed();
        // "Not required" wins over the need for a set-up. With required true, needs_setup true
        // leads to "setup", and a missing needs_setup to "enter".
        setPhase(!flag(required) ? "open" : flag(needs_setup) ? "setup" : "enter");
        // Shows a running lock-out at once; without one the text becomes empty, which also removes
        // an older message.
        setText(lockOutText(locked_until));
      },
      (failure) => {
        // A failed status request leads to the entry form and not to the application, so the gate
        // stays closed when the backend cannot be reached.
        setPhase("enter");
        setText(failureText(failure));
      },
    );
  }, [phase]);

  // The mark outlives this component, while the phase does not: after a remount the mark alone
  // keeps the gate open.
  const open = () => {
    rememberPassed();
    setPhase("open");
  };
  const form = { text, setText, open };
  if (phase === "open") return children;
  if (phase === "loading") return <Loading />;
  return phase === "enter" ? (
    <Enter {...form} setUp={() => setPhase("setup")} />
  ) : (
    <SetUp {...form} check={() => setPhase("loading")} />
  );
}

const GATE_FIELD = { eyeLabels: ["Show", "Hide"] } as const;

interface FormProps {
  text: string;
  setText: (text: string) => void;
  open: () => void;
}

function Enter({ text, setText, open, setUp }: FormProps & { setUp: () => void }) {
  const { run, isBusy, field } = usePasswordCheck(
    async (tpassword) => {
      if (!tpassword) return;
      // Removes the previous refusal before the new try, so that it is not shown while the request
      // runs.
      setText("");
      // A rejection skips open() and ends in the failure handler below.
      await requestWithPassword("tpassword_verify", { tpassword });
      open();
    },
    (failure) => {
      // A password that was reset meanwhile cannot be entered any more, so this refusal switches
      // to the set-up form without a message.
      if (failure instanceof Refusal && flag(failure.answer.needs_setup)) setUp();
      else setText(failureText(failure) || "Wrong transaction password");
    },
  );
  return (
    <GateCard
      title="Enter transaction password"
      text={`Hi ${getSession().username}. Enter your transaction password to open the app.`}
      onSubmit={run}
    >
      <PasswordField label="Transaction password" {...GATE_FIELD} {...field} />
      <FormFooter text={text} isBusy={isBusy} disabled={!field.value}>
        Unlock
      </FormFooter>
    </GateCard>
  );
}

const EMPTY: NewPassword = { login: "", password: "", again: "" };

/** `check` finds out whether a password is set. */
function SetUp({ text, setText, open, check }: FormProps & { check: () => void }) {
  const [typed, setTyped] = useState(EMPTY);
  const field = (name: keyof NewPassword) => ({
    ...GATE_FIELD,
    value: typed[name],
    // The three fields share one state object, so each change copies the other two values.
    onChange: (value: string) => setTyped({ ...typed, [name]: value }),
  });
  const [submit, isBusy] = useSubmit("transaction-password");
  const save = async () => {
    // Only the first problem is reported: "abcdefgh" has the length and a letter, and stops at the
    // missing number.
    const problem = validationError(typed);
    if (problem) {
      rememberFields()(problem, document.activeElement);
      return setText(problem);
    }
    // The message is cleared when submit calls this function, not already when the button is
    // pressed.
    const send = () => {
      setText("");
      return setTransactionPassword({ login_password: typed.login, new_tpassword: typed.password });
    };
    const { status, message } = await submit(send, {
      what: "Set your transaction password",
      where: "the next screen",
      refused: "Could not save",
      inlineError: true,
    });
    // With an unknown outcome the password may or may not be stored, so the gate goes back to
    // "loading" and lets the backend's status choose the form.
    if (status === "done") open();
    else if (status === "unknown") check();
    // The second half of a double press must not wipe the refusal of the first.
    else if (status !== "cancelled") setText(message);
  };
  return (
    <GateCard
      title="Set a strong transaction password"
      text="Your account needs a new transaction password. It is stored encrypted: nobody, including your upline, can see it."
      onSubmit={save}
    >
      <PasswordField autoFocus label="Your login password" {...field("login")} />
      <PasswordField label="New transaction password" {...field("password")} />
      <Rules password={typed.password} />
      <PasswordField label="New transaction password again" {...field("again")} />
      <FormFooter text={text} isBusy={isBusy}>
        Save and open app
      </FormFooter>
    </GateCard>
  );
}

function Rules({ password }: { password: string }) {
  return (
    <ul className="grid grid-cols-[auto_auto] gap-x-4 gap-y-1.5 text-xs">
      {TRANSACTION_PASSWORD_RULES.map(([text, pattern]) => {
        // Tested on every keystroke against the same rules that validationError uses, so the list
        // and the message agree.
        const met = pattern.test(password);
        const Icon = met ? Check : X;
        return (
          <li key={text} className={cx("flex items-start gap-1.5", met ? "text-buy" : "text-muted")}>
            <Icon aria-label={met ? "Met:" : "Missing:"} className="mt-px size-3.5 shrink-0" />
            {text}
          </li>
        );
      })}
    </ul>
  );
}

interface FormFooterProps {
  text: string;
  isBusy: boolean;
  /**
   * The set-up form leaves it out: its button works with empty fields, so that the validation can
   * say what is missing.
   */
  disabled?: boolean;
  children: ReactNode;
}

function FormFooter({ text, isBusy, disabled, children }: FormFooterProps) {
  return (
    <>
      {text && (
        <p role="alert" className="text-sell text-sm">
          {text}
        </p>
      )}
      <Button type="submit" variant="primary" size="large" busy={isBusy} disabled={disabled}>
        {children}
      </Button>
    </>
  );
}
