/*
 * Draws the phone history: rows and cards for closed positions, and expandable rows for past
 * orders and single trades. Each component takes one record, asks useDealFacts for its price
 * formatter, digits and owner text, and hands the pieces to the shared deal parts. The
 * closed-position views start from the closing deal and turn its side back to that of the
 * position. Nothing here holds state of its own: whether a row is expanded comes in as a prop.
 */
import type { ReactNode } from "react";
import { formatMoney } from "@/core/format/numbers";
import { signClass } from "@/core/ui/tones";
import { oppositeSide } from "@/core/valuation/positions";
import { type Deal, isOpening, type PendingOrder, type Trade, type TradeColumns } from "@/portfolio";
import { lotsText, ORDER_STATUS_WORDS, pendingTypeText, priceMove, timeText } from "../../model/deals";
import { Profit } from "../../parts";
import { CardFigures, CardHead, DealLine, type Fact, Facts, PriceMove, useDealFacts } from "../deal-parts";

/** What a deal shows outside its facts, or not at all. */
type OutsideFacts =
  "symbol" | "qty" | "open" | "rate" | "balance" | "volume" | "pl" | "other" | "date" | "time";

const Time = ({ deal }: { deal: Deal }) => (
  <span className="font-normal text-2xs text-muted">{timeText(deal)}</span>
);

const Details = ({ children }: { children: ReactNode }) => (
  <span className="grid gap-1 px-3.5 pb-2.5 text-xs">{children}</span>
);

/** A closing deal is on the other side than the position that it closed. */
function closedTitle(trade: Trade) {
  // A deal with side sell that closed a position is titled as a buy, with the lots of the deal
  // itself.
  const side = oppositeSide(trade.side);
  return { symbol: trade.symbol, side, words: `${side} ${lotsText(trade)}` };
}

/**
 * The side is turned back here as well, so a sell at 1.12 that closed an entry at 1.10 goes to
 * priceMove as a buy from 1.10 to 1.12. Callers must pass the trade as it is, or the side is
 * flipped twice.
 */
const closedMove = ({ side, openRate, rate }: Trade, digits: number) =>
  priceMove(oppositeSide(side), openRate, rate, digits);

export function ClosedPositionLine({ trade }: { trade: Trade }) {
  const { price, owner } = useDealFacts(trade, trade.rate);
  // Without an open rate, or with a rate of 0, the arrow is dropped and the row shows just the
  // closing price.
  const opened = trade.openRate ? `${price(trade.openRate)} → ` : "";
  return (
    <DealLine {...closedTitle(trade)} detail={opened + price(trade.rate) + owner}>
      <Profit amount={trade.pnl} />
      <Time deal={trade} />
    </DealLine>
  );
}

export function ClosedPositionCard({ trade }: { trade: Trade }) {
  const { price, digits } = useDealFacts(trade, trade.rate);
  const move = closedMove(trade, digits);
  // Object.values keeps the order in which the keys are written, so moving a key here moves its
  // place on the card. The commission changes sign for display: 3.5 is formatted as -3.5.
  const facts: TradeColumns<Fact, OutsideFacts | "type"> = {
    stopLoss: ["S/L:", "-"],
    swap: ["Swap:", "-"],
    takeProfit: ["T/P:", "-"],
    comm: ["Charges:", formatMoney(-trade.commission)],
  };
  // The ticket is the id of the position, or the id of the deal when it names no position.
  return (
    <>
      <CardHead {...closedTitle(trade)} ticket={trade.positionId || trade.id} />
      <CardFigures result={<Profit amount={trade.pnl} />}>
        {price(trade.openRate)} → {price(trade.rate)}
        <span className={signClass(move.gain)}>{move.text}</span>
        <Time deal={trade} />
      </CardFigures>
      <Facts facts={Object.values(facts)} />
    </>
  );
}

export function PastOrderLine({ order, isExpanded }: { order: PendingOrder; isExpanded: boolean }) {
  const { price, owner } = useDealFacts(order, order.price);
  // The detail reads as ordered / filled volume. A done order repeats its lots on both sides of
  // the slash, and one in another state shows 0.00 as filled.
  const { state, message } = order;
  const lots = lotsText(order);
  return (
    <>
      <DealLine
        symbol={order.symbol}
        side={order.side}
        words={pendingTypeText(order)}
        detail={`${lots} / ${state === "done" ? lots : "0.00"} at ${price(order.price)}${owner}`}
        isMarked={state === "done"}
      >
        <span className={state === "cancel" ? "text-muted" : "text-brand"}>{ORDER_STATUS_WORDS[state]}</span>
        <Time deal={order} />
      </DealLine>
      {isExpanded && (
        <Details>
          <Facts
            facts={[
              ["Ticket", `#${order.id}`],
              ["S/L", "-"],
              ["T/P", "-"],
            ]}
          />
          {message && <span className="text-muted">[{message}]</span>}
        </Details>
      )}
    </>
  );
}

export function TradeLine({ trade, isExpanded }: { trade: Trade; isExpanded: boolean }) {
  const { price, digits, owner } = useDealFacts(trade, trade.rate);
  // A trade that does not open a position is an "out" deal. It alone shows a profit and, when
  // expanded, the price move, as both need an entry to compare with.
  const isOut = !isOpening(trade);
  // Unlike the closed-position views, this row keeps the trade's own side in its title, and only
  // the move is worked out for the position's side.
  const facts: TradeColumns<Fact, OutsideFacts> = {
    ticket: ["Ticket", `#${trade.id}`],
    position: ["Position", trade.positionId ? `#${trade.positionId}` : "-"],
    swap: ["Swap", "-"],
    comm: ["Charges", formatMoney(-trade.commission)],
    type: ["Type", trade.type],
  };
  return (
    <>
      <DealLine
        symbol={`${trade.symbol},`}
        side={trade.side}
        words={`${trade.side}, ${isOut ? "out" : "in"}`}
        detail={`${lotsText(trade)} at ${price(trade.rate)}${owner}`}
      >
        <Time deal={trade} />
        {isOut && <Profit amount={trade.pnl} />}
      </DealLine>
      {isExpanded && (
        <Details>
          {isOut && <PriceMove {...closedMove(trade, digits)} />}
          <Facts facts={Object.values(facts)} />
        </Details>
      )}
    </>
  );
}
