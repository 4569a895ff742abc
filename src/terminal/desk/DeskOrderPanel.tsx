/*
 * Draws the panel for sending a new order or modifying a pending one. `useTicket` holds the type,
 * price and lots, which the fields edit and the footer turns into an estimated value. Without a
 * type the ticket is a market order, with a sell and a buy button; with one, a single button first
 * checks the price against the quote and then sends. Success in modifying or deleting is reported
 * through `onDoneEditing`, so the owner can end the edit.
 */
import { ChevronDown } from "lucide-react";
import type { ReactNode } from "react";
import { deletePendingOrder, priceText } from "@/chart";
import type { QuoteTick } from "@/core/channel/quotes";
import { readDecimal } from "@/core/format/decimal";
import { DropdownMenu } from "@/core/overlay/DropdownMenu";
import type { Side } from "@/core/valuation/positions";
import type { PendingOrder } from "@/portfolio";
import type { PendingType } from "../model/deals";
import type { Listing } from "../model/instruments";
import { entryPrice, ORDER_TYPES, priceStep, typeLabel, wrongSideMessage } from "../model/orders";
import { moneyText, SIDE_FILL } from "../parts";
import { useAccount } from "../state/live";
import { useTerminal } from "../state/terminal";
import { type Ticket, useTicket } from "../state/useOrderEntry";
import {
  ActionButton,
  DeskMenuItem,
  DeskStepper,
  LotsStepper,
  SidePanel,
  UnsupportedStepper,
} from "./widgets";

/**
 * The price a ticket starts from is the bid, or `LTP` when the bid is 0; the side makes no
 * difference. Kept outside the component so that the same object is passed at every render.
 */
const RULES = { startPrice: (_: Side, { Bid, LTP }: QuoteTick) => Bid || LTP, keepsType: false };

/**
 * The caption is a plain span that is not tied to the control, so a stepper is found by the
 * `label` it is given itself.
 */
const Field = ({ label, children }: { label: string; children: ReactNode }) => (
  <div className="grid min-w-0 gap-1">
    <span className="text-2xs text-muted">{label}</span>
    {children}
  </div>
);

/**
 * Shared by the menu's button and the fixed text shown while modifying, so both look alike.
 */
const TYPE_FIELD = "flex h-8 items-center justify-between rounded-md border border-line px-2.5 text-dense";

/**
 * A type is marked as chosen by identity, so `ticket.type` has to be the very entry from
 * `ORDER_TYPES`. Choosing one passes the current price along with it. The two stop limit entries
 * have no `onSelect` and only tell that they are not available.
 */
function TypeMenu({ ticket }: { ticket: Ticket }) {
  return (
    <DropdownMenu
      className="w-(--anchor-width)"
      trigger={
        <button type="button" className={TYPE_FIELD}>
          {typeLabel(ticket.type)} <ChevronDown className="size-4 text-muted" />
        </button>
      }
    >
      {ORDER_TYPES.map((type) => (
        <DeskMenuItem
          key={typeLabel(type)}
          label={typeLabel(type)}
          isOn={type === ticket.type}
          onSelect={() => ticket.chooseType(type, ticket.price)}
        />
      ))}
      <DeskMenuItem label="Buy Stop Limit" note="not available" />
      <DeskMenuItem label="Sell Stop Limit" note="not available" />
    </DropdownMenu>
  );
}

function TicketFooter({ ticket: { lots, lotSize, quote } }: { ticket: Ticket }) {
  const account = useAccount();
  // The estimate uses the buy price whichever side is sent later. Two lots of 50 at a price of 100
  // give 2 × 50 × 100 = 10000. Unreadable lots or a missing price count as 0, and a value of 0 is
  // then shown as a dash.
  const value = (readDecimal(lots) ?? 0) * lotSize * (entryPrice("buy", quote) ?? 0);
  return (
    <footer className="text-2xs text-muted tabular-nums leading-relaxed">
      <p>
        Lot size: {lotSize} · Value: {moneyText(value > 0 ? value : undefined, "–")}
      </p>
      <p>Free margin: {moneyText(account?.free, "–")}</p>
      <p>Stop Loss / Take Profit: not supported yet</p>
    </footer>
  );
}

