/*
 * Lays out the desktop order form: a side strip, a middle column with header, fields, quotes and
 * buttons, and a column with the day's figures and limits. The parts keep no state of their own;
 * they read the draft, symbol and contract from one ticket and report input through its methods,
 * so a change comes back as a new render. The draft's side picks one colour set for the whole
 * panel. The overlays fill only the middle column, and what carries ABOVE_COVER stays usable on
 * top of them.
 */
import { ChartCandlestick, TrendingUp } from "lucide-react";
import type { ReactNode } from "react";
import { digitsOf, grouped } from "@/core/format/numbers";
import { CancelButton } from "@/core/overlay/CancelButton";
import { text } from "@/core/read";
import { expiryText } from "@/core/symbols/names";
import { Button } from "@/core/ui/controls/Button";
import { cx } from "@/core/ui/cx";
import { Chip } from "@/core/ui/display/Chip";
import { DecimalField } from "@/core/ui/fields/DecimalField";
import { Select } from "@/core/ui/fields/Select";
import { Spinner } from "@/core/ui/states/Spinner";
import type { Side } from "@/core/valuation/positions";
import { ClosePositionButton } from "./ClosePositionButton";
import { ABOVE_COVER, OrderOverlays } from "./OrderOverlays";
import { Change, decimals, Price, QuoteGrid } from "./Prices";
import { EntryModeToggle, QuantityField } from "./QuantityField";
import type { ContractLimits } from "./quantity";
import { SymbolSwitcher } from "./SymbolSwitcher";
import type { Ticket } from "./useTicket";

/**
 * The class names are written out in full because Tailwind finds them by scanning the source text;
 * one assembled from the side at run time, such as "border-" plus the side, would get no styles.
 */
const SIDE_COLOURS = {
  buy: { frame: "border-buy", fill: "bg-buy text-white", tint: "bg-buy/8", rule: "border-buy/30" },
  sell: { frame: "border-sell", fill: "bg-sell text-white", tint: "bg-sell/8", rule: "border-sell/30" },
};

/**
 * The values go into the draft's kind and the labels are display text only, so "limit" reads
 * "Order" here while the phone's menu calls it "Limit".
 */
const KINDS = [
  { value: "market", label: "Market" },
  { value: "limit", label: "Order" },
  { value: "stop", label: "Stop Loss" },
] as const;

/**
 * An array of pairs fixes the order of the rows, and typing the second item as a key of
 * ContractLimits makes a misspelt or renamed limit fail to compile.
 */
const LIMITS: readonly [label: string, field: keyof ContractLimits][] = [
  ["Lot / Size", "lot_size"],
  ["Qty / Order", "qty_per_order"],
  ["Total Qty", "total_quantity"],
  ["Min Qty", "min_qty"],
];

/**
 * Shows a key and what it does. The key presses themselves are handled in OrderPanel, so changing
 * a text here does not change a shortcut.
 */
function Hint({ keys, children, onClick }: { keys: string; children: ReactNode; onClick?: () => void }) {
  const content = (
    <>
      <kbd className="rounded border border-line bg-well px-1 font-sans font-semibold text-ink">{keys}</kbd>
      {" : "}
      {children}
    </>
  );
  const hintClass = "whitespace-nowrap text-2xs text-muted";
  // With a click handler the hint is a real button, but tabIndex -1 keeps it out of the Tab order,
  // so keyboard users don't have to step through hints that repeat keys they can press directly.
  return onClick ? (
    <button type="button" tabIndex={-1} onClick={onClick} className={cx(hintClass, "hover:text-ink")}>
      {content}
    </button>
  ) : (
    <span className={hintClass}>{content}</span>
  );
}

/**
 * Depends on the difference between undefined, where no answer is known, and null, where the
 * answer is that there is no position. Testing both as merely falsy would report a failed load as
 * an empty account.
 */
