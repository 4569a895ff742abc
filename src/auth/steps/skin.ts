import type { LucideIcon } from "lucide-react";
import type { ReactNode } from "react";
import type { CodeTyping } from "@/core/ui/fields/CodeField";

export type SkinName = "default" | "gold" | "torvane" | "dunmark" | "zentaro";

const SKIN_OF_BRAND: Record<string, SkinName> = {
  KIVENTA: "gold",
  Q4HALV: "gold",
  TORVANE: "torvane",
  DUNMARK: "dunmark",
  ZENTARO: "zentaro",
};

export const skinOf = (brandKey: string): SkinName => SKIN_OF_BRAND[brandKey] ?? "default";

/** The appearance of a skin, shared by sign-up and password reset. */
export interface Appearance {
  /** The logo's alternative text, also shown when there is no logo. */
  logo: string;
  name: string;
  /** On the header's button to the sign-in screen. */
  signIn?: string;
  /** How the steps are counted: circles joined by bars, or circles beside "Step 1 of 3". */
  indicator?: "bars" | "circles";
  /** Styles the card and its labels like a console. */
  isConsole?: boolean;
}

/** The gold skin shows its own brand record in place of `logo` and `name`. */
export const APPEARANCES: Record<SkinName, Appearance> = {
  default: { logo: "Logo", name: "VELMORA", signIn: "Sign In", indicator: "bars" },
  gold: { logo: "", name: "", indicator: "circles" },
  torvane: { logo: "Torvane Logo", name: "TORVANE", signIn: "LOGIN", isConsole: true },
  dunmark: { logo: "Dunmark Logo", name: "DUNMARK", signIn: "Sign In", indicator: "bars" },
  zentaro: { logo: "Zentaro Logo", name: "ZENTARO", signIn: "Login", indicator: "bars" },
};

export interface StepField<K extends string> {
  name: K;
  label: string;
  placeholder: string;
  /** Drops everything else while typing. */
  digitsOnly?: boolean;
  maxLength?: number;
  isOptional?: boolean;
  /** Two of them share a row where there is room. */
  isHalf?: boolean;
}

interface StepView<K extends string> {
  title?: string;
  subtitle?: string;
  /** The step without fields asks for the code. */
  fields?: readonly StepField<K>[];
  /** Under the fields. */
  checklist?: (fields: Record<K, string>) => ReactNode;
  action: string;
  /** The main button's label while the request runs; without it the label stays. */
  busy?: string;
  /** The button to the step before, beside the main button. */
  back?: string;
}

/** The texts and parts of one skin on one screen. */
export interface StepSkin<K extends string> {
  /** Beside the brand's name in the header, and under it. */
  badge?: { icon: LucideIcon; text: string; note: string };
  /** Left of the card on wide windows. */
  aside?: ReactNode;
  /** Above the title; without a seal it counts the steps. */
  topRow?: { icon: LucideIcon; text: string; seal?: string };
  title?: string;
  steps: readonly [StepView<K>, StepView<K>, StepView<K>];
  code: {
    /** For screen readers only, where the skin shows no label. */
    label?: string;
    idPrefix: string;
    typing: CodeTyping;
    sentTo?: (phone: string) => ReactNode;
    /** Shown beside the resend control. */
    edit?: string;
    resend: { wait: string; busy: string; idle: string; question?: string };
  };
  /** Console-style fields show a focus marker. */
  tagsFocus?: boolean;
  hasTerms?: boolean;
  signInLine?: { question: string; link: string };
}
