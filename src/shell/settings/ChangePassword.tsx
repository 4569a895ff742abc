/*
 * Renders the password form and sends the change. The three inputs share one entry value, and
 * field() binds each of them to it by name. On submit, passwordProblem looks at the whole form
 * first; only a form without a problem reaches changePassword, by way of submitOnce, which also
 * gets the entry and the wording for each outcome. The strength display uses the same
 * PASSWORD_RULES as that check, so the two cannot drift apart.
 */
import { ShieldCheck } from "lucide-react";
import { type SyntheticEvent, useRef } from "react";
import { useEntry } from "@/core/api/entry";
import { useSubmit } from "@/core/api/submit";
import { useSession } from "@/core/session/session";
import { StyledButton } from "@/core/ui/controls/StyledButton";
import { cx } from "@/core/ui/cx";
import { PasswordField } from "@/core/ui/fields/PasswordField";
import { RuleList } from "@/core/ui/fields/RuleList";
import { changePassword } from "../actions";
import { PASSWORD_RULES, type PasswordForm, passwordProblem, strengthOf } from "./new-password";
import { SettingsPage } from "./SettingsPage";

/**
 * Kept outside the component so that useEntry gets the same object at every render.
 */
const EMPTY: PasswordForm = { oldPassword: "", newPassword: "", confirmPassword: "" };

/** The account's own login password. The backend checks the current one. */
export default function ChangePassword() {
  // A view-only session sees the fields but gets no submit button.
  const viewOnly = useSession((session) => session.viewOnly);
  const first = useRef<HTMLInputElement>(null);
  const entry = useEntry(EMPTY, "", first);
  const { oldPassword, newPassword, confirmPassword } = entry.value;
  // Spread onto a PasswordField. The autoComplete values let a password manager tell the saved
  // password from the new one.
  const field = (name: keyof PasswordForm) => ({
    name,
    value: entry.value[name],
    // Builds on the latest value, so two fields filled before the next render, as a password
    // manager may do, both keep their text.
    onChange: (value: string) => entry.set((before) => ({ ...before, [name]: value })),
    autoComplete: name === "oldPassword" ? "current-password" : "new-password",
  });
  const [submitOnce, isBusy, refuse] = useSubmit("change-password");
  const submit = async (event: SyntheticEvent) => {
    // Without this the browser would submit the form itself and load a page.
    event.preventDefault();
    const problem = passwordProblem(entry.value);
    // A problem is a pair of message and field name, spread into the arguments of refuse.
    if (problem) return refuse(...problem);
    // The confirmation is compared on this side only and is not part of what is sent.
    await submitOnce(() => changePassword({ password: newPassword, old_password: oldPassword }), {
      what: "Change your password",
      where: "the login",
      entry,
      done: "Password updated successfully.",
      refused: "Verification failed. Check your current password.",
      network: "Failed to connect to market server",
    });
  };
  // The mismatch error stays away while the confirmation is empty, because the && chain then stops
  // at the empty text.
  return (
    <SettingsPage title="Change password">
      <p className="flex items-center gap-3 text-muted text-sm">
        <span className="grid size-10 shrink-0 place-items-center rounded-full bg-brand/10 text-brand">
          <ShieldCheck aria-hidden="true" className="size-5" />
        </span>
        Use a strong password you don't use anywhere else.
      </p>
      <form noValidate onSubmit={submit} className="grid gap-4">
        <PasswordField
          ref={first}
          label="Current password"
          placeholder="Enter current password"
          {...field("oldPassword")}
        />
        <PasswordField label="New password" placeholder="Enter new password" {...field("newPassword")} />
        {newPassword && <Strength password={newPassword} />}
        <PasswordField
          label="Confirm new password"
          placeholder="Re-enter new password"
          error={confirmPassword && confirmPassword !== newPassword && "Passwords don't match."}
          {...field("confirmPassword")}
        />
        {!viewOnly && (
          <StyledButton type="submit" busy={isBusy}>
            {isBusy ? "Updating…" : "Update password"}
          </StyledButton>
        )}
      </form>
    </SettingsPage>
  );
}

/**
 * The bars fill from the left by count and do not stand for particular rules. "abcdefg1" meets 2
 * of 3, so two bars get the brand colour and the third stays grey; at 3 of 3 all turn to bg-buy.
 */
function Strength({ password }: { password: string }) {
  const strength = strengthOf(password);
  const filled = strength === PASSWORD_RULES.length ? "bg-buy" : "bg-brand";
  return (
    <div className="grid gap-3">
      <div aria-hidden="true" className="flex gap-1.5">
        {PASSWORD_RULES.map(([rule], index) => (
          <span key={rule} className={cx("h-1 flex-1 rounded-full", index < strength ? filled : "bg-well")} />
        ))}
      </div>
      <RuleList rules={PASSWORD_RULES} typed={password} />
    </div>
  );
}
