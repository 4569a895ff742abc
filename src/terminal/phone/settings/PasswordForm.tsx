/*
 * Lets the logged-in user change the password in a small inline form. The three inputs are drawn
 * from one table and kept in one state object. Saving checks them locally, sends the request
 * through `useSubmit`, and then reports the result by `notify`, closes the form, or does both,
 * depending on the returned status.
 */
import { type FormEvent, useState } from "react";
import { useSubmit } from "@/core/api/submit";
import { useCloseWhenSent } from "@/core/overlay/useCloseWhenSent";
import { changePassword } from "@/shell";
import { useTerminal } from "../../state/terminal";

/**
 * State key, visible label and autocomplete hint of each input. `as const` keeps the keys literal,
 * so `typed[name]` type-checks.
 */
const FIELDS = [
  ["current", "Current password", "current-password"],
  ["next", "New password", "new-password"],
  ["repeat", "Repeat new password", "new-password"],
] as const;

const TEXTS = {
  what: "Change your password",
  where: "the login",
  inlineError: true,
  refused: "Check your current password",
  network: "No connection to server",
};

export function PasswordForm({ onClose }: { onClose: () => void }) {
  const { notify } = useTerminal();
  const [typed, setTyped] = useState({ current: "", next: "", repeat: "" });
  const [submit, isSending] = useSubmit("change-password");

  const closeWhenSent = useCloseWhenSent(onClose, typed);

  // The mismatch check comes first, so three empty fields pass it and get "Fill all fields".
  // `repeat` needs no emptiness check of its own, being equal to `next` by then.
  const save = async (event: FormEvent) => {
    event.preventDefault();
    const { current, next, repeat } = typed;
    if (next !== repeat) return notify({ ok: false, message: "New passwords do not match" });
    if (!current || !next) return notify({ ok: false, message: "Fill all fields" });
    // Taken before the request starts, and called only once the answer is known.
    const close = closeWhenSent();
    const { status, message } = await submit(
      () => changePassword({ password: next, old_password: current }),
      TEXTS,
    );
    // A failure leaves the form open with its input, for another try. An unknown outcome closes it
    // without a message from here.
    if (status === "failed") notify({ ok: false, message });
    if (status === "done") notify({ ok: true, message: message || "Password changed" });
    if (status === "done" || status === "unknown") close();
  };

  return (
    <form
      onSubmit={save}
      className="grid grid-cols-2 gap-2 border-line border-b bg-card p-4 text-base *:h-11 *:rounded-lg"
    >
      {FIELDS.map(([name, label, autoComplete]) => (
        <input
          key={name}
          type="password"
          aria-label={label}
          placeholder={label}
          autoComplete={autoComplete}
          value={typed[name]}
          onChange={({ target }) => setTyped({ ...typed, [name]: target.value })}
          className="col-span-2 min-w-0 border border-line bg-surface px-3 -outline-offset-1"
        />
      ))}
      <button type="button" onClick={onClose} className="border border-line">
        Cancel
      </button>
      <button
        type="submit"
        aria-busy={isSending}
        className="bg-brand font-semibold text-white aria-busy:opacity-50"
      >
        Save
      </button>
    </form>
  );
}
