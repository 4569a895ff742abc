import { createContext, useContext, useEffect, useState } from "react";
import { type OrderActionResult, rememberChartSymbol, useOutcome } from "@/chart";
import { useBrandConfig } from "@/core/brand/brand";
import { useSession } from "@/core/session/session";
import { isNextOf } from "@/core/symbols/names";
import { setChartSymbol } from "@/core/symbols/symbols";
import type { Listing } from "../model/instruments";
import { useTerminalData } from "./useTerminalData";

interface LayoutRules {
  noticeMs: number;
  /** How the layout responds when a read-only login tries to trade. */
  onReadOnly: (layout: { isStaff: boolean; notify: (result: OrderActionResult) => void }) => void;
}

/** What both layouts share: the loaded data, the charted symbol, the notice and the read-only check. */
export function useTerminalState({ noticeMs, onReadOnly }: LayoutRules) {
  const data = useTerminalData();
  const { isStaff, market, reload, reloadMarket } = data;
  const readOnly = useSession(({ viewOnly }) => viewOnly) || isStaff;
  const [notice, showNotice] = useOutcome(noticeMs);
  const [selected, setSelected] = useState<Listing>();
  const next = selected ? selected.expiry && market.find((one) => isNextOf(selected, one)) : market[0];
  if (next) setSelected(next);
  useEffect(() => {
    if (!selected) return;
    setChartSymbol(selected);
    rememberChartSymbol(selected);
  }, [selected]);

  const notify = (result: OrderActionResult) => {
    showNotice(result);
    if (result.ok) void reload();
  };
  const mayTrade = () => {
    if (readOnly) onReadOnly({ isStaff, notify });
    return !readOnly;
  };

  return {
    ...data,
    readOnly,
    notice,
    notify,
    /** For the results of order actions, which reload the lists themselves. */
    showNotice,
    mayTrade,
    /** Runs an order action and shows its result. Undefined when the login may not trade. */
    async act(action: () => Promise<OrderActionResult>): Promise<OrderActionResult | undefined> {
      if (!mayTrade()) return undefined;
      const result = await action();
      showNotice(result);
      return result;
    },
    selected,
    select: (instrument: Listing) => setSelected(instrument),
    async refresh() {
      await Promise.all([reload(), reloadMarket()]);
    },
    /** The text of a list without rows: one that has not loaded is not called empty. */
    emptyText(list: keyof typeof data.loaded, whenEmpty: string, whileLoading = "Loading…"): string {
      if (data.loaded[list]) return whenEmpty;
      return (list === "market" ? data.marketProblem : data.problem) ? "Could not be loaded" : whileLoading;
    },
  };
}

export const TerminalContext = createContext<ReturnType<typeof useTerminalState> | undefined>(undefined);

export function useTerminal() {
  const terminal = useContext(TerminalContext);
  if (!terminal) throw new Error("useTerminal needs a trading layout above it");
  return terminal;
}

export const useCompanyName = (): string => useBrandConfig().APP_NAME || "Velmora";
