import type { AccountFields } from "@/core/api/records";
import { text } from "@/core/read";

/** The segments in the order of the welcome message. */
export const TERM_SEGMENTS = [
  "nse",
  "nse_cash",
  "mcx",
  "mcx_options",
  "options",
  "comex",
  "crypto",
  "forex",
  "sgx",
  "us_stock",
  "index",
  "dgcx",
  "ncdex",
] as const;

export type TermSegment = (typeof TERM_SEGMENTS)[number];

const TERM_FIELDS = [
  ...TERM_SEGMENTS,
  ...TERM_SEGMENTS.map((segment) => `b_${segment}` as const),
  "b_mcx_lot",
  "b_mcx_volume",
  "lot_volume",
  "auto_sq",
  "deposit_total",
  "name",
  "username",
] as const satisfies readonly (keyof AccountFields)[];

/** What the welcome message says about a client, as received. A field that was not sent is absent. */
export type ClientTerms = Partial<Record<(typeof TERM_FIELDS)[number], string>>;

export function readClientTerms(row: AccountFields): ClientTerms {
  const terms: ClientTerms = {};
  for (const field of TERM_FIELDS) {
    const value = row[field];
    if (value !== undefined) terms[field] = text(value);
  }
  return terms;
}
