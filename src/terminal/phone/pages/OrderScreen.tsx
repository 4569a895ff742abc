/*
 * Shows the phone's order entry for one instrument, either to place a new order or to modify a
 * pending one. The ticket from useTicket holds the type, lots and price; the rows edit it, and
 * OrderButtons sends it or acts on an open position. Each answer returns to OrderScreen, which
 * keeps it together with the values entered when the button was pressed. A successful answer
 * replaces the buttons with a message that closes the screen after a short time.
 */
import { type ReactNode, useEffect, useEffectEvent, useState } from "react";
import { closePosition, deletePendingOrder, type OrderActionResult } from "@/chart";
import { formatMoney } from "@/core/format/numbers";
import { cx } from "@/core/ui/cx";
import { DecimalInput } from "@/core/ui/fields/DecimalInput";
import type { PendingOrder, Position } from "@/portfolio";
import { dealText, pendingTypeText } from "../../model/deals";
import type { Listing } from "../../model/instruments";
import { entryPrice, hasWholeLots, ORDER_TYPES, priceStep, stepped, typeLabel } from "../../model/orders";
import { SIDE_FILL, SIDE_TEXT } from "../../parts";
import { useProfit } from "../../state/live";
import { useTerminal } from "../../state/terminal";
import { type Ticket, useTicket } from "../../state/useOrderEntry";
import { SymbolSheet } from "../SymbolSheet";
import { BackButton, SCROLLER, TerminalHeader } from "../ui/bars";
import { TerminalActionSheet, TerminalScreen } from "../ui/overlays";
import { ActionButton, BidAndAsk, Chooser, CLOSE_FILL, InertStepper } from "./parts";
import { TickChart } from "./TickChart";

/**
 * Kept outside the component so that useTicket receives the same object on each render.
 */
const RULES = { startPrice: entryPrice, keepsType: true };
/**
 * How long the success message can be read before the screen closes by itself.
 */
const CLOSE_AFTER_MS = 1100;
const PENDING_NOTE =
  "The order will be placed at the specified price and executed when the market reaches it.";
const MARKET_NOTE =
  "Attention! The trade will be executed at market conditions, difference with requested price may be significant!";

const ROW = "h-11 border-line border-b";

const Row = ({ label, children }: { label: string; children: ReactNode }) => (
  <div className={cx(ROW, "flex items-center justify-between px-4 text-md")}>
    {label}
    {children}
  </div>
);

/**
 * Buttons and text field write to the same ticket value, so a step starts from whatever was last
 * typed.
 */
function LotsRow({ instrument, ticket: { lots, setLots } }: { instrument: Listing; ticket: Ticket }) {
  // Instruments traded in whole lots step by 5 and 1 without decimals; the others step by 1 and
  // 0.1 with two decimals.
  const [big, small, decimals] = hasWholeLots(instrument) ? [5, 1, 0] : [1, 0.1, 2];
  // A negative step brings its own minus sign, so just the positive ones need a plus: the labels
  // run -1, -0.1, +0.1, +1.
  const button = (step: number) => (
    <button
      type="button"
      onClick={() => setLots(stepped(lots, step, decimals))}
      className="text-brand text-md"
    >
      {step > 0 ? `+${step}` : step}
    </button>
  );
  return (
    <div className={cx(ROW, "grid grid-cols-[1fr_1fr_1.5fr_1fr_1fr]")}>
      {button(-big)}
      {button(-small)}
      <DecimalInput
        label="Volume in lots"
        value={lots}
        onChange={setLots}
        className="font-semibold text-title"
      />
      {button(small)}
      {button(big)}
    </div>
  );
}

