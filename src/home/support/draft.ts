export interface Draft {
  text: string;
  /** The attached photo as a data URL. */
  image?: string;
}

export type DraftChange = (draft: Draft) => Draft;

export const EMPTY_DRAFT: Draft = { text: "" };

/** Removes what was sent, and keeps what was typed or attached while the request ran. */
export const withoutSent =
  (sent: Draft): DraftChange =>
  ({ text, image }) => ({
    text: text.startsWith(sent.text) ? text.slice(sent.text.length).trimStart() : text,
    image: image === sent.image ? undefined : image,
  });
