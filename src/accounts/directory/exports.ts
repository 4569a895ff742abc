import { toast } from "@/core/toast";
import type { AccountRow } from "./account-row";

/** Documents use these two words for close-only mode too. */
export const activeText = (isOn: boolean): string => (isOn ? "Active" : "Suspended");

/** False, with a toast, when there is nothing to export. */
export function requireRows(rows: readonly AccountRow[]): boolean {
  if (rows.length === 0) toast.error("No account records available to export");
  return rows.length > 0;
}