function PriceRow({ ticket: { price, setPrice, digits } }: { ticket: Ticket }) {
  // The direction is -1 or 1 and multiplies the step, so both buttons share one calculation. The
  // step depends on the instrument's digits, and the same digits go to stepped and to the price
  // field.
  const button = (sign: string, direction: number) => (
    <button
      type="button"
      onClick={() => setPrice(stepped(price, direction * priceStep(digits, 10), digits))}
      className="w-10 shrink-0 text-brand text-lg"
    >
      {sign}
    </button>
  );
  return (
    <Row label="Price">
      <span className="-mr-3 flex h-full w-48">
        {button("−", -1)}
        <DecimalInput
          label="Order price"
          value={price}
          onChange={setPrice}
          decimals={digits}
          className="font-semibold text-base"
        />
        {button("+", 1)}
      </span>
    </Row>
  );
}

/**
 * This is a component of its own because it calls a hook, while OrderButtons shows it only when
 * there is a position; a hook may not be called under a condition.
 */
function CloseLabel({ position }: { position: Position }) {
  const profit = useProfit(position);
  // Until a profit is known the label ends after "by Market". A profit of exactly 0 is worded as
  // Profit.
  const result =
    profit === undefined ? "" : ` with ${profit >= 0 ? "Profit" : "Loss"} ${formatMoney(profit)}`;
  return `Close #${position.id} ${dealText(position)} by Market${result}`;
}

interface OrderButtonsProps {
  ticket: Ticket;
  pending: PendingOrder | undefined;
  /**
   * The result can be undefined, and the screen then keeps its buttons.
   */
  onResult: (result: OrderActionResult | undefined) => void;
}

/**
 * Chooses the buttons from the ticket: a pending order gets Modify and Delete, a chosen order type
 * gets Place, and no type gets the two market buttons.
 */
function OrderButtons({ ticket, pending, onResult }: OrderButtonsProps) {
  const { type, send, positions } = ticket;
  const { act } = useTerminal();
  // Only the first position of the ticket gets a close button; it is undefined when there are
  // none.
  const [position] = positions;
  // Builds a button that waits for its action and then reports the answer. The onResult used is
  // the one from the render in which the button was pressed, which ties the answer to the values
  // entered at that moment.
  const button = (label: ReactNode, fill: string, action: () => Promise<OrderActionResult | undefined>) => (
    <ActionButton className={fill} onPress={async () => onResult(await action())}>
      {label}
    </ActionButton>
  );
  // Modify sends the side that the order was placed with, so changing an order cannot turn a buy
  // into a sell. This branch returns early, which keeps the place and close buttons away while an
  // order is being modified.
  if (pending) {
    return (
      <div className="flex gap-2">
        {button("Modify", SIDE_FILL.buy, () => send(pending.placed.side))}
        {button("Delete", SIDE_FILL.sell, () => act(() => deletePendingOrder(pending)))}
      </div>
    );
  }
  // The type decides the side of a pending order, so one Place button is enough. A market order
  // has no side yet, and the choice of button supplies it.
  return (
    <>
      <div className="flex gap-2">
        {type?.side && button("Place", SIDE_FILL[type.side], () => send(type.side))}
        {!type && button("Sell by Market", SIDE_FILL.sell, () => send("sell"))}
        {!type && button("Buy by Market", SIDE_FILL.buy, () => send("buy"))}
      </div>
      {position &&
        button(<CloseLabel position={position} />, CLOSE_FILL, () => act(() => closePosition(position)))}
    </>
  );
}

function Done({ message, onClose }: { message: string; onClose: () => void }) {
  // The effect event calls the latest onClose without being a dependency of the effect. With
  // onClose as a dependency, a new function from the parent would restart the timer.
  const close = useEffectEvent(onClose);
  // The empty list starts the timer once, on mount. If the message goes away earlier, for example
  // because the entry was changed, the cleanup stops the timer and the screen stays open.
  useEffect(() => {
    const timer = setTimeout(() => close(), CLOSE_AFTER_MS);
    return () => clearTimeout(timer);
  }, []);
  return (
    <p className="grid min-h-12 place-items-center text-center font-semibold text-(--green)">✓ {message}</p>
  );
}

interface OrderScreenProps {
  /**
   * Read for the first render only; after that the symbol sheet decides the instrument.
   */
  initial: Listing;
  /** The order being modified. */
  pending: PendingOrder | undefined;
  onClose: () => void;
}

