/*
 * Lays out the phone's order form in the height that is currently visible, with scrolling inputs
 * between a header and a footer that keep their place. Parts read the ticket and write back
 * through its methods, as on the desktop, but here no side is chosen beforehand: pressing the buy
 * or sell button both picks the side and submits. The visible height also decides what gives way
 * when space is short, first the close button's place in the footer and then the header.
 */
import { ArrowLeft, ChartCandlestick, ChevronDown, OctagonX, Target, Zap } from "lucide-react";
import { useRef } from "react";
import { digitsOf } from "@/core/format/numbers";
import { QuoteFigure } from "@/core/live/LivePrice";
import { DropdownMenu, MenuItem } from "@/core/overlay/DropdownMenu";
import { text } from "@/core/read";
import type { Instrument } from "@/core/symbols/instruments";
import { expiryText } from "@/core/symbols/names";
import { IconButton } from "@/core/ui/controls/IconButton";
import { cx } from "@/core/ui/cx";
import { DecimalField } from "@/core/ui/fields/DecimalField";
import { useFocusInSight } from "@/core/ui/useFocusInSight";
import type { Side } from "@/core/valuation/positions";
import type { OrderKind } from "../actions";
import { ClosePositionButton } from "./ClosePositionButton";
import { ABOVE_COVER, OrderOverlays } from "./OrderOverlays";
import { Change, Price } from "./Prices";
import { EntryModeToggle, QuantityField } from "./QuantityField";
import { inLots } from "./quantity";
import { SymbolSwitcher } from "./SymbolSwitcher";
import type { Ticket } from "./useTicket";
import { useVisibleHeight } from "./useVisibleHeight";

/**
 * The order of the keys is the order of the menu. The label names the kind in that menu, and the
 * word completes the side buttons, as in "SELL BY LIMIT".
 */
const KINDS = {
  market: { label: "Market Execution", word: "MARKET", icon: <Zap /> },
  limit: { label: "Limit", word: "LIMIT", icon: <Target /> },
  stop: { label: "Stop Loss", word: "STOP", icon: <OctagonX /> },
};

/**
 * Shows the limits in the unit the user is typing in, so that an entered amount can be compared
 * with them directly.
 */
function LimitsGrid({ ticket: { draft, contract } }: { ticket: Ticket }) {
  // The limits may be undefined, and each cell that depends on them then shows "--". The lot size
  // is read from the contract itself, so it appears even without limits.
  const { limits, lotSize } = contract;
  const isLots = draft.quantity.mode === "lot";
  // Limits are held as quantities, so in lot mode each is converted with the lot size. That mode
  // also adds the lot size as a fourth cell, which quantity mode has no use for.
  const cells: [string, string | undefined][] = isLots
    ? [
        ["MIN-LOT", limits && inLots(limits.min_qty, lotSize)],
        ["LOT-ORDER", limits && inLots(limits.qty_per_order, lotSize)],
        ["MAX-LOT", limits && inLots(limits.total_quantity, lotSize)],
        ["LOT-SIZE", String(lotSize)],
      ]
    : [
        ["MIN-QTY", limits?.min_qty],
        ["QTY-ORDER", limits?.qty_per_order],
        ["MAX-QTY", limits?.total_quantity],
      ];
  // The columns are created by the cells and share the width equally, so three or four cells fill
  // the row without a column count to keep in step.
  return (
    <dl className="grid auto-cols-[1fr] grid-flow-col divide-x divide-line rounded-xl border border-line py-2 text-center">
      {cells.map(([label, value]) => (
        <div key={label} className="px-1">
          <dt className="text-3xs font-medium text-muted">{label}</dt>
          <dd className="text-sm font-semibold tabular-nums">{value ?? "--"}</dd>
        </div>
      ))}
    </dl>
  );
}

