import { useLayoutEffect } from "react";
import { lastKnownQuote, lastQuote, type QuoteTick, type SymbolId, watchQuote } from "../channel/quotes";
import { roundTo } from "../format/numbers";
import { computeLivePnl, type ValuedPosition } from "./positions";
import type { EntryId, PnlEntry, Tally } from "./tally";

/** Positions whose results add up to one entry of a tally. */
export interface PositionGroup {
  id: EntryId;
  positions: readonly ValuedPosition[];
}

/** A position with what it last contributed to its group's sum. A flat copy: the tick loop reads it far faster than a row. */
interface Member extends ValuedPosition {
  sum: PnlEntry;
  pf: number;
  share: number;
}

function membersBySymbol(groups: readonly PositionGroup[]): Map<SymbolId, Member[]> {
  const bySymbol = new Map<SymbolId, Member[]>();
  for (const { id, positions } of groups) {
    const sum = { id, pf: 0, sharing_pf: 0 };
    for (const { symbolId, side, rate, qty, factor, sharing, loadedPrice } of positions) {
      const members = bySymbol.get(symbolId) ?? [];
      members.push({ id, symbolId, side, rate, qty, factor, sharing, loadedPrice, sum, pf: 0, share: 0 });
      bySymbol.set(symbolId, members);
    }
  }
  return bySymbol;
}

/** Results are rounded per position before they are summed, so the rows on screen add up to every total. */
function revalue(member: Member, tick: QuoteTick | undefined, decimals: number): PnlEntry | undefined {
  const result = tick && computeLivePnl(member, tick);
  if (result === undefined) return undefined;
  const pf = roundTo(result, decimals);
  const share = roundTo((pf * member.sharing) / 100);
  const { sum } = member;
  sum.pf = roundTo(sum.pf - member.pf + pf);
  sum.sharing_pf = roundTo(sum.sharing_pf - member.share + share);
  member.pf = pf;
  member.share = share;
  return { id: sum.id, pf: sum.pf, sharing_pf: sum.sharing_pf };
}

/** The value until the next tick. The price of the response is newer than the quote of a symbol that nobody watched. */
const firstValue = (member: Member, decimals: number): PnlEntry | undefined =>
  revalue(member, lastQuote(member.symbolId), decimals) ??
  revalue(member, { LTP: member.loadedPrice }, decimals) ??
  revalue(member, lastKnownQuote(member.symbolId), decimals);

/** A response names the closing price of each position: the bid of a buy, the ask of a sell. */
const loadedQuote = (members: readonly Member[]): QuoteTick =>
  Object.fromEntries(members.map(({ side, loadedPrice }) => [side === "buy" ? "Bid" : "Ask", loadedPrice]));

type Value = (tick: QuoteTick) => void;

/** The running valuations of each symbol. */
const valuations = new Map<string, Set<Value>>();

/**
 * Values a symbol's positions with every quote. Until the first one all valuations take the price that was loaded last,
 * so a list agrees with the footer although their responses came at different moments.
 */
function valueSymbol(symbolId: SymbolId, loaded: QuoteTick, value: Value): () => void {
  const key = String(symbolId);
  const all = valuations.get(key) ?? new Set();
  valuations.set(key, all.add(value));
  if (!lastQuote(symbolId)) for (const each of all) each(loaded);
  const unsubscribe = watchQuote(symbolId, value);
  return () => {
    unsubscribe();
    all.delete(value);
    if (!all.size) valuations.delete(key);
  };
}

function valueGroups(tally: Tally, groups: readonly PositionGroup[], decimals: number): () => void {
  const bySymbol = [...membersBySymbol(groups)];
  // Earlier entries are dropped: the position behind an id may have another side, quantity or rate by now.
  tally.reset(
    bySymbol.flatMap(([, members]) => members.flatMap((member) => firstValue(member, decimals) ?? [])),
  );
  const unsubscribes = bySymbol.map(([symbolId, members]) =>
    valueSymbol(symbolId, loadedQuote(members), (tick) => {
      for (const member of members) {
        const entry = revalue(member, tick, decimals);
        if (entry) tally.set(entry);
      }
    }),
  );
  return () => {
    for (const unsubscribe of unsubscribes) unsubscribe();
  };
}

/** One entry per position, in cents. Returns the function that stops the valuation. */
export const valuePositions = (tally: Tally, positions: readonly ValuedPosition[]): (() => void) =>
  valueGroups(
    tally,
    positions.map((position) => ({ id: position.id, positions: [position] })),
    2,
  );

/** One entry per account: the sum of its positions' results, each rounded to a whole number. */
export const valueAccounts = (tally: Tally, accounts: readonly PositionGroup[]): (() => void) =>
  valueGroups(tally, accounts, 0);

/**
 * Values all given positions into the tally, whether or not their rows are rendered, so a search, a scroll or another
 * layout never changes a total. Pass a stable list: a new one restarts the valuation.
 */
export function useLiveValuation(tally: Tally, positions: readonly ValuedPosition[]): void {
  useLayoutEffect(() => valuePositions(tally, positions), [tally, positions]);
}

/** `useLiveValuation` for lists with one row per account. */
export function useAccountValuation(tally: Tally, accounts: readonly PositionGroup[]): void {
  useLayoutEffect(() => valueAccounts(tally, accounts), [tally, accounts]);
}
