/*
 * Combines the loads behind a trading screen (order lists, market, funds, clients) into one
 * object. The date range is held as a function, which the order lists receive and each render
 * calls for its present days. Channel events and `positions_changed` reload the funds, while the
 * watchlist follows signals of its own. Choosing a range also reloads market and clients, which
 * the returned `reload` leaves alone.
 */
import { useState } from "react";
import { useOrderLists } from "@/chart";
import { useAccounts } from "@/core/accounts/directory";
import type { AnswerOf } from "@/core/api/contract";
import { useLoad } from "@/core/api/useLoad";
import { useReloadOnEvent } from "@/core/channel/useReloadOnEvent";
import { lastDays, type Period } from "@/core/format/periods";
import { num } from "@/core/read";
import { UserRole } from "@/core/roles";
import { useSession } from "@/core/session/session";
import { useSignal } from "@/core/signals";
import { WATCHLIST } from "@/core/symbols/instruments";
import { equityOf, type Funds, freeMarginOf } from "@/core/valuation/funds";
import { scopedPl } from "@/core/valuation/tally";
import { useLiveValuation } from "@/core/valuation/useLiveValuation";
import type { Listing } from "../model/instruments";
import { readSegmentMarket, readWatchedMarket } from "../model/market-list";

export interface TerminalRange extends Period {
  key: string;
}

interface TerminalFunds extends Funds {
  sharing: number;
}

const readFunds = (answer: AnswerOf<"profit_loss_net">): TerminalFunds => ({
  deposit: num(answer.deposit_current),
  margin: num(answer.margin),
  credit: num(answer.credit),
  booked: num(answer.booked),
  sharing: num(answer.sharing),
});

/** The account's figures with the floating result of its open positions. */
export function terminalAccount(funds: TerminalFunds, floating: number) {
  const { deposit: balance, ...booked } = funds;
  const equity = equityOf(funds, floating);
  // Without margin in use there is nothing to divide by, so the level is 0: an equity of 1,500 on
  // a margin of 500 gives 300.
  const level = funds.margin > 0 ? (equity / funds.margin) * 100 : 0;
  return { ...booked, balance, floating, equity, free: freeMarginOf(funds, floating), level };
}

/**
 * One constant array, so the fallback keeps its identity between renders and does not look like
 * new data.
 */
const NO_MARKET: readonly Listing[] = [];

function useMarketList() {
  const watched = useLoad("watchlist", WATCHLIST, { read: readWatchedMarket });
  // Still false while `data` is undefined, so the segments are requested only once a loaded
  // watchlist has no rows.
  const isEmpty = watched.data?.length === 0;
  const segments = useLoad("symbols", {}, { read: readSegmentMarket, when: isEmpty });
  useSignal("watchlist_changed", watched.reload);
  useSignal("user_settings_changed", watched.reload);
  return {
    market: isEmpty ? segments.data : watched.data,
    marketProblem: watched.problem || segments.problem,
    reloadMarket: () => Promise.all([watched.reload(), segments.reload()]),
  };
}

/**
 * What a full trading screen loads. Nothing here changes with a tick: prices are read from the quote hub, and the
 * floating results from `tally`.
 */
export function useTerminalData() {
  const isStaff = useSession(({ role }) => role !== UserRole.client);
  // `useState` calls the outer function once and stores the inner one.
  const [rangeNow, choose] = useState(() => (): TerminalRange => ({ key: "week", ...lastDays(7) }));
  const { reloadForPeriod, ...lists } = useOrderLists(rangeNow, true);
  const { market, ...marketLoad } = useMarketList();
  const funds = useLoad("profit_loss_net", {}, { read: readFunds });
  const clients = useAccounts({ when: isStaff, namesViewer: true });
  const tally = scopedPl("terminal");
  useLiveValuation(tally, lists.positions);
  useReloadOnEvent(funds.reload);
  useSignal("positions_changed", funds.reload);
  // `market` is an empty array before loading too; `loaded.market` tells the cases apart, as
  // `Boolean([])` is true.
  return {
    ...lists,
    ...marketLoad,
    market: market ?? NO_MARKET,
    loaded: { ...lists.loaded, market: Boolean(market) },
    range: rangeNow(),
    /** Takes a function, as "Today" is another day tomorrow. The dated lists follow the range by themselves. */
    setRange(next: () => TerminalRange) {
      // Passed bare, `next` would be run by React as an updater and its range stored in place of
      // the function.
      choose(() => next);
      void Promise.all([reloadForPeriod(), funds.reload(), marketLoad.reloadMarket(), clients.reload()]);
    },
    isStaff,
    tally,
    funds: funds.data,
    clients: clients.data,
    problem: lists.problem || funds.problem,
    reload: () => Promise.all([lists.reload(), funds.reload()]),
  };
}
