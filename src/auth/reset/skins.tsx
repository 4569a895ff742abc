/*
 * Supplies the wording and decoration of the password reset for each skin, while the behaviour
 * stays in useReset. Each skin lists its three steps in the order in which useReset goes through
 * them: the account, the code, the new password. The middle step has no fields of its own, since
 * the code is described separately under the code entry. The small builders at the top keep field
 * names the same across skins and leave the placeholders to each skin. The footers stand in a
 * second table with the same keys, so that a screen picks both by one skin name.
 */
import { KeyRound, LockKeyhole, MessageSquareText, ShieldCheck } from "lucide-react";
import type { ReactNode } from "react";
import { useBrandConfig } from "@/core/brand/brand";
import { Feature, FooterWords, GoldName, GoldPicture, SidePanel } from "../steps/parts";
import type { SkinName, StepField, StepSkin } from "../steps/skin";
import type { ResetField } from "./useReset";

/**
 * Ties the field names to those that useReset keeps, so that a skin and the form state speak of
 * the same fields.
 */
type Field = StepField<ResetField>;

/**
 * The name is the key under which useReset keeps both the value and its message; label and
 * placeholder can change without touching the logic.
 */
const username = (placeholder: string): Field => ({ name: "username", label: "Username", placeholder });
/**
 * The field is called phone here and in the form state, and useReset sends its value as mobile. No
 * length limit is set, so a skin that wants one spreads the result and adds it, as the default
 * skin does with 10.
 */
const mobile = (placeholder: string): Field => ({
  name: "phone",
  label: "Mobile Number",
  placeholder,
  digitsOnly: true,
});
/**
 * Returns both password fields in the order in which they are filled in, ready to be the whole
 * field list of the third step. The second argument is the placeholder of the repeated password,
 * not its label; the label comes third and is given by the gold skin only.
 */
const passwords = (placeholder: string, repeat: string, repeatLabel = "Confirm Password"): Field[] => [
  { name: "newPassword", label: "New Password", placeholder },
  { name: "confirmPassword", label: repeatLabel, placeholder: repeat },
];

