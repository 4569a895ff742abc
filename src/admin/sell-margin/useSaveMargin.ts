import { reloadOperations } from "@/core/api/cache";
import { useSubmit } from "@/core/api/submit";
import { type MarginOwner, setSellMargin } from "./actions";

const FAILED = "Could not save. Try again.";

interface MarginChange {
  what: string;
  margin: string;
  /** Called when the lists have been loaded again. */
  onLoaded?: () => void;
}

/** Saves the margin of one underlying or strike. It stays busy until the lists show it. */
export function useSaveMargin(owner: MarginOwner) {
  const { type, underlying, symbolId } = owner;
  const [submit, isSaving] = useSubmit(`sell-margin:${type}:${underlying}:${symbolId}`);
  const save = ({ what, margin, onLoaded }: MarginChange) =>
    submit(() => setSellMargin(owner, margin), {
      what,
      where: "the sell margins",
      done: "Saved",
      refused: FAILED,
      network: FAILED,
      async reload() {
        await reloadOperations(["option_sell_margin_get"]);
        onLoaded?.();
      },
    });
  return [save, isSaving] as const;
}
