/*
 * Runs one table of card layouts through describeCards and withOwnCards, so that the words for a
 * change and its merge with today's cards are checked on the same input.
 */
import { expect, test } from "vitest";
import { describeCards, withOwnCards } from "./own-cards";

/** One letter for each card; "-" is an empty one. */
const cards = (symbols: string) =>
  [...symbols].map((symbol) => (symbol === "-" ? undefined : { symbol, symbol_id: symbol }));

// In the second row the user changed only card 1, so it stays empty while cards 2 and 4 take
// today's C and D: "-C-D".
test.each([
  ["AB--", "-B--", "AB--", "A removed", "-B--"],
  ["AB--", "-B--", "AC-D", "A removed", "-C-D"],
  ["AB--", "-B--", "BA--", "A removed", "Nothing was saved: card 1 now holds B."],
  ["AB--", "CB--", "-B--", "C on card 1 in place of A", "Nothing was saved: card 1 is empty now."],
  ["AB--", "ABC-", "AB-C", "C on card 3", "Nothing was saved: C is on card 4 now."],
  ["AB--", "ABC-", "ABC-", "C on card 3", "ABC-"],
  ["AB--", "ABA-", "AB--", "A on card 3", "ABA-"],
  ["AB--", "BA--", "AB--", "B on card 1 in place of A, A on card 2 in place of B", "BA--"],
])("who saw %s and made it %s, while it became %s", (seen, entered, now, changes, outcome) => {
  expect(describeCards(cards(seen), cards(entered))).toBe(changes);
  const merge = () => withOwnCards(cards(now), cards(seen), cards(entered));
  // A layout has four letters; a longer outcome is the message of a refusal.
  if (outcome.length > 4) expect(merge).toThrow(outcome);
  else expect(merge()).toEqual(cards(outcome));
});
