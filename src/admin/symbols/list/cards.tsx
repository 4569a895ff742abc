/*
 * Builds the phone-sized counterparts of the symbol table's rows. `SymbolCard` and
 * `UserSymbolCard` both put `CardHead` on top, with the name, expiry, mark and the caller's
 * `action`, and then lay out the terms in grids of fields. They differ in the colour of allowed
 * symbols and in how they write blank values and a missing expiry. The terms come from the row as
 * already merged, so no rule is looked up here.
 */
import type { ReactNode } from "react";
import { formatTime } from "@/core/format/dates";
import { text } from "@/core/read";
import { cx } from "@/core/ui/cx";
import { Badge } from "@/core/ui/display/Badge";
import { CardFields } from "@/core/ui/display/CardFields";
import { Chip } from "@/core/ui/display/Chip";
import { TONE_TEXT } from "@/core/ui/tones";
import type { SymbolParams } from "../rows";
import { isOn } from "../terms";
import { type AllowTone, MarkBadge, markTone } from "./columns";
import { expiryText, phoneQuantityText, quantityText } from "./formats";

interface CardHeadProps {
  row: SymbolParams;
  allowTone: AllowTone;
  /**
   * Comes in as finished text because the cards word a missing date differently: "Spot" in
   * `SymbolCard`, "N/A" in `UserSymbolCard`.
   */
  expiry: string;
  action: ReactNode;
}

function CardHead({ row, allowTone, expiry, action }: CardHeadProps) {
  // Undefined for a row without a mark, which leaves the name in its normal colour.
  const tone = markTone(row, allowTone);
  return (
    <header className="flex items-center gap-2">
      <div className="flex min-w-0 flex-1 flex-wrap items-center gap-1.5">
        <h3 className={cx("wrap-anywhere font-semibold text-sm uppercase", tone && TONE_TEXT[tone])}>
          {row.name}
        </h3>
        <Chip>{expiry}</Chip>
        <MarkBadge row={row} allowTone={allowTone} />
      </div>
      {action}
    </header>
  );
}

/**
 * Only a status that reads as 1 is active. A symbol whose status is carried by neither rule nor
 * record gets "1" from `TERMS`, so it shows as ACTIVE.
 */
export const StatusBadge = ({ row }: { row: SymbolParams }) =>
  isOn(row.terms.status) ? <Badge tone="buy">ACTIVE</Badge> : <Badge tone="sell">INACTIVE</Badge>;

interface SymbolCardProps {
  row: SymbolParams;
  /**
   * Even when true, the prices appear only if at least one is above 0: with 0, 0 and 12 all three
   * are shown, with 0, 0 and 0 none.
   */
  showsQuotes: boolean;
  action: ReactNode;
}

export function SymbolCard({ row, showsQuotes, action }: SymbolCardProps) {
  // `terms` are those in force for the account. A blank quantity among them shows as "-", a blank
  // margin as "0".
  const { terms, bid, ask, ltp } = row;
  return (
    <div className="grid gap-2">
      <CardHead
        row={row}
        allowTone="purple"
        expiry={formatTime(row.expiry, "DD-MMM") || "Spot"}
        action={action}
      />
      {showsQuotes && Math.max(bid, ask, ltp) > 0 && (
        <CardFields
          fields={[
            { label: "Bid", value: phoneQuantityText(bid), tone: "buy" },
            { label: "Ask", value: phoneQuantityText(ask), tone: "sell" },
            { label: "LTP", value: phoneQuantityText(ltp), tone: "brand" },
          ]}
        />
      )}
      <CardFields
        perRow={4}
        fields={[
          { label: "Lot", value: phoneQuantityText(terms.lot_size) },
          { label: "Min", value: phoneQuantityText(terms.min_qty) },
          { label: "Max", value: phoneQuantityText(terms.total_quantity) },
          { label: "Order", value: phoneQuantityText(terms.qty_per_order) },
          { label: "M.Buy", value: text(terms.margin_buy) || "0" },
          { label: "M.Sell", value: text(terms.margin_sell) || "0" },
          { label: "Margin", value: text(terms.margin) || "0" },
        ]}
      />
      <div className="flex gap-1.5">
        <StatusBadge row={row} />
        {isOn(terms.only_sq) && <Badge tone="warning">SQ ONLY</Badge>}
      </div>
    </div>
  );
}

/**
 * Mutes its own text when blocked, because the rule in `SymbolList` that does this looks for a
 * `tr`, which a card does not have. Blank quantities follow `quantityText`, so null reads "N/A"
 * and "" reads "0", and a blank margin stays empty.
 */
export function UserSymbolCard({ row, action }: { row: SymbolParams; action: ReactNode }) {
  const { terms } = row;
  return (
    <div className={cx("grid gap-2", row.mark === "block" && "text-muted")}>
      <CardHead row={row} allowTone="buy" expiry={expiryText(row.expiry)} action={action} />
      <CardFields
        perRow={4}
        fields={[
          { label: "Lot", value: quantityText(terms.lot_size) },
          { label: "Min Qty", value: quantityText(terms.min_qty) },
          { label: "Max Order", value: quantityText(terms.qty_per_order) },
          { label: "Total Qty", value: quantityText(terms.total_quantity) },
        ]}
      />
      <CardFields
        fields={[
          { label: "Margin", value: text(terms.margin) },
          { label: "Margin Buy", value: text(terms.margin_buy) },
          { label: "Margin Sell", value: text(terms.margin_sell) },
        ]}
      />
    </div>
  );
}
