/*
 * Keeps the chosen segment key, finds its segment among the enabled ones, and merges that
 * segment's symbol records with the rules into rows.
 */
import { useMemo, useState } from "react";
import type { Segment, SegmentKey } from "@/core/segments";
import { useSymbols } from "@/core/symbols/symbols";
import { mergeSymbolParams, type UserSymbolRule } from "./rows";

/** The selected segment and its rows. The selection falls back to the first enabled segment. */
export function useSegmentRows(enabled: readonly Segment[] = [], rules?: readonly UserSymbolRule[]) {
  const [chosen, choose] = useState<SegmentKey>();
  // The choice itself stays in state, so a chosen segment that is disabled and later enabled again
  // is selected again.
  const segment = enabled.find(({ flag }) => flag === chosen) ?? enabled[0];
  const symbols = useSymbols(segment?.storeList ?? "");
  const rows = useMemo(() => {
    const records = symbols.map(({ record }) => record);
    return segment ? mergeSymbolParams(segment, records, rules ?? []) : [];
  }, [segment, symbols, rules]);
  return { segment, chosen, choose, rows };
}
