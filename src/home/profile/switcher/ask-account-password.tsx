import { useRef, useState } from "react";
import { ask } from "@/core/overlay/ask";
import { FormDialog } from "@/core/overlay/FormDialog";
import { BAND } from "@/core/overlay/layers";
import { PasswordField } from "@/core/ui/fields/PasswordField";

interface PromptProps {
  username: string;
  /** Why the last password was refused. */
  refusal?: string;
  isOpen: boolean;
  answer: (password?: string) => void;
}

function PasswordPrompt({ username, refusal, isOpen, answer }: PromptProps) {
  const field = useRef<HTMLInputElement>(null);
  const [password, setPassword] = useState("");
  return (
    <FormDialog
      open={isOpen}
      priority={BAND.dialog}
      initialFocus={field}
      title={`Switch to ${username}`}
      subtitle="Please enter account password to switch"
      submitLabel="Switch Account"
      canSubmit={password !== ""}
      onSubmit={() => answer(password)}
      onClose={() => answer()}
    >
      <PasswordField
        ref={field}
        label="Password"
        placeholder="Enter account password"
        error={password ? undefined : refusal}
        value={password}
        onChange={setPassword}
      />
    </FormDialog>
  );
}

/** The password as typed, or undefined when the user cancels. */
export const askAccountPassword = (username: string, refusal?: string): Promise<string | undefined> =>
  ask<string>((isOpen, answer) => (
    <PasswordPrompt username={username} refusal={refusal} isOpen={isOpen} answer={answer} />
  ));
