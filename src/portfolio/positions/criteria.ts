import { useSyncExternalStore } from "react";
import { counted } from "@/core/format/text";
import type { Tally } from "@/core/valuation/tally";
import type { Position } from "./positions";

/** Which positions a batch square-off closes. */
export type Criterion = "all" | "profit" | "loss";

/** Evaluated at this moment. A position at exactly 0, or without a price yet, is neither in profit nor in loss. */
export function matchingPositions(
  positions: readonly Position[],
  tally: Tally,
  criterion: Criterion,
): readonly Position[] {
  if (criterion === "all") return positions;
  const sign = criterion === "profit" ? 1 : -1;
  return positions.filter(({ id }) => Math.sign(tally.entry(id)?.pf ?? 0) === sign);
}

/** "3 positions in profit". */
export const targetsText = ({ length }: readonly Position[], criterion: Criterion): string =>
  `${counted(length, "position")}${criterion === "all" ? "" : ` in ${criterion}`}`;

/** The live number of positions per criterion; re-renders only when one changes. */
export function useCriterionCounts(positions: readonly Position[], tally: Tally): Record<Criterion, number> {
  const count = (criterion: Criterion) => () => matchingPositions(positions, tally, criterion).length;
  return {
    all: positions.length,
    profit: useSyncExternalStore(tally.subscribeToSums, count("profit")),
    loss: useSyncExternalStore(tally.subscribeToSums, count("loss")),
  };
}