export function OrderScreen({ initial, pending, onClose }: OrderScreenProps) {
  const [instrument, setInstrument] = useState(initial);
  // One value for both sheets, so they cannot be open together; undefined means that neither is.
  const [sheet, setSheet] = useState<"type" | "symbol">();
  const ticket = useTicket(instrument, pending, RULES);
  const { type, lots, price, quote, digits, lotSize } = ticket;
  // The answer to one order must not end the entry of the next.
  const entered = JSON.stringify([instrument.id, type, lots, price]);
  // An answer counts only while the entry still equals the one it was sent with. If 0.1 lots are
  // sent and the field is changed to 0.2 before the answer arrives, the two texts differ and the
  // result is ignored.
  const [outcome, setOutcome] = useState<{ entered: string; result: OrderActionResult | undefined }>();
  const result = outcome?.entered === entered ? outcome.result : undefined;
  const { name, group, lastDay } = instrument;
  const closeSheet = () => setSheet(undefined);

  // While an order is being modified the name is plain text, so its symbol cannot be switched.
  const title = (
    <>
      {pending ? name : <Chooser label={name} onClick={() => setSheet("symbol")} />}
      <p className="truncate font-normal text-2xs text-muted">
        {[group || instrument.type, lastDay].filter(Boolean).join(" · ")}
      </p>
    </>
  );
  // A ticket without a type is a market order: the price row is hidden, and the policy row and the
  // note change to match. When modifying, type and volume are shown as text and only the price can
  // be edited. The chart is keyed by instrument id, so a new symbol remounts it and its samples
  // start again.
  return (
    <TerminalScreen label={`Order in ${name}`} onClose={onClose}>
      <TerminalHeader title={title} left={<BackButton onClick={onClose} />} />
      <div className={SCROLLER}>
        {pending ? (
          <>
            <p className={cx(ROW, "grid place-items-center font-medium text-md")}>
              Modify #{pending.id} {pendingTypeText(pending.placed)}
            </p>
            <Row label="Volume">
              <span>{ticket.lots} lots</span>
            </Row>
          </>
        ) : (
          <>
            <Chooser
              label={typeLabel(type)}
              onClick={() => setSheet("type")}
              className={cx(ROW, "font-medium text-md", type?.side && SIDE_TEXT[type.side])}
            />
            <LotsRow instrument={instrument} ticket={ticket} />
          </>
        )}
        {type && <PriceRow ticket={ticket} />}
        {["Stop Loss", "Take Profit"].map((label) => (
          <Row key={label} label={label}>
            <InertStepper label="not set" className="-mr-3 w-48" />
          </Row>
        ))}
        <Row label={type ? "Expiration" : "Fill Policy"}>
          <span className="text-muted">{type ? "GTC" : "Fill or Kill"}</span>
        </Row>
        <BidAndAsk quote={quote} digits={digits} />
        <div className="grid gap-2 px-3 pb-3">
          {result?.ok ? (
            <Done message={result.message} onClose={onClose} />
          ) : (
            <OrderButtons
              ticket={ticket}
              pending={pending}
              onResult={(answer) => setOutcome({ entered, result: answer })}
            />
          )}
          <div className="px-2 py-1 text-center text-muted text-xs">
            <p>{type ? PENDING_NOTE : MARKET_NOTE}</p>
            {lotSize > 1 && <p className="mt-1">1 lot = {lotSize} units</p>}
          </div>
          <TickChart key={instrument.id} quote={quote} digits={digits} />
        </div>
      </div>
      {sheet === "symbol" && <SymbolSheet onChoose={setInstrument} onClose={closeSheet} />}
      {sheet === "type" && (
        <TerminalActionSheet
          title="Order type"
          onClose={closeSheet}
          items={ORDER_TYPES.map((one) => ({
            label: typeLabel(one),
            className: one && SIDE_TEXT[one.side],
            // An entry of ORDER_TYPES can be empty, which is why its colour is guarded above;
            // choosing it passes that empty value on as the type.
            run: () => ticket.chooseType(one),
          }))}
        />
      )}
    </TerminalScreen>
  );
}