/** The texts and parts of the password reset, per skin. */
export const RESET_SKINS: Record<SkinName, StepSkin<ResetField>> = {
  default: {
    title: "Forgot Password",
    steps: [
      {
        subtitle: "Enter your username and registered mobile number",
        fields: [
          username("Enter your username"),
          { ...mobile("Enter 10-digit mobile number"), maxLength: 10 },
        ],
        action: "Get OTP",
        busy: "Sending OTP...",
      },
      {
        subtitle: "Enter the 6-digit OTP sent to your phone",
        action: "Verify OTP",
        busy: "Verifying...",
      },
      {
        subtitle: "Create and confirm your new password",
        fields: passwords("Enter new password", "Confirm new password"),
        action: "Reset Password",
        busy: "Updating...",
        back: "Back",
      },
    ],
    code: {
      idPrefix: "otp-",
      typing: "digit",
      // Shows the last four digits only: 9876543210 becomes XXXXXX3210. The six X are fixed text
      // and not counted from the number, so the result has the right length for ten digits.
      sentTo: (phone) => `We sent an OTP code to XXXXXX${phone.slice(-4)}`,
      edit: "Edit Details",
      resend: { wait: "Resend in ", busy: "Resending...", idle: "Resend OTP" },
    },
    signInLine: { question: "Remember your password?", link: "Sign In" },
  },

  gold: {
    badge: { icon: KeyRound, text: "RECOVER ACCESS", note: "Account Password Recovery" },
    aside: (
      <SidePanel
        icon={ShieldCheck}
        badge="SECURE AUTHENTICATION RECOVERY"
        heading={
          <>
            Reset Your <GoldName /> Password
          </>
        }
        text="Verify your identity via mobile OTP to securely configure a new account password and regain immediate terminal access."
      >
        <Feature icon={MessageSquareText}>Instant 2-step SMS verification</Feature>
      </SidePanel>
    ),
    steps: [
      {
        title: "Identify Account",
        subtitle: "Enter your username and registered mobile",
        fields: [
          username("Enter your username"),
          { name: "phone", label: "Registered Mobile Number", placeholder: "10-digit mobile number" },
        ],
        action: "Send Recovery OTP",
        busy: "Sending OTP...",
      },
      {
        title: "Verify Phone",
        subtitle: "Enter the 6-digit OTP code sent",
        action: "Verify OTP",
        busy: "Verifying...",
        back: "Back",
      },
      {
        title: "New Password",
        subtitle: "Set your new account password",
        fields: passwords("Min 6 characters", "Re-enter new password", "Confirm New Password"),
        action: "Update Password",
        busy: "Updating...",
        back: "Back",
      },
    ],
    code: {
      label: "Enter Security Code",
      idPrefix: "cpass-otp-",
      typing: "lastDigit",
      resend: {
        wait: "Resend code in ",
        busy: "Resending...",
        idle: "Resend OTP",
        question: "Didn't receive code?",
      },
    },
    signInLine: { question: "Remembered your password?", link: "Back to Sign In" },
  },

  torvane: {
    topRow: { icon: KeyRound, text: "Reset Password" },
    steps: [
      { fields: [username("Enter username"), mobile("10-digit registered mobile")], action: "Send OTP" },
      { action: "Verify OTP", back: "Back" },
      {
        fields: passwords("Create new password (min 6 characters)", "Re-enter new password"),
        action: "Submit & Reset Password",
        back: "Back",
      },
    ],
    code: {
      idPrefix: "tor-cpass-otp-",
      typing: "spread",
      // Puts the number in as it is given, where the default skin keeps just the last four digits.
      sentTo: (phone) => `Verification OTP sent to: ${phone}`,
      resend: { wait: "Resend in ", busy: "Sending OTP...", idle: "Resend OTP" },
    },
  },

  dunmark: {
    title: "Fast Password Reset",
    steps: [
      {
        subtitle: "Confirm your high-speed paper account ID",
        fields: [username("Enter username"), mobile("10-digit registered mobile")],
        action: "Continue",
      },
      { subtitle: "Enter speed verification code", action: "Verify Code", back: "Back" },
      {
        subtitle: "Set your new account password",
        fields: passwords("Create new password", "Re-enter password"),
        action: "Apply Password",
        back: "Back",
      },
    ],
    code: {
      idPrefix: "dun-cpass-otp-",
      typing: "spread",
      sentTo: (phone) => `Code sent to ${phone}`,
      resend: { wait: "Resend code in ", busy: "Sending...", idle: "Resend OTP" },
    },
  },

  zentaro: {
    topRow: { icon: LockKeyhole, text: "Vault Passkey Reset", seal: "256-BIT SSL" },
    title: "Reset Vault Passkey",
    steps: [
      {
        subtitle: "Verify member credentials",
        fields: [username("Enter username"), mobile("10-digit registered mobile")],
        action: "Authorize Phone",
      },
      { subtitle: "Enter authentication code", action: "Verify Code", back: "Back" },
      {
        subtitle: "Generate new security passkey",
        fields: passwords("Create new password (min 6 characters)", "Re-enter new password"),
        action: "Update Passkey",
        back: "Back",
      },
    ],
    code: {
      idPrefix: "zen-cpass-otp-",
      typing: "spread",
      sentTo: (phone) => `Verification OTP sent to: ${phone}`,
      resend: { wait: "Resend code in ", busy: "Sending OTP...", idle: "Resend OTP" },
    },
  },
};

/**
 * A component of its own because it reads the brand through a hook, which React allows only while
 * rendering. The table below is built when the module loads, so the hook could not be called
 * there.
 */
function GoldFooter() {
  // The name serves twice, as the alternative text of the picture and in the words after it, so
  // both follow the brand configuration.
  const { APP_NAME } = useBrandConfig();
  return (
    <>
      <GoldPicture alt={APP_NAME} />
      {APP_NAME} Security & Risk Management
    </>
  );
}

/**
 * These are finished elements and not components: each is created once and used again on every
 * render. The Record type asks for an entry per skin, here as in RESET_SKINS, so a new skin name
 * does not compile until it has both its texts and its footer.
 */
export const RESET_FOOTERS: Record<SkinName, ReactNode> = {
  default: <FooterWords rest="Password Reset">Velmora Security</FooterWords>,
  gold: <GoldFooter />,
  torvane: <FooterWords rest="Zero Risk">Torvane Security</FooterWords>,
  dunmark: (
    <FooterWords mark="//" rest="PASSWORD RESET">
      DUNMARK HIGH-VELOCITY NETWORK
    </FooterWords>
  ),
  zentaro: <FooterWords rest="PASSWORD RESET">ZENTARO INSTITUTIONAL SECURITY</FooterWords>,
};
