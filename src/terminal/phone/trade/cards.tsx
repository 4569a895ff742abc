/*
 * Draws positions and pending orders in two forms: a line for the lists of the Trade tab, and a
 * fuller card for the top of a row's action sheet. Each component takes the plain deal and adds
 * live figures through hooks, so prices and profits can change without new props. Positions are
 * shown from their opening rate to the current exit price, while the order card goes from the
 * current entry price to the order's own.
 */
import { formatMoney } from "@/core/format/numbers";
import { exitPrice } from "@/core/valuation/positions";
import type { PendingOrder, Position } from "@/portfolio";
import { dealText, isNearItsPrice, lotsText, pendingTypeText, priceMove, timeText } from "../../model/deals";
import { entryPrice } from "../../model/orders";
import { Profit } from "../../parts";
import { useLiveQuote, useProfit } from "../../state/live";
import { CardFigures, CardHead, DealLine, Facts, PriceMove, useDealFacts } from "../deal-parts";

export function PositionLine({ position }: { position: Position }) {
  const { symbol, side, rate, symbolId } = position;
  const { price, owner } = useDealFacts(position, rate);
  // The price at which this side could be closed now, which is why the side goes in along with the
  // quote.
  const current = exitPrice(side, useLiveQuote(symbolId));
  return (
    <DealLine
      symbol={`${symbol},`}
      side={side}
      words={dealText(position)}
      detail={`${price(rate)} → ${price(current)}${owner}`}
    >
      <Profit amount={useProfit(position)} className="text-md" />
    </DealLine>
  );
}

export function OrderLine({ order }: { order: PendingOrder }) {
  const { price, owner } = useDealFacts(order, order.price);
  // `LTP` is preferred for marking an order near its price. `||` also moves on to `Bid` when `LTP`
  // is 0, which `??` would not.
  const { LTP, Bid } = useLiveQuote(order.symbolId);
  return (
    <DealLine
      symbol={order.symbol}
      side={order.side}
      words={pendingTypeText(order)}
      detail={`${lotsText(order)} / 0 at ${price(order.price)}${owner}`}
      isMarked={isNearItsPrice(order, LTP || Bid)}
    >
      <span className="text-brand">placed</span>
    </DealLine>
  );
}

export function PositionTicketCard({ position }: { position: Position }) {
  const { id, symbol, side, rate, symbolId } = position;
  const { price, digits, owner } = useDealFacts(position, rate);
  // Used twice below, for the price pair and for the move, so both describe the same quote.
  const current = exitPrice(side, useLiveQuote(symbolId));
  return (
    <>
      <CardHead symbol={symbol} side={side} words={dealText(position)} ticket={id} />
      <p className="text-muted text-xs">{(position.description || position.segment) + owner}</p>
      <CardFigures result={<Profit amount={useProfit(position)} />}>
        {price(rate)} → {price(current)}
        <PriceMove {...priceMove(side, rate, current, digits)} />
      </CardFigures>
      <Facts
        facts={[
          ["S/L:", "-"],
          ["Swap:", "-"],
          ["T/P:", "-"],
          [timeText(position)],
          ["Margin:", formatMoney(position.blockedMargin)],
          [position.isIntraday ? "Intraday" : "Carry"],
        ]}
      />
    </>
  );
}

/**
 * The "0.00" beside the volume and the dashes for S/L and T/P are fixed text, not values of the
 * order.
 */
export function OrderTicketCard({ order }: { order: PendingOrder }) {
  // `owner` serves here only as a switch: if it is empty, the line with the client's name is left
  // out.
  const { price, owner } = useDealFacts(order, order.price);
  // An order has yet to open a position, so the entry price is the one to compare, not the exit
  // price that positions use.
  const current = entryPrice(order.side, useLiveQuote(order.symbolId));
  return (
    <>
      <CardHead symbol={order.symbol} side={order.side} words={pendingTypeText(order)} ticket={order.id} />
      <CardFigures result={<span className="text-brand text-sm">placed</span>}>
        <p>
          <span className="text-(--green)">{price(current)}</span> → {price(order.price)}
        </p>
      </CardFigures>
      <Facts
        facts={[["Volume:", `${lotsText(order)} / 0.00`], [timeText(order)], ["S/L:", "-"], ["T/P:", "-"]]}
      />
      {owner && <p className="mt-1 text-muted text-xs">{order.client.username}</p>}
    </>
  );
}