function OpenPositionStrip({ ticket: { symbol, contract } }: { ticket: Ticket }) {
  const { position, isPositionLoading } = contract;
  // The loading text appears only when there is no position to show, including a reload after an
  // answer of null. A known position stays visible during its reload.
  if (isPositionLoading && !position) {
    return (
      <span className="flex items-center gap-1.5 text-xs text-muted">
        <Spinner className="size-3.5" />
        Syncing Open Position...
      </span>
    );
  }
  // A failed load must not read as "no position".
  if (position === undefined) return null;
  // Undefined has returned above, so only null gets here.
  if (!position) return <span className="text-xs text-muted">No Active Position</span>;
  const { side } = position;
  const chip = cx(
    "flex items-center gap-1 rounded-md px-1.5 py-1 text-2xs font-semibold whitespace-nowrap tabular-nums",
    side === "buy" ? "bg-buy/10 text-buy" : "bg-sell/10 text-sell",
  );
  // During a reload the spinner takes the arrow's place in both chips while the old figures stay.
  // The arrow is mirrored vertically for a sold position, so it points down.
  const arrow = isPositionLoading ? (
    <Spinner className="size-3.5" />
  ) : (
    <TrendingUp aria-hidden="true" className={cx("size-3.5", side === "sell" && "-scale-y-100")} />
  );
  return (
    <span className="flex gap-1.5">
      <span className={chip}>
        {arrow}
        POSITION RATE : {grouped(position.rate, decimals(symbol, 2))}
      </span>
      <span className={chip}>
        {arrow}
        QTY : {text(position.qty)} {side.toUpperCase()}
      </span>
    </span>
  );
}

function OrderFields({ ticket, fill }: { ticket: Ticket; fill: string }) {
  // When an existing order is being changed, its kind is locked and the price field takes the
  // ticket's firstField ref, which the dialog uses for its initial focus. For a new order the
  // price field gets no ref.
  const { symbol, draft, edit, isModify } = ticket;
  const { kind, quantity } = draft;
  // The entry mode changes only the label and the example amount here; the amount itself is held
  // by the ticket and edited in QuantityField.
  const isLots = quantity.mode === "lot";
  return (
    <div className="grid min-w-0 flex-1 grid-cols-[7.5rem_minmax(0,1.7fr)_minmax(0,1fr)] content-start gap-4">
      <Select
        label="Select Type"
        data-tour="order-type"
        value={kind}
        onChange={(next) => edit({ kind: next })}
        options={KINDS}
        disabled={isModify}
      />
      <div className="relative">
        <EntryModeToggle
          ticket={ticket}
          labels={{ qty: "Qty", lot: "Lot" }}
          fill={fill}
          className="absolute -top-1.5 right-0 *:h-5"
        />
        <QuantityField
          hasSteps
          ticket={ticket}
          label={isLots ? "Lot" : "Quantity"}
          placeholder={isLots ? "0.01" : "1"}
        />
      </div>
      <DecimalField
        ref={isModify ? ticket.firstField : undefined}
        name="price"
        label="Price"
        decimals={digitsOf(symbol.digits)}
        data-tour="order-price"
        placeholder={kind === "market" ? "MARKET" : "0.00"}
        disabled={kind === "market"}
        value={ticket.priceOf()}
        onChange={ticket.setPrice}
      />
    </div>
  );
}

/** The day's prices and the account's limits for the symbol. */
function DayAndLimits({ ticket, colours }: { ticket: Ticket; colours: (typeof SIDE_COLOURS)[Side] }) {
  // The last price asks for two decimals but gets more when the symbol is quoted finer. In the
  // list, only a missing limit turns into "--", because ?? lets a 0 through as a real value.
  return (
    <div className={cx("w-48 shrink-0 border-l p-4 text-sm tabular-nums", colours.tint, colours.rule)}>
      <p className="text-2xs font-medium tracking-wide text-muted">LTP</p>
      <p className="truncate text-xl font-bold">
        <Price ticket={ticket} price="LTP" fixed={2} flash="text" />
      </p>
      <p className="mt-2 text-2xs font-medium tracking-wide text-muted">CHANGE</p>
      <p className="text-xs font-semibold">
        <Change plus ticket={ticket} />
      </p>
      <hr className={cx("my-3", colours.rule)} />
      <dl className="grid grid-cols-[auto_1fr] gap-y-1.5 text-xs">
        {LIMITS.map(([label, field]) => (
          <div key={field} className="contents">
            <dt className="text-muted">{label}</dt>
            <dd className="text-right font-semibold">{ticket.contract.limits?.[field] ?? "--"}</dd>
          </div>
        ))}
      </dl>
    </div>
  );
}

