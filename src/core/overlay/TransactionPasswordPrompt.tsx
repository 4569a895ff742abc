import { KeyRound } from "lucide-react";
import { type ReactNode, type SyntheticEvent, useRef, useState } from "react";
import { Button } from "../ui/controls/Button";
import { PasswordField } from "../ui/fields/PasswordField";
import { Dialog } from "./Dialog";
import { BAND } from "./layers";

export interface PromptTexts {
  /** The action. */
  title: string;
  /** The question; by default the details are. */
  subtitle?: string;
  /** Whose records it changes, and how much of them. */
  details: string;
  /** What else to know before the action. */
  note?: ReactNode;
}

interface PromptProps extends PromptTexts {
  isOpen: boolean;
  onClose: () => void;
  /** Receives the password as typed; the backend checks it. */
  onConfirm: (password: string) => void;
}

/** Asks for the transaction password. It is never stored: it goes with the next request, which fails if it is wrong. */
export function TransactionPasswordPrompt({
  isOpen,
  onClose,
  onConfirm,
  title,
  subtitle,
  details,
  note,
}: PromptProps) {
  const field = useRef<HTMLInputElement>(null);
  const [password, setPassword] = useState("");
  const submit = (event: SyntheticEvent) => {
    event.preventDefault();
    if (isOpen && password.trim()) onConfirm(password);
  };
  return (
    <Dialog
      sticky
      open={isOpen}
      onClose={onClose}
      initialFocus={field}
      priority={BAND.stacked}
      className="max-w-sm"
      title={
        <span className="flex items-center gap-2.5 uppercase">
          <KeyRound aria-hidden="true" className="size-5 shrink-0 text-amber-500" />
          {title}
        </span>
      }
      subtitle={
        subtitle ? (
          <>
            {subtitle}
            <span className="mt-1 block font-medium text-ink">{details}</span>
          </>
        ) : (
          `${details}?`
        )
      }
    >
      <form noValidate onSubmit={submit}>
        <PasswordField
          ref={field}
          required
          label="Transaction Password"
          placeholder="••••••••"
          value={password}
          onChange={setPassword}
        />
        {note && <div className="mt-3">{note}</div>}
        <div className="mt-5 flex gap-3 *:flex-1">
          <Button onClick={onClose}>Cancel</Button>
          <Button type="submit" variant="primary">
            Confirm &amp; Submit
          </Button>
        </div>
      </form>
    </Dialog>
  );
}
