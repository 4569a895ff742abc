/*
 * Draws the full-page lock and switches between two ways to open it: the device's biometric check
 * and the account password. The main view owns the choice of form and the one error text that both
 * forms show, so changing forms clears it in one place. Shortly after mounting it starts a
 * biometric check by itself; later checks come from the buttons. Success in either form ends in
 * `onUnlock`, after which the parent removes the view. Logging out is the other way off the
 * screen, and it is announced through a signal instead.
 */
import { CircleAlert, Fingerprint, Lock, ScanFace } from "lucide-react";
import { type SyntheticEvent, useEffect, useEffectEvent, useMemo, useState } from "react";
import { explain, requestWithPassword } from "@/core/api/request";
import { useAction } from "@/core/api/useAction";
import { useBrandConfig } from "@/core/brand/brand";
import { BiometricService } from "@/core/device/biometrics";
import { Dialog } from "@/core/overlay/Dialog";
import { BAND } from "@/core/overlay/layers";
import { logOut } from "@/core/session/logout";
import { useSession } from "@/core/session/session";
import { emit } from "@/core/signals";
import { styleValues, themeAccents } from "@/core/theme/palette";
import { Button } from "@/core/ui/controls/Button";
import { PasswordField } from "@/core/ui/fields/PasswordField";
import { Spinner } from "@/core/ui/states/Spinner";
import { usePasswordCheck } from "../gates/usePasswordCheck";

/** Delays the system prompt until the user has seen the lock screen. */
const PROMPT_AFTER = 650;

/**
 * The values double as words on the buttons, as in "Use Face ID" or "Back to Fingerprint".
 */
type Kind = "Face ID" | "Fingerprint";

/** The device's biometric type; "Face ID" until it is known. */
function useKind(): Kind {
  // A wrong first guess affects just the icon and the labels, because `authenticate` is not told
  // the kind.
  const [kind, setKind] = useState<Kind>("Face ID");
  useEffect(() => {
    // Case does not matter: "touchId" and "FINGERPRINT" both give "Fingerprint", while a type with
    // neither word stays "Face ID".
    BiometricService.checkAvailability().then(({ biometricType }) =>
      setKind(/finger|touch/i.test(biometricType) ? "Fingerprint" : "Face ID"),
    );
  }, []);
  return kind;
}

/** Unlocks with a fingerprint, a face or the account's password. It cannot be dismissed. */
export function BiometricLockView({ onUnlock }: { onUnlock: () => void }) {
  const config = useBrandConfig();
  const kind = useKind();
  const [usesPassword, setUsesPassword] = useState(false);
  // An empty string means that there is no error to show.
  const [error, setError] = useState("");
  // `isAutomatic` separates the check that starts by itself from one the user asked for. A
  // "FAILED" result is shown after a press but stays silent after the automatic check. Two
  // reasons, a wish for the fallback and a missing plugin, lead to the password form. Other
  // reasons change nothing, so the buttons remain for another try.
  const [verify, isVerifying] = useAction(async (isAutomatic: boolean) => {
    setError("");
    const result = await BiometricService.authenticate(`Unlock ${config.APP_NAME}`);
    if (result.success) onUnlock();
    else if (["USER_FALLBACK", "PLUGIN_NOT_INSTALLED"].includes(result.reason)) setUsesPassword(true);
    else if (result.reason === "FAILED" && !isAutomatic)
      setError(result.message || "Couldn't verify you. Try again.");
  });
  // An effect event sees the state of the moment the timer fires. If the user opens the password
  // form after 300 ms, the prompt due at 650 ms is skipped and does not interrupt the typing.
  const prompt = useEffectEvent(() => {
    if (!usesPassword) verify(true);
  });
  useEffect(() => {
    const timer = setTimeout(() => prompt(), PROMPT_AFTER);
    // Without this, a view removed during the delay would still bring up the system prompt.
    return () => clearTimeout(timer);
  }, []);

  const showPasswordForm = (isShown: boolean) => {
    setError("");
    setUsesPassword(isShown);
  };
  // Switches the form first and then starts a check that counts as asked for, so a failure appears
  // on the biometric form.
  const verifyAgain = () => {
    showPasswordForm(false);
    verify(false);
  };
  const view = { appName: config.APP_NAME, kind, error, setError };
  // The lock stays dark whatever theme the application uses, so the dark palette is set inline and
  // computed again when the brand changes.
  const dark = useMemo(() => styleValues("dark", themeAccents(config)), [config]);
  // `open` is fixed, so a request to close cannot remove the lock. From the password form it leads
  // back to the biometric form, and there it does nothing.
  return (
    <Dialog
      bare
      fullPage
      open
      label={`${config.APP_NAME} is locked`}
      priority={BAND.lock}
      onClose={() => usesPassword && showPasswordForm(false)}
      className="bg-[#0B0E14]! transition-none!"
    >
      <div
        data-lock-screen="true"
        style={dark}
        className="dark flex min-h-0 flex-1 flex-col items-center overflow-y-auto px-6 py-8 text-center text-ink scheme-dark"
      >
        <span className="grid size-14 shrink-0 place-items-center rounded-2xl bg-brand font-bold text-2xl text-on-brand uppercase">
          {config.APP_NAME.charAt(0)}
        </span>
        <p className="mt-3 font-semibold text-sm">{config.APP_NAME}</p>
        <div className="my-auto grid w-full max-w-sm gap-3 py-8">
          {usesPassword ? (
            <PasswordUnlock {...view} onUnlock={onUnlock} onBack={verifyAgain} />
          ) : (
            <BiometricUnlock
              {...view}
              isBusy={isVerifying}
              onVerify={() => verify(false)}
              onUsePassword={() => showPasswordForm(true)}
            />
          )}
        </div>
        <p className="flex items-center gap-1.5 text-muted text-xs">
          <Lock aria-hidden="true" className="size-3.5" />
          Locked for your security
        </p>
      </div>
    </Dialog>
  );
}

