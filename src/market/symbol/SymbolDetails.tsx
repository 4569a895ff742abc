/*
 * Turns a symbol's raw record into captioned texts and shows them on a full-page dialog. FACTS
 * drives the work: for each caption factsOf looks through the candidate fields, then formats what
 * it found. The dialog opens and closes with the symbol prop, while its content comes from a
 * lasting copy of that prop.
 */
import type { SymbolFields } from "@/core/api/records";
import { Dialog } from "@/core/overlay/Dialog";
import { BAND } from "@/core/overlay/layers";
import { flag, num } from "@/core/read";
import type { Instrument } from "@/core/symbols/instruments";
import { expiryText } from "@/core/symbols/names";
import { SymbolPageHead } from "./SymbolPageHead";
import { useLasting } from "./useLasting";

const amount = (value: unknown): string => num(value).toFixed(2);
const yesOrNo = (value: unknown): string => (flag(value) ? "YES" : "NO");

/** Each detail with the field names that may carry it. */
const FACTS: readonly (readonly [
  caption: string,
  fields: readonly (keyof SymbolFields)[],
  format: (value: unknown) => string,
])[] = [
  ["LOT SIZE", ["lot_size", "lotSize"], amount],
  ["DIGIT", ["digit"], amount],
  ["MIN QTY", ["min_qty"], amount],
  ["MAX QTY", ["max_qty", "total_quantity"], amount],
  ["QTY ORDER", ["qty_order", "qty_per_order"], amount],
  ["ALLOW TRADE", ["allow_trade", "status"], yesOrNo],
];

/** A symbol's contract details; missing ones read "--". */
export function factsOf(symbol: SymbolFields): { caption: string; value: string }[] {
  // The result has one entry per row of FACTS in the same order, so the grid keeps its shape even
  // for an empty record.
  return FACTS.map(([caption, fields, format]) => {
    // Only undefined counts as missing, so null is formatted ("0.00") and a 0 in the first field
    // still wins over the second. Without max_qty, a total_quantity of 7500 gives "7500.00".
    const value = fields.map((field) => symbol[field]).find((one) => one !== undefined);
    return { caption, value: value === undefined ? "--" : format(value) };
  });
}

/** A page with one symbol's contract details. */
export function SymbolDetails({ symbol, onClose }: { symbol: Instrument | undefined; onClose: () => void }) {
  // Open follows symbol, but the content follows shown, so closing doesn't blank the page. Before
  // the first symbol shown is undefined too, and the body is left out.
  const shown = useLasting(symbol);
  return (
    <Dialog
      bare
      fullPage
      label="Symbol details"
      open={symbol !== undefined}
      onClose={onClose}
      priority={BAND.stacked}
    >
      <SymbolPageHead onClose={onClose}>
        <h1 className="font-bold tracking-wide">SYMBOL DETAILS</h1>
      </SymbolPageHead>
      {shown && (
        <div className="mx-auto w-full max-w-lg flex-1 overflow-y-auto p-4">
          <section className="rounded-2xl border border-line bg-surface p-4">
            <h2 className="font-bold text-xl uppercase wrap-anywhere">{shown.name || "SYMBOL"}</h2>
            <p className="mt-0.5 text-muted text-sm">
              Expiry Date: {expiryText(shown, "DD MMM YYYY") || "--"}
            </p>
          </section>
          <dl className="mt-3 grid grid-cols-2 gap-3">
            {factsOf(shown.record).map(({ caption, value }) => (
              <div key={caption} className="rounded-2xl border border-line bg-surface px-4 py-3">
                <dt className="font-medium text-2xs text-muted tracking-wide">{caption}</dt>
                <dd className="font-semibold text-lg tabular-nums">{value}</dd>
              </div>
            ))}
          </dl>
        </div>
      )}
    </Dialog>
  );
}
