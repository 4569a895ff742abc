import { useAction } from "@/core/api/useAction";
import type { SettlementLoad, Statement } from "./useSettlement";

type Export = (statement: Statement) => Promise<unknown>;

/** One export at a time per screen, and only of figures that have loaded. `buttonFor` gives an `ExportButton` its props. */
export function useExport({ statement, isLoading }: SettlementLoad) {
  const [run, isExporting] = useAction(async (save: Export) => statement && save(statement));
  const disabled = !statement || isLoading || isExporting;
  return { isExporting, buttonFor: (save: Export) => ({ disabled, onExport: () => run(save) }) };
}