function KindMenu({ ticket: { draft, edit, isModify } }: { ticket: Ticket }) {
  // The draft's kind must be a key of KINDS; a new kind needs an entry there before it can be
  // shown here.
  const chosen = KINDS[draft.kind];
  // One button serves both cases: as the menu's trigger for a new order, or alone, disabled and
  // without its arrow, when an existing order is changed and its kind must stay.
  const button = (
    <button
      type="button"
      data-tour="order-type"
      disabled={isModify}
      className="flex h-11 w-full items-center gap-2.5 rounded-lg border border-line bg-surface px-3 text-left font-semibold [&_svg]:size-4.5"
    >
      <span className="text-brand">{chosen.icon}</span>
      <span className="flex-1">{chosen.label}</span>
      {!isModify && <ChevronDown aria-hidden="true" className="text-muted" />}
    </button>
  );
  // Object.keys is typed as plain strings, hence the cast; it holds because the keys of KINDS are
  // the order kinds themselves.
  return (
    <div className="grid gap-1.5">
      <span className="text-xs font-medium text-muted">Order Type</span>
      {isModify ? (
        button
      ) : (
        <DropdownMenu trigger={button} className="w-(--anchor-width)">
          {(Object.keys(KINDS) as OrderKind[]).map((one) => (
            <MenuItem key={one} icon={KINDS[one].icon} onSelect={() => edit({ kind: one })}>
              {KINDS[one].label}
            </MenuItem>
          ))}
        </DropdownMenu>
      )}
    </div>
  );
}

/** Uses the symbol's decimals, else the price's own. */
const marketPrice =
  ({ digits }: Instrument) =>
  (price: number): string =>
    digitsOf(digits) > 0 ? price.toFixed(digitsOf(digits)) : text(price);

function SideButton({ ticket, side }: { ticket: Ticket; side: Side }) {
  // The side is passed to submitOrder directly, so the press doesn't depend on a side stored in
  // the draft. Both buttons are disabled while an order is being sent, which stops a second tap
  // from sending another.
  const { draft, symbol, isSending, submitOrder } = ticket;
  // Only a market order shows a live price on the button: the ask for a buy, the bid for a sell,
  // with 0 treated as no price. With two digits, 101.5 reads "101.50"; the other kinds use the
  // price entered in the form.
  const { kind } = draft;
  return (
    <button
      type="button"
      data-tour={`order-${side}`}
      disabled={isSending}
      onClick={() => submitOrder(side)}
      className={cx(
        "grid h-15 min-w-0 flex-1 place-content-center justify-items-center rounded-xl text-white transition active:scale-[0.98]",
        side === "buy" ? "bg-blue-600" : "bg-sell",
      )}
    >
      <span className="text-sm font-bold tracking-wide max-[380px]:text-xs">
        {side.toUpperCase()} BY {KINDS[kind].word}
      </span>
      {kind === "market" && (
        <QuoteFigure
          symbolId={symbol.symbolId}
          select={(tick) => (side === "buy" ? tick.Ask : tick.Bid) || undefined}
          format={marketPrice(symbol)}
          before="0"
          className="text-base font-semibold"
        />
      )}
    </button>
  );
}

