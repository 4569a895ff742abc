import type { GivenEntry } from "@/core/api/entry";

export interface Draft {
  text: string;
  /** The attached photo as a data URL. */
  image?: string;
}

export type DraftChange = (draft: Draft) => Draft;

export const EMPTY_DRAFT: Draft = { text: "" };

/** A refused message goes back before what was typed meanwhile. */
export const withRefused =
  (refused: Draft): DraftChange =>
  ({ text, image = refused.image }) => ({ text: [refused.text, text].filter(Boolean).join("\n"), image });

/** The field is free for the next message while this one is sent. */
export const entryOf = (draft: Draft, onDraft: (change: DraftChange) => void): GivenEntry => ({
  giveUp() {
    onDraft(() => EMPTY_DRAFT);
    return () => {
      onDraft(withRefused(draft));
      return true;
    };
  },
});

const MOST_SHOWN = 80;

/** What a message says, short enough for a toast. */
export function quoted({ text }: Draft): string {
  const message = text.trim();
  if (!message) return "a photo";
  return `“${message.length > MOST_SHOWN ? `${message.slice(0, MOST_SHOWN)}…` : message}”`;
}
