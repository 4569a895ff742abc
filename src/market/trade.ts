import { useCallback } from "react";
import { useNavigate } from "react-router";
import { openOrderPanel } from "@/core/entry-points";
import { UserRole } from "@/core/roles";
import { getSession, type Session } from "@/core/session/session";
import type { Instrument } from "@/core/symbols/instruments";
import { setChartSymbol } from "@/core/symbols/symbols";
import type { Side } from "@/core/valuation/positions";

/** Clients trade by tapping a price or a menu; staff trade by keyboard, and their tap opens the chart. */
export const tradesByTap = ({ role, viewOnly }: Session): boolean => role === UserRole.client && !viewOnly;

export function trade(symbol: Instrument, side: Side): void {
  if (!getSession().viewOnly) openOrderPanel(symbol, side);
}

export function useOpenChart(): (symbol: Instrument) => void {
  const navigate = useNavigate();
  return useCallback(
    (symbol) => {
      setChartSymbol(symbol);
      navigate("/Chart");
    },
    [navigate],
  );
}
