import { useState } from "react";
import { formatLots, lastLots, type OrderActionResult, placeOrder, priceText, storeLastLots } from "@/chart";
import type { QuoteTick } from "@/core/channel/quotes";
import { readDecimal } from "@/core/format/decimal";
import { text } from "@/core/read";
import type { Side } from "@/core/valuation/positions";
import type { PendingOrder } from "@/portfolio";
import { type OrderKind, orderAsNow, useContractLimits, useOpeningQuestion } from "@/trading";
import type { PendingType } from "../model/deals";
import { type Listing, quoteDigits } from "../model/instruments";
import { type LadderRow, ladderRows, type StagedOrder, stageOrder } from "../model/ladder";
import { typeLabel } from "../model/orders";
import { useLiveQuote } from "./live";
import { useTerminal } from "./terminal";

/** The quote, the lots and the sending that tickets and ladders have in common. */
function useOrderEntry(instrument: Listing, modified?: PendingOrder) {
  const { act, readOnly, positions, openOrders, exposureIn, loaded, loads } = useTerminal();
  const quote = useLiveQuote(instrument.id);
  const terms = useContractLimits(instrument, !readOnly);
  const held = positions.filter(({ symbolId }) => String(symbolId) === instrument.id);
  const position = loaded.positions ? (held[0] ?? null) : undefined;
  const questionBefore = useOpeningQuestion(instrument.id, position, loads.positions.reload);
  const pending = modified && orderAsNow(modified, openOrders);
  // Counted by the account's own lot size, like all that is sent. It may load late and differ from the order's record.
  const pendingLots = pending && formatLots(pending.qty / terms.lotSize);
  const [newLots, setNewLots] = useState(lastLots);
  // What was typed for an order goes when it is left.
  const [changed, setChanged] = useState<{ id?: PendingOrder["id"]; lots?: string }>({});
  if (changed.id !== modified?.id) {
    setChanged({ id: modified?.id });
    setNewLots(lastLots());
  }
  const lots = pending ? (changed.lots ?? text(pendingLots)) : newLots;
  return {
    quote,
    /** The modified order as it is now. */
    pending,
    digits: quoteDigits(instrument, quote, pending?.price),
    lots,
    setLots: (next: string) => (pending ? setChanged({ id: pending.id, lots: next }) : setNewLots(next)),
    lotSize: terms.lotSize,
    positions: held,
    async place(side: Side | undefined, kind: OrderKind, price?: number) {
      const lotSize = terms.isLotSizeFinal ? terms.lotSize : undefined;
      // The shown lots may be rounded: an order whose lots were not touched keeps its exact size.
      const size = pending && lots === pendingLots ? { units: pending.qty } : { lots };
      const before = exposureIn(instrument.id);
      const order = { symbol: instrument, lotSize, side, kind, size, price, pending, before };
      const result = await act(() => placeOrder({ ...order, questionBefore }));
      // One more press must not send again what may have gone through.
      if (result?.isUnknown && !pending) setNewLots((now) => (now === lots ? "" : now));
      return result;
    },
  };
}

interface TicketRules {
  /** The price that fills the field when a pending type is chosen. */
  startPrice: (side: Side, quote: QuoteTick) => number | undefined;
  /** A change of symbol keeps the order type. */
  keepsType: boolean;
}

/** A new order, or with `pending` the modification of one. */
export function useTicket(instrument: Listing, pending: PendingOrder | undefined, rules: TicketRules) {
  const { place, pending: now, ...entry } = useOrderEntry(instrument, pending);
  const [type, setType] = useState<PendingType>();
  // Undefined waits for a live price. A field that the user has emptied stays empty, so that it can be retyped.
  const [price, setPrice] = useState<string>();
  const subject = `${instrument.id} ${pending?.id}`;
  const [shown, setShown] = useState<string>();
  if (shown !== subject) {
    setShown(subject);
    setType(pending?.placed ?? (rules.keepsType ? type : undefined));
    setPrice(undefined);
  } else if (!pending && type?.side && price === undefined) {
    const start = rules.startPrice(type.side, entry.quote);
    if (start) setPrice(priceText(start, entry.digits));
  }
  const shownPrice = price ?? text(now?.price);

  return {
    ...entry,
    type,
    price: shownPrice,
    setPrice,
    /** Without `keptPrice` the field is filled anew. */
    chooseType(next: PendingType | undefined, keptPrice?: string) {
      setType(next);
      setPrice(keptPrice || undefined);
    },
    async send(side: Side | undefined) {
      const result = await place(side, type?.kind ?? "market", readDecimal(shownPrice, entry.digits));
      if (result?.ok && !pending) storeLastLots(entry.lots);
      return result;
    },
  };
}

export type Ticket = ReturnType<typeof useTicket>;

/** The depth of market, with the order that a click on a row has staged. */
export function useLadder(instrument: Listing) {
  const entry = useOrderEntry(instrument);
  const [staging, setStaging] = useState<{ id: string; order: StagedOrder }>();
  if (staging && staging.id !== instrument.id) setStaging(undefined);
  const order = staging?.order;
  const lots = readDecimal(entry.lots);
  return {
    ...entry,
    rows: ladderRows(entry.quote, entry.digits),
    stage: (side: Side, row: LadderRow) =>
      setStaging({ id: instrument.id, order: stageOrder(side, row, entry.quote) }),
    unstage: () => setStaging(undefined),
    /** Takes away the staged order once this action has or may have gone through, unless another was staged meanwhile. */
    async unstageAfter(action: Promise<OrderActionResult | undefined>) {
      const result = await action;
      if (result?.ok || result?.isUnknown) setStaging((now) => (now === staging ? undefined : now));
    },
    staged: order && {
      side: order.side,
      label: `${typeLabel(order)} ${lots === undefined ? "–" : formatLots(lots)} at ${priceText(order.price, entry.digits)}`,
      place: () => entry.place(order.side, order.kind, order.price),
    },
  };
}

export type Ladder = ReturnType<typeof useLadder>;
