import { requireStill } from "../api/own-changes";
import { text } from "../read";

interface Card {
  symbol_id: unknown;
  symbol: string;
}

/** Symbols on numbered cards; an empty one is undefined. */
type Cards<Kind> = readonly (Kind | undefined)[];

export const isSameSymbol = (one: Card | undefined, other: Card | undefined): boolean =>
  text(one?.symbol_id) === text(other?.symbol_id);

/** The user's changes in words: "INDIA50 removed, BTCUSD on card 3". */
export const describeCards = (seen: Cards<Card>, entered: Cards<Card>): string =>
  entered
    .flatMap((card, place) => {
      const before = seen[place];
      if (isSameSymbol(card, before)) return [];
      if (!card) return `${before?.symbol} removed`;
      return `${card.symbol} on card ${place + 1}${before ? ` in place of ${before.symbol}` : ""}`;
    })
    .join(", ");

/**
 * Today's cards with the user's own changes. It refuses when a card that he changed no longer holds what he saw on it, or
 * when somebody else has put his symbol on another card.
 */
export function withOwnCards<Kind extends Card>(
  now: Cards<Kind>,
  seen: Cards<Kind>,
  entered: Cards<Kind>,
): Cards<Kind> {
  const isOwn = (place: number) => !isSameSymbol(entered[place], seen[place]);
  const merged = entered.map((card, place) => (isOwn(place) ? card : now[place]));
  for (const [place, card] of merged.entries()) {
    if (!isOwn(place)) continue;
    const today = now[place];
    const holds = today ? `now holds ${today.symbol}` : "is empty now";
    const isAsSeen = isSameSymbol(today, seen[place]) || isSameSymbol(today, card);
    requireStill(isAsSeen, `Nothing was saved: card ${place + 1} ${holds}.`);
    const twin = merged.findIndex(
      (other, at) => card && isSameSymbol(other, card) && !isSameSymbol(entered[at], card),
    );
    requireStill(twin < 0, `Nothing was saved: ${card?.symbol} is on card ${twin + 1} now.`);
  }
  return merged;
}
