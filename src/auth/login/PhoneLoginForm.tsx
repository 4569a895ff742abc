/*
 * Draws the narrow-screen login page and defines what it shares with the desktop layout, namely
 * the props and the sign-in button. The page offers two ways on: a link row reports which kind of
 * account to open, and the fields below sign in to an existing one. All values and setters come
 * from the form object made by useLoginForm, so this code only lays them out. Submitting, by
 * button or by keyboard, runs through the submit handler of that object.
 */
import { Button } from "@/core/ui/controls/Button";
import { Switch } from "@/core/ui/controls/Switch";
import type { AccountKind } from "../opening/account";
import type { BrandRecord } from "../ui/brand";
import {
  FormFooter,
  FormGroup,
  FormHeader,
  FormInputRow,
  FormLinkRow,
  FormSectionHead,
  FormValueRow,
} from "../ui/rows";
import { TermsLine } from "../ui/TermsLine";
import type { LoginForm } from "./useLoginForm";

/**
 * Used by both layouts, which lets the Login screen build these props once and pass them to
 * whichever it shows.
 */
export interface LoginFormProps {
  /**
   * Created by the parent, which lets its typed values outlive the layout: they remain when the
   * view changes to account opening and back, and account opening can fill them in through fillIn.
   */
  form: LoginForm;
  brand: BrandRecord;
  /** Missing when there is no other brand to choose. */
  onChangeServer: (() => void) | undefined;
}

/**
 * Adds onOpen to the shared props because this layout has no side pane. Its link rows do the same
 * job and report "real" or "demo", which the Login screen stores as its view.
 */
export function PhoneLoginForm({
  form,
  brand,
  onChangeServer,
  onOpen,
}: LoginFormProps & { onOpen: (kind: AccountKind) => void }) {
  // In the password row the type follows the spread, so it stays "password" whatever passwordField
  // contains. The switch hides its own label because the row already shows the same words, yet it
  // still receives the label as its name. The enterKeyHint values only change the caption of the
  // key on a touch keyboard, not what the key does.
  return (
    <form onSubmit={form.submit} className="flex min-h-0 flex-1 flex-col">
      <FormHeader brand={brand} />
      <div className="min-h-0 flex-1 overflow-y-auto bg-(--form-page) pb-6">
        <FormSectionHead>Register a new account</FormSectionHead>
        <FormGroup>
          <FormLinkRow
            title="Real account"
            sub="Open a live account: verify your mobile with an OTP"
            onClick={() => onOpen("real")}
          />
          <FormLinkRow
            title="Demo account"
            sub="Open an account to learn trading and test your strategies"
            onClick={() => onOpen("demo")}
          />
        </FormGroup>
        <FormSectionHead>Use existing account</FormSectionHead>
        <FormGroup>
          <FormValueRow label="Server" value={form.serverLabel} onClick={onChangeServer} />
          <FormInputRow
            label="Login"
            name="username"
            value={form.username}
            onChange={form.setUsername}
            placeholder="enter login"
            autoComplete="username"
            autoCapitalize="none"
            autoCorrect="off"
            spellCheck={false}
            enterKeyHint="next"
          />
          <FormInputRow {...form.passwordField} label="Password" type="password" enterKeyHint="go" />
          <FormValueRow
            label="Save password"
            trailing={
              <Switch
                label="Save password"
                labelHidden
                checked={form.savesPassword}
                onChange={form.setSavesPassword}
              />
            }
          />
        </FormGroup>
      </div>
      <FormFooter>
        <SignInButton form={form} wide />
        <TermsLine />
      </FormFooter>
    </form>
  );
}

/**
 * Serves both layouts, so the rule for when signing in is possible is the same in each. It must be
 * rendered inside the form, since it has no click handler and relies on its submit type.
 */
export function SignInButton({ form, wide }: { form: LoginForm; wide?: boolean }) {
  // Disabling the button also stops the Enter key, because a browser doesn't submit a form whose
  // default button is disabled. The caption changes while loading, so a search for the exact name
  // "Sign In" finds nothing during a request.
  return (
    <Button
      type="submit"
      variant="primary"
      size="large"
      wide={wide}
      busy={form.isLoading}
      disabled={!form.canSubmit}
    >
      {form.isLoading ? "Signing in…" : "Sign In"}
    </Button>
  );
}