interface UnlockProps {
  appName: string;
  kind: Kind;
  error: string;
  /**
   * The password form reports its own errors through this; the biometric form leaves that to
   * `verify` in the parent.
   */
  setError: (error: string) => void;
}

interface BiometricUnlockProps extends UnlockProps {
  isBusy: boolean;
  onVerify: () => void;
  onUsePassword: () => void;
}

/**
 * During a check both verify buttons are blocked, but the password button is not, so a check that
 * never answers does not shut the user out.
 */
function BiometricUnlock({ appName, kind, error, isBusy, onVerify, onUsePassword }: BiometricUnlockProps) {
  const username = useSession((session) => session.username);
  const Icon = kind === "Fingerprint" ? Fingerprint : ScanFace;
  return (
    <>
      <button
        type="button"
        aria-label={`Use ${kind}`}
        disabled={isBusy}
        onClick={onVerify}
        className="mx-auto mb-4 grid size-28 place-items-center rounded-full border border-brand/40 bg-brand/15 text-brand enabled:active:scale-95"
      >
        {isBusy ? <Spinner className="size-10" /> : <Icon className="size-12" strokeWidth={1.5} />}
      </button>
      <h1 className="font-bold text-2xl">Unlock {appName}</h1>
      {username && <p className="text-muted text-sm">{username}</p>}
      {error && (
        <p role="alert" className="flex items-center justify-center gap-1.5 text-sell text-sm">
          <CircleAlert aria-hidden="true" className="size-4 shrink-0" />
          {error}
        </p>
      )}
      <Button variant="primary" size="large" busy={isBusy} className="mt-5" onClick={onVerify}>
        {isBusy ? "Checking…" : `Use ${kind}`}
      </Button>
      <Button variant="quiet" size="large" onClick={onUsePassword}>
        Use account password
      </Button>
    </>
  );
}

interface PasswordUnlockProps extends UnlockProps {
  onUnlock: () => void;
  onBack: () => void;
}

function PasswordUnlock({ appName, kind, error, setError, onUnlock, onBack }: PasswordUnlockProps) {
  const username = useSession((session) => session.username);
  // The first callback does the check and the second turns a failed request into a message under
  // the field.
  const { run, isBusy, field } = usePasswordCheck(
    async (password) => {
      // An empty password sets the message and returns below, before a request is made. Otherwise
      // the old message goes away while the server is asked.
      setError(password ? "" : "Enter your password");
      if (!password) return;
      await requestWithPassword("verify_password", { password });
      // A rejected request skips this line, so the lock opens after a confirmed password alone.
      onUnlock();
    },
    (failure) =>
      setError(
        explain(failure, {
          refused: "Wrong password. Try again.",
          network: "Couldn't reach the server. Check your connection and try again.",
        }),
      ),
  );
  const submit = (event: SyntheticEvent) => {
    // The browser's own submit would load the page again.
    event.preventDefault();
    run();
  };
  const leave = () => {
    logOut();
    // `BiometricLockScreen` listens for this signal, asks again whether the lock is enabled, and
    // shows or hides this view accordingly.
    emit("biometric_status_changed");
  };
  return (
    <form noValidate onSubmit={submit} className="grid gap-3">
      <h1 className="font-bold text-2xl">Enter password</h1>
      <p className="mb-3 text-muted text-sm">
        Your {appName} login password{username && ` for ${username}`}
      </p>
      <PasswordField
        {...field}
        label="Password"
        labelHidden
        placeholder="Password"
        autoComplete="current-password"
        className="text-left"
        error={error}
        onChange={(value) => {
          // This handler replaces the `onChange` that `field` brings along, so it has to pass the
          // value on itself, or the typed text would be lost. The old error goes with the first
          // change.
          setError("");
          field.onChange(value);
        }}
      />
      <Button type="submit" variant="primary" size="large" busy={isBusy} className="mt-2">
        {isBusy ? "Checking…" : "Unlock"}
      </Button>
      <Button variant="quiet" size="large" onClick={onBack}>
        Back to {kind}
      </Button>
      <Button variant="quiet" className="text-muted!" onClick={leave}>
        Log out instead
      </Button>
    </form>
  );
}
