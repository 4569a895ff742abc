/*
 * Renders the amount of one manual trade from the shared form state and hands each typed text back
 * to it through withAmount. A variant that does not count in lots gets a plain quantity field.
 * Otherwise the form's mode decides the label, the hint and whether only whole numbers are taken,
 * and symbols that can be counted both ways also get a switch. Text and mode stay together in the
 * form, as nothing is stored here.
 */
import { num, text } from "@/core/read";
import { SegmentedControl } from "@/core/ui/controls/SegmentedControl";
import { DecimalField } from "@/core/ui/fields/DecimalField";
import { NumberField } from "@/core/ui/fields/NumberField";
import type { ContractLimits } from "../order/quantity";
import { defaultModeOf, unitsOf, withAmount } from "./form";
import type { ManualTradeState } from "./useManualTrade";

const MODES = [
  { value: "qty", label: "QTY" },
  { value: "lot", label: "LOT" },
] as const;

/** The amount in units or lots, with what it comes to and the contract's limits. */
export function AmountFields({
  trade: { variant, form, setForm, countIn, lotSize, limits },
}: {
  trade: ManualTradeState;
}) {
  const { symbol, quantity } = form;
  const input = {
    name: "quantity",
    value: quantity.text,
    // The new quantity holds the mode and the text alone, so an `exact` value that stood beside
    // the old text does not outlive it.
    onChange: (typed: string) => setForm(withAmount(form, typed)),
  };
  // Without lots there is no mode to switch and no conversion to show, so this variant leaves
  // before the hint, the switch and the limits.
  if (!variant.countsInLots) return <NumberField {...input} label="Quantity" placeholder="0" />;
  const isLots = quantity.mode === "lot";
  return (
    <>
      <div className="flex items-start gap-2">
        <DecimalField
          {...input}
          whole={!isLots}
          label={isLots ? "Lots" : "Quantity"}
          placeholder={isLots ? "Enter Lots (e.g. 0.9)" : "Enter Quantity"}
          suffix={<span className="font-semibold text-xs">{isLots ? "LOT" : "QTY"}</span>}
          className="flex-1"
          hint={
            symbol &&
            lotSize !== undefined && (
              <span className="flex flex-wrap justify-between gap-x-3 tabular-nums">
                {isLots && (
                  <span className="font-medium text-ink">= {text(unitsOf(form, lotSize))} Total Qty</span>
                )}
                <span>Lot Size: {lotSize}</span>
              </span>
            )
          }
        />
        {defaultModeOf(symbol) === "qty" && (
          <div className="mt-5.5 shrink-0">
            <SegmentedControl label="Count in" options={MODES} value={quantity.mode} onChange={countIn} />
          </div>
        )}
      </div>
      {limits && <Limits {...limits} />}
    </>
  );
}

function Limits({ min_qty, qty_per_order, total_quantity }: ContractLimits) {
  // A limit that reads as 0 is not shown as 0: the minimum becomes 1 and the other two become a
  // dash.
  const cells = [
    ["MIN", num(min_qty) || "1"],
    ["LIMIT", num(qty_per_order) || "—"],
    ["MAX", num(total_quantity) || "—"],
  ] as const;
  return (
    <dl className="grid grid-cols-3 divide-x divide-line rounded-lg border border-line py-1.5 text-center">
      {cells.map(([label, value]) => (
        <div key={label}>
          <dt className="font-medium text-3xs text-muted">{label}</dt>
          <dd className="font-semibold text-sm tabular-nums">{value}</dd>
        </div>
      ))}
    </dl>
  );
}
