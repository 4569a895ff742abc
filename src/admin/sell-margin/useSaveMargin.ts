import { reloadOperations } from "@/core/api/cache";
import { useSubmit } from "@/core/api/submit";
import { type MarginChange, setSellMargin } from "./actions";

const FAILED = "Could not save. Try again.";

const reload = () => reloadOperations(["option_sell_margin_get"]);

/** Saves one margin and stays busy until the lists show it. Resolves with whether it was saved. */
export function useSaveMargin() {
  const [submit, isSaving] = useSubmit();
  const save = async (change: MarginChange): Promise<boolean> => {
    const send = async () => {
      const answer = await setSellMargin(change);
      await reload();
      return answer;
    };
    const { status } = await submit(send, { done: "Saved", refused: FAILED, network: FAILED });
    if (status === "unknown") void reload();
    return status === "done";
  };
  return [save, isSaving] as const;
}
