/*
 * Asks for an account's password in a dialog before switching to it. The typed text lives in the
 * prompt's own state and leaves it through `answer`: submitting passes the password, closing
 * passes nothing. The password is handed back as typed and is not checked here.
 */
import { useRef, useState } from "react";
import { ask } from "@/core/overlay/ask";
import { FormDialog } from "@/core/overlay/FormDialog";
import { BAND } from "@/core/overlay/layers";
import { PasswordField } from "@/core/ui/fields/PasswordField";

interface PromptProps {
  username: string;
  isOpen: boolean;
  /**
   * An empty field turns `canSubmit` off, so a call without an argument stands for a cancel and
   * not for an empty password.
   */
  answer: (password?: string) => void;
}

function PasswordPrompt({ username, isOpen, answer }: PromptProps) {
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
        value={password}
        onChange={setPassword}
      />
    </FormDialog>
  );
}

/** The password as typed, or undefined when the user cancels. */
export const askAccountPassword = (username: string): Promise<string | undefined> =>
  ask<string>((isOpen, answer) => <PasswordPrompt username={username} isOpen={isOpen} answer={answer} />);
