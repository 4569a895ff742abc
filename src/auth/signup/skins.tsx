/*
 * Describes the sign-up screen of each skin as data: side panel, titles, steps, button texts and
 * the wording around the verification code. Every skin has the same three steps, namely personal
 * details, password and code, and the last lists no fields. Small builders make the fields, so the
 * skins share names and flags and differ in words. The JSX of the side panels is created once when
 * the module loads; whatever depends on the user's input, such as the checklist or the line with
 * the phone number, is therefore a function.
 */
import { BadgeCheck, Gauge, LockKeyhole, ShieldCheck, UserPlus, Wallet, Zap } from "lucide-react";
import { Accent, Feature, GoldName, SidePanel, Tiles } from "../steps/parts";
import type { SkinName, StepField, StepSkin } from "../steps/skin";
import { PasswordChecklist } from "./PasswordChecklist";
import type { SignUpField } from "./useSignUp";

/**
 * Ties each field's `name` to the fields that `useSignUp` knows, so a misspelt name does not
 * compile.
 */
type Field = StepField<SignUpField>;

/**
 * The builders return a new object at each call, so a skin can spread one and change it without
 * affecting the others.
 */
const fullName = (placeholder = "Enter your full name"): Field => ({
  name: "fullName",
  label: "Full Name",
  placeholder,
});
/**
 * A limit named in a placeholder, such as gold's "min 3 chars", is only text; nothing in this
 * table enforces it.
 */
const username = (placeholder = "Enter username"): Field => ({
  name: "username",
  label: "Username",
  placeholder,
});
/**
 * Gold switches `digitsOnly` off by spreading this object and setting the flag afterwards. The
 * order matters, because the later key wins.
 */
const mobile = (placeholder = "10-digit mobile number"): Field => ({
  name: "phone",
  label: "Mobile Number",
  placeholder,
  digitsOnly: true,
});
/**
 * The label has no default, since the skins mark the field as optional in different spots: gold
 * does it in the placeholder, the others in the label. A new skin has to say it in one of the two.
 */
const email = (label: string, placeholder = "name@example.com"): Field => ({
  name: "email",
  label,
  placeholder,
  isOptional: true,
});
/**
 * Gives the complete `fields` list of the password step, so it is used without brackets around it.
 * The names stay `password` and `confirmPassword` whatever a skin calls them; zentaro speaks of a
 * passkey and still fills the same two. Only gold passes its own label.
 */
const passwords = (placeholder: string, repeat: string, label = "Password"): Field[] => [
  { name: "password", label, placeholder },
  { name: "confirmPassword", label: "Confirm Password", placeholder: repeat },
];

