import type { LucideIcon } from "lucide-react";

/**
 * A text of the pages. `{appName}`, `{legalName}`, `{website}`, `{legalMail}`, `{removeMail}` and `{optOutMail}` stand
 * for the brand's own words, `**…**` is bold.
 */
export type Wording = string;

export interface OutsideLink {
  label: string;
  address: string;
}

/** The copy buttons of a page, each with a mark of its own. */
export type CopyKey = "sidebar" | "remove" | "legal" | "copyright";

/** What a section's body is made of, top to bottom; a bare text is a paragraph. */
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

/** One legal page: all that differs between the two. */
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
