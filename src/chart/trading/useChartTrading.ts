import { useMemo, useState } from "react";
import { lastQuote } from "@/core/channel/quotes";
import { text } from "@/core/read";
import type { Instrument } from "@/core/symbols/instruments";
import type { Side } from "@/core/valuation/positions";
import { type OrderKind, useContractLimits } from "@/trading";
import type { TradeLine } from "../engine/trade-lines";
import {
  ORDERS_UNKNOWN,
  type OrderActionResult,
  placeOrder,
  READ_ONLY_RESULT,
  useIsOrdering,
} from "./actions";
import { bookOf, type ChartTradeData, ofSymbol, type Role, roleOfPrice, type SymbolBook } from "./book";
import { type ChartConfirm, confirmClose, confirmExit, confirmMove } from "./confirmations";
import { storeLastLots } from "./last-lots";

function useSymbolBook(symbol: Instrument, data: ChartTradeData, readOnly: boolean): SymbolBook {
  const symbolId = text(symbol.symbolId);
  const positions = useMemo(() => ofSymbol(data.positions, symbolId), [data.positions, symbolId]);
  const orders = useMemo(() => ofSymbol(data.openOrders, symbolId), [data.openOrders, symbolId]);
  const dealLotSize = [...positions, ...orders].find((deal) => deal.lotSize)?.lotSize;
  // The account's own lot size comes first, as in the order panel: the backend counts lots by it.
  const terms = useContractLimits({ ...symbol, lotSize: dealLotSize ?? symbol.lotSize }, !readOnly);
  const lotSize = terms.isLotSizeFinal ? terms.lotSize : undefined;
  return useMemo(() => bookOf(positions, orders, lotSize), [positions, orders, lotSize]);
}

/** Changes when a position or order appears, goes or changes its size. */
const fingerprintOf = ({ positions, orders }: SymbolBook): string =>
  [...positions, ...orders].map(({ id, side, qty }) => `${id} ${side} ${qty}`).join();

interface TradingOptions {
  symbol: Instrument;
  data: ChartTradeData;
  digits: number;
  readOnly: boolean;
  notify: (outcome: OrderActionResult) => void;
  /** As typed. */
  lots: string;
}

/** Trading from the chart: the open confirmation, and the actions behind lines, menu and one-click panel. */
export function useChartTrading({ symbol, data, digits, readOnly, notify, lots }: TradingOptions) {
  const book = useSymbolBook(symbol, data, readOnly);
  const isOrdering = useIsOrdering(symbol);
  const [asked, setAsked] = useState<{ confirm: ChartConfirm; fingerprint: string }>();
  const before = data.exposureIn(text(symbol.symbolId));
  const context = { symbol, book, digits, before };
  const fingerprint = fingerprintOf(book);

  // A fill while the dialog is open cancels it: a stop loss for a closed position would open a new one.
  if (asked && asked.fingerprint !== fingerprint) setAsked(undefined);

  const mayTrade = () => {
    if (readOnly) notify(READ_ONLY_RESULT);
    return !readOnly;
  };
  const ask = (confirm: ChartConfirm | undefined) => {
    if (confirm && mayTrade()) setAsked({ confirm, fingerprint });
  };
  const setExit = (role: Role, price: number) => {
    // One that exists would not be moved, but get a second one beside it.
    if (!readOnly && !data.loaded.orders) notify(ORDERS_UNKNOWN);
    else ask(confirmExit(context, role, price));
  };

  return {
    book,
    lots,
    /** Whether a new order in the symbol is being sent. */
    isOrdering,
    confirm: asked?.confirm,
    answer(isConfirmed: boolean) {
      setAsked(undefined);
      if (isConfirmed) void asked?.confirm.run().then(notify);
    },
    /** Sends at once, without a confirmation. */
    order(side: Side, kind: OrderKind, price?: number) {
      if (!mayTrade()) return;
      if (kind === "market") storeLastLots(lots);
      const order = { symbol, lotSize: book.lotSize, side, kind, size: { lots }, price, before };
      void placeOrder(order).then(notify);
    },
    setExit,
    closeLine: (line: TradeLine) => ask(confirmClose(context, line)),
    dropLine(line: TradeLine, price: number) {
      if (line.kind === "order") return ask(confirmMove(context, line, price));
      const role = roleOfPrice(book, price, lastQuote(text(symbol.symbolId)) ?? {});
      if (role) setExit(role, price);
    },
  };
}

export type ChartTrading = ReturnType<typeof useChartTrading>;