/** The texts and parts of the sign-up, per skin. */
export const SIGN_UP_SKINS: Record<SkinName, StepSkin<SignUpField>> = {
  default: {
    aside: (
      <SidePanel
        icon={ShieldCheck}
        badge="100% RISK-FREE VIRTUAL TRADING"
        heading={
          <>
            Start Virtual Trading with <Accent>10,00,000 Capital</Accent>
          </>
        }
        text="Open a free practice account with 10,00,000 virtual balance. Test trading strategies across Equities, F&O, and Commodities with zero financial risk."
      >
        <Tiles
          tiles={[
            ["Instant Setup", "Under 2 Minutes"],
            ["Live Ticks", "Real-Time Market Prices"],
          ]}
        />
      </SidePanel>
    ),
    title: "Create Account",
    steps: [
      {
        subtitle: "Enter your personal details to get started",
        fields: [
          fullName(),
          { ...username("Choose a username"), isHalf: true },
          { ...mobile(), isHalf: true },
          email("Email (Optional)"),
        ],
        action: "Continue",
      },
      {
        subtitle: "Create a secure password for your account",
        fields: passwords("Create password", "Confirm password"),
        // Of the skins, only this one shows the checklist. It renders nothing while the password
        // is empty. "abc" meets none of its three rules; "Abc123" meets all of them, with six
        // characters, a digit and a capital.
        checklist: ({ password }) => <PasswordChecklist password={password} />,
        action: "Continue",
        back: "Back",
      },
      {
        subtitle: "Enter the OTP sent to your phone",
        action: "Create Account",
        busy: "Creating Account...",
        back: "Back",
      },
    ],
    code: {
      label: "Enter Verification Code",
      idPrefix: "velmo-otp-",
      typing: "spread",
      // A function because the number is not known when this table is built. Gold leaves it out,
      // so the line is optional for a skin.
      sentTo: (phone) => `Code sent to ${phone}`,
      resend: { wait: "Resend code in ", busy: "Sending...", idle: "Resend OTP" },
    },
    hasTerms: true,
    signInLine: { question: "Already have an account?", link: "Sign In" },
  },

  gold: {
    badge: { icon: UserPlus, text: "CREATE ACCOUNT", note: "Virtual Trading Registration" },
    aside: (
      <SidePanel
        icon={BadgeCheck}
        badge="100% FREE DEMO ACCOUNT"
        heading={
          <>
            Start Trading on <GoldName /> Today
          </>
        }
        text="Join thousands of traders practicing with virtual capital. Access real-time price feeds, rapid order execution, and full market depth."
      >
        <Feature icon={Wallet}>No real capital at risk — Zero financial risk</Feature>
        <Feature icon={Zap}>Ultra-fast WebSocket real-time market updates</Feature>
      </SidePanel>
    ),
    steps: [
      {
        title: "Personal Details",
        subtitle: "Provide your details to register",
        fields: [
          fullName(),
          username("Choose username (min 3 chars)"),
          email("Email Address", "name@example.com (optional)"),
          { ...mobile(), digitsOnly: false },
        ],
        action: "Continue",
        busy: "Sending OTP...",
      },
      {
        title: "Set Security Password",
        subtitle: "Choose a strong password",
        fields: passwords("At least 6 characters", "Re-enter password", "Create Password"),
        action: "Proceed to Verify",
        back: "Back",
      },
      {
        title: "Verify Phone",
        subtitle: "Enter OTP sent to your phone",
        action: "Create Account",
        busy: "Creating Account...",
        back: "Back",
      },
    ],
    code: {
      label: "Enter Verification Code",
      idPrefix: "otp-",
      typing: "lastDigit",
      resend: {
        wait: "Resend code in ",
        busy: "Resending...",
        idle: "Resend OTP",
        question: "Didn't receive code?",
      },
    },
    signInLine: { question: "Already have a trading account?", link: "Sign In" },
  },

  torvane: {
    topRow: { icon: UserPlus, text: "CREATE DEMO ACCOUNT" },
    steps: [
      { fields: [fullName(), username(), mobile(), email("Email Address (Optional)")], action: "Continue" },
      {
        fields: passwords("Create password (min 6 characters)", "Re-enter password"),
        action: "Continue",
        back: "Back",
      },
      { action: "Submit & Register", back: "Back" },
    ],
    code: {
      idPrefix: "tor-otp-",
      typing: "spread",
      // Puts the number in unmasked and unformatted: "12345" gives "Verification OTP sent to:
      // 12345".
      sentTo: (phone) => `Verification OTP sent to: ${phone}`,
      resend: { wait: "Resend in ", busy: "Sending OTP...", idle: "Resend OTP" },
    },
    tagsFocus: true,
  },

  dunmark: {
    aside: (
      <SidePanel
        icon={Gauge}
        badge="ZERO-RISK HIGH SPEED SIMULATION"
        heading={
          <>
            Launch Your <Accent>Virtual Practice Desk</Accent>
          </>
        }
        text="Experience rapid order routing, instant simulated executions, and real-time tick streaming with zero financial risk."
      >
        <Tiles
          tiles={[
            ["< 15ms", "Simulated Latency"],
            ["100% Free", "Paper Trading"],
          ]}
        />
      </SidePanel>
    ),
    title: "Fast Paper Registration",
    steps: [
      {
        subtitle: "Enter details to create your paper account",
        fields: [
          fullName("Trader Full Name"),
          username(),
          mobile("10-digit mobile"),
          email("Email (Optional)", "trader@example.com"),
        ],
        action: "Continue",
      },
      {
        subtitle: "Choose your secure password",
        fields: passwords("Create password", "Re-enter password"),
        action: "Verify Password",
        back: "Back",
      },
      { subtitle: "Verify OTP code sent to your phone", action: "Complete Setup", back: "Back" },
    ],
    code: {
      idPrefix: "dun-otp-",
      typing: "spread",
      // The same words as in the default skin, but a separate copy: a change there does not reach
      // this one.
      sentTo: (phone) => `Code sent to ${phone}`,
      resend: { wait: "Resend code in ", busy: "Sending...", idle: "Resend OTP" },
    },
  },

  zentaro: {
    topRow: { icon: LockKeyhole, text: "256-Bit Encrypted Paper Vault", seal: "SIMULATION" },
    title: "Institutional Paper Registration",
    steps: [
      {
        subtitle: "Create your virtual portfolio account",
        fields: [fullName(), username(), mobile(), email("Email Address (Optional)")],
        action: "Continue",
      },
      {
        subtitle: "Configure vault encryption passkey",
        fields: passwords("Create password (min 6 characters)", "Re-enter password"),
        action: "Verify Passkey",
        back: "Back",
      },
      { subtitle: "Verify authorization code", action: "Authorize Vault", back: "Back" },
    ],
    code: {
      idPrefix: "zen-otp-",
      typing: "spread",
      // Only the wording is the skin's own; like the others it has to work with the bare number as
      // its single argument.
      sentTo: (phone) => `Authorization code sent to: ${phone}`,
      resend: { wait: "Resend code in ", busy: "Sending...", idle: "Resend Code" },
    },
  },
};