interface DeskOrderPanelProps {
  instrument: Listing;
  /** The order being modified. */
  pending: PendingOrder | undefined;
  onClose: () => void;
  /**
   * Called after the server side has accepted a change or a deletion, with the order concerned.
   */
  onDoneEditing: (order: PendingOrder) => void;
}

export function DeskOrderPanel({ instrument, pending, onClose, onDoneEditing }: DeskOrderPanelProps) {
  const { act, notify } = useTerminal();
  const ticket = useTicket(instrument, pending, RULES);
  // No `type` means a market order, and that one test decides whether the price field is drawn and
  // which buttons appear.
  const { type, quote, digits } = ticket;

  // Checks come before sending: a price on the wrong side of the quote ends in a notice and
  // nothing is sent. A price that can't be read is checked as 0. The side comes from the chosen
  // type, so one button is enough here.
  const sendPending = async (chosen: PendingType) => {
    const message = wrongSideMessage(chosen, readDecimal(ticket.price) ?? 0, quote, digits);
    if (message) return notify({ ok: false, message });
    const result = await ticket.send(chosen.side);
    // Editing ends only on success, so after a failure the panel keeps the order open for another
    // try. A new order has no `pending` and reports nothing.
    if (result?.ok && pending) onDoneEditing(pending);
  };
  // The result may be missing as well as failed, hence the `?.`; in both cases the order stays in
  // the panel.
  const remove = async (order: PendingOrder) => {
    const result = await act(() => deletePendingOrder(order));
    if (result?.ok) onDoneEditing(order);
  };

  // While an order is modified its type is shown as fixed text, so only the price and the volume
  // can change. The delete button appears in that case alone.
  return (
    <SidePanel
      title={`${instrument.name} · ${pending ? `Modify #${pending.id}` : "New Order"}`}
      onClose={onClose}
    >
      <div className="grid min-h-0 gap-3 overflow-y-auto p-3">
        <Field label="Type">
          {pending ? <p className={TYPE_FIELD}>{typeLabel(type)}</p> : <TypeMenu ticket={ticket} />}
        </Field>
        {type && (
          <Field label="Price">
            <DeskStepper
              label="price"
              value={ticket.price}
              onChange={ticket.setPrice}
              step={priceStep(digits)}
              decimals={digits}
            />
          </Field>
        )}
        <Field label="Volume (lots)">
          <LotsStepper instrument={instrument} entry={ticket} />
        </Field>
        <div className="grid grid-cols-2 gap-2">
          {["Stop Loss", "Take Profit"].map((label) => (
            <Field key={label} label={label}>
              <UnsupportedStepper label={label} />
            </Field>
          ))}
        </div>
        <p className="grid grid-cols-2 gap-2 text-center font-semibold text-title tabular-nums">
          <span className="text-sell">{priceText(quote.Bid, digits)}</span>
          <span className="text-buy">{priceText(quote.Ask, digits)}</span>
        </p>
        {type ? (
          <ActionButton className="bg-brand text-white" onPress={() => sendPending(type)}>
            {pending ? "Modify" : "Place"} {typeLabel(type)}
          </ActionButton>
        ) : (
          <div className="flex gap-2">
            <ActionButton className={SIDE_FILL.sell} onPress={() => ticket.send("sell")}>
              Sell by Market
            </ActionButton>
            <ActionButton className={SIDE_FILL.buy} onPress={() => ticket.send("buy")}>
              Buy by Market
            </ActionButton>
          </div>
        )}
        {pending && (
          <ActionButton className="border border-sell text-sell" onPress={() => remove(pending)}>
            Delete order
          </ActionButton>
        )}
        <TicketFooter ticket={ticket} />
      </div>
    </SidePanel>
  );
}
