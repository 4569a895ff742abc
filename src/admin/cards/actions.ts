import type { CardFields } from "@/core/api/records";
import { request, requireRole } from "@/core/api/request";
import { STAFF } from "@/core/roles";
import { readCardSettings, type SlotChanges, withSlotChanges } from "./slots";

/**
 * The request carries all cards, so those that are not in `changes` are read again first. `ownerId` is the Admin whose
 * cards the top owner edits.
 */
export async function saveCards(changes: SlotChanges, ownerId: string | undefined) {
  requireRole(STAFF);
  const now = readCardSettings(await request("index_symbols_get", { owner_id: ownerId }));
  const symbols = withSlotChanges(now.slots, changes).flatMap((slot, index): CardFields[] =>
    slot ? [{ slot: index + 1, symbol_id: slot.symbolId }] : [],
  );
  return request("index_symbols_set", { symbols, owner_id: ownerId });
}