/** The phone's order panel: inputs on top, the buy and sell buttons at the bottom, above the keyboard. */
export function PhoneTicket({ ticket }: { ticket: Ticket }) {
  const { symbol, draft, isModify, contract } = ticket;
  const { kind, side, quantity } = draft;
  // Undefined and null differ here too: the close area stays blank while nothing is known and says
  // "No Active Position" only for null.
  const { position } = contract;
  // The same height sizes the panel and is passed to useFocusInSight with the scrolling form, so
  // both work from one measurement when a keyboard opens.
  const height = useVisibleHeight();
  const form = useRef<HTMLDivElement>(null);
  useFocusInSight(form, height);
  const isLots = quantity.mode === "lot";
  // Both price fields are always shown, but only the one matching the kind is enabled, carries the
  // name "price" and can take the initial focus. For a stop order without a price, the stop field
  // is empty with "0.00" as its hint, while the limit field is disabled and holds "0.00" as its
  // value. In a market order both are disabled.
  const priceField = (own: "stop" | "limit", label: string) => (
    <DecimalField
      ref={isModify && kind === own ? ticket.firstField : undefined}
      name={kind === own ? "price" : undefined}
      label={label}
      data-tour={own === "stop" ? "order-sl" : "order-limit"}
      disabled={kind !== own}
      decimals={digitsOf(symbol.digits)}
      placeholder={kind === own ? "0.00" : "--"}
      value={ticket.priceOf(own) || (kind === own ? "" : "0.00")}
      onChange={ticket.setPrice}
    />
  );
  // Above a keyboard there is room for the two buttons only.
  const isShort = height < 500;
  // Its room is kept while the position loads, or the buttons above it would jump from under the thumb.
  const closeButton = kind === "market" && !isModify && (
    <div className={cx("grid min-h-11", ABOVE_COVER)}>
      {position && <ClosePositionButton position={position} onClosed={contract.reload} />}
      {position === null && <p className="place-self-center text-muted text-xs">No Active Position</p>}
    </div>
  );
  // The close button is placed once, by height. At 600 it sits in the footer; at 300 it moves into
  // the scrolling form and the header stays; at 200 the header is hidden as well. When an order is
  // being changed, only the button of its own side is drawn, so its side can't be switched.
  return (
    <div className="relative flex min-h-0 flex-col" style={{ height }}>
      <header
        className={cx(
          "flex min-h-14 shrink-0 items-center border-b border-line px-1.5 py-1.5",
          ABOVE_COVER,
          // A turned phone's keyboard leaves room for one field and the buttons.
          height < 240 && "hidden",
        )}
      >
        <IconButton label="Back" onClick={ticket.onClose}>
          <ArrowLeft />
        </IconButton>
        <div className="@container min-w-0 flex-1 text-center standstill:translate-y-1.5">
          <div className="flex min-w-0 flex-wrap items-center justify-center gap-x-1">
            <SymbolSwitcher symbol={symbol} onChoose={ticket.switchSymbol} className="max-[380px]:text-sm" />
            <span className="shrink-0 text-xs text-muted">{expiryText(symbol, "DD-MMM")}</span>
          </div>
          <p className="truncate text-xs @max-[8rem]:text-3xs">
            <Change ticket={ticket} />
          </p>
        </div>
        <IconButton label="Open chart" data-tour="order-chart" onClick={ticket.openChart}>
          <ChartCandlestick />
        </IconButton>
        <EntryModeToggle
          ticket={ticket}
          labels={{ qty: "QTY", lot: "LOT" }}
          fill="bg-brand text-on-brand"
          className="*:h-9 *:px-2"
        />
      </header>

      <div ref={form} className="grid min-h-0 flex-1 scroll-py-8 content-start gap-3.5 overflow-y-auto p-4">
        {/* Where the three do not fit on one line, each price goes under its label. */}
        <p className="@container flex justify-between gap-2 text-xs font-medium text-muted *:whitespace-nowrap @max-[21rem]:*:grid">
          <span>
            HIGH : <Price ticket={ticket} price="High" className="text-buy" />
          </span>
          <span>
            LTP : <Price ticket={ticket} price="LTP" className="text-ink" />
          </span>
          <span>
            LOW : <Price ticket={ticket} price="Low" className="text-sell" />
          </span>
        </p>
        <LimitsGrid ticket={ticket} />
        <KindMenu ticket={ticket} />
        <QuantityField
          ticket={ticket}
          label={isLots ? "Lots" : "Quantity"}
          placeholder={isLots ? "e.g. 0.01" : "Enter Quantity"}
          badge={isLots ? "LOT" : "QTY"}
        />
        <div className="grid grid-cols-2 gap-3">
          {priceField("stop", "STOP LOSS")}
          {priceField("limit", "LIMIT")}
        </div>
        {isShort && closeButton}
      </div>

      <footer className="grid shrink-0 gap-2.5 border-t border-line bg-card px-4 py-3">
        <div className="flex gap-3">
          {(!isModify || side === "sell") && <SideButton ticket={ticket} side="sell" />}
          {(!isModify || side === "buy") && <SideButton ticket={ticket} side="buy" />}
        </div>
        {!isShort && closeButton}
      </footer>
      <OrderOverlays ticket={ticket} />
    </div>
  );
}
