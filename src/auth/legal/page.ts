import type { LucideIcon } from "lucide-react";

/**
 * A text of the legal pages. `{appName}`, `{legalName}`, `{website}`, `{legalMail}`, `{removeMail}` and
 * `{optOutMail}` are brand placeholders, `**…**` is bold.
 */
export type Wording = string;

export interface OutsideLink {
  label: string;
  address: string;
}

/** Identifies a copy button, so that only the pressed one shows its check mark. */
export type CopyKey = "sidebar" | "remove" | "legal" | "copyright";

/** The blocks of a section's body, top to bottom; a plain string is a paragraph. */
export type Block =
  | Wording
  | { title: Wording }
  | { note: Wording; links?: readonly OutsideLink[] }
  | { alarm: readonly Wording[] }
  | { boxes: ReadonlyArray<{ title: Wording; text?: Wording; bullets?: readonly Wording[] }> }
  | { columns: ReadonlyArray<readonly Block[]> }
  | { bullets: readonly Wording[] }
  | { numbered: readonly Wording[] }
  | { confirmed: readonly Wording[] }
  | { forbidden: readonly Wording[] }
  | { copyButton: Wording; copyKey: CopyKey }
  | { mailbox: Wording; copyKey: CopyKey }
  | { address: readonly string[] };

export interface LegalSection {
  /** The anchor of its card. */
  id: string;
  label: string;
  icon: LucideIcon;
  heading: string;
  subtitle: string;
  body: readonly Block[];
}

interface Highlight {
  category: string;
  icon: LucideIcon;
  title: string;
  text: Wording;
}

/** The content of one legal page. */
export interface LegalText {
  icon: LucideIcon;
  title: string;
  subtitle: string;
  heroBadge: string;
  lead: Wording;
  searchHint: string;
  /** Beside the narrow search field. */
  badge: string;
  compliance: string;
  highlights: readonly Highlight[];
  sections: readonly LegalSection[];
  hasContactCard: boolean;
}