/** The desktop order panel, fully usable by keyboard. */
export function DeskTicket({ ticket }: { ticket: Ticket }) {
  // While an order is being sent, the submit and cancel buttons are both marked busy; the close
  // button is not, since an answer may take long and the position may have to be closed meanwhile.
  const { symbol, draft, isModify, isSending, contract } = ticket;
  const { side } = draft;
  // The close button needs a loaded position and a new order, so it is absent while an existing
  // order is being changed.
  const { position } = contract;
  // A draft without a side looks like a sell. The strip's word and the submit button's variant
  // fall back the same way, so all three must be changed together or the panel would contradict
  // itself.
  const colours = SIDE_COLOURS[side ?? "sell"];
  // An empty text for a symbol without expiry leaves the chip out, so no empty badge appears
  // beside the name.
  const expiry = expiryText(symbol, "DD-MMM");
  return (
    <div className={cx("relative flex min-h-0 overflow-hidden rounded-2xl border-2", colours.frame)}>
      <div data-tour="order-side" className={cx("grid w-11 shrink-0 place-items-center", colours.fill)}>
        <span className="rotate-180 text-lg font-bold tracking-[0.35em] [writing-mode:vertical-rl]">
          {side === "buy" ? "BUY" : "SELL"}
        </span>
      </div>

      <div className="relative flex min-w-0 flex-1 flex-col">
        <header
          className={cx(
            "flex min-h-14 flex-wrap items-center gap-x-2.5 gap-y-1 border-b border-line px-5 py-2",
            ABOVE_COVER,
          )}
        >
          <SymbolSwitcher symbol={symbol} onChoose={ticket.switchSymbol} className="text-lg" />
          {expiry && <Chip>{expiry}</Chip>}
          <OpenPositionStrip ticket={ticket} />
          <Button
            size="small"
            title="Open Technical Chart"
            icon={<ChartCandlestick className="size-4" />}
            onClick={ticket.openChart}
          >
            Chart
          </Button>
          <div className="ml-auto flex gap-2.5">
            <Hint keys="-" onClick={() => ticket.switchSide("sell")}>
              Sell
            </Hint>
            <Hint keys="+" onClick={() => ticket.switchSide("buy")}>
              Buy
            </Hint>
            <Hint keys="Tab, Enter">Submit</Hint>
            <Hint keys="Esc">Close</Hint>
          </div>
        </header>

        <div className="flex gap-5 p-5">
          <OrderFields ticket={ticket} fill={colours.fill} />
          <QuoteGrid ticket={ticket} className={cx("min-w-52 shrink-0 self-start", colours.frame)} />
        </div>

        <footer className="mt-auto flex min-h-17 flex-row-reverse items-center gap-3 border-t border-line px-5 py-3">
          {/* The submit button comes first, so that Tab leads from the fields to it. */}
          <Button
            type="submit"
            variant={side ?? "sell"}
            data-tour="order-submit"
            className="min-w-36"
            busy={isSending}
            onClick={ticket.submitDesktopOrder}
          >
            {isSending ? "Processing..." : "Submit Order"}
          </Button>
          <CancelButton busy={isSending} className={ABOVE_COVER} onClick={ticket.onClose} />
          {position && !isModify && (
            <ClosePositionButton
              position={position}
              onClosed={contract.reload}
              className={cx("mr-auto", ABOVE_COVER)}
            />
          )}
        </footer>
        <OrderOverlays ticket={ticket} />
      </div>

      <DayAndLimits ticket={ticket} colours={colours} />
    </div>
  );
}
