import type { CardFields } from "@/core/api/records";
import { request, requireRole } from "@/core/api/request";
import { STAFF } from "@/core/roles";
import { withOwnCards } from "@/core/symbols/own-cards";
import { readCardSettings, type Slots } from "./slots";

/**
 * The request carries all cards, so those that were not changed since they were `seen` are read again first. `ownerId` is
 * the Admin whose cards the top owner edits.
 */
export async function saveCards(seen: Slots, entered: Slots, ownerId: string | undefined) {
  requireRole(STAFF);
  const now = readCardSettings(await request("index_symbols_get", { owner_id: ownerId }));
  const symbols = withOwnCards(now.slots, seen, entered).flatMap((slot, index): CardFields[] =>
    slot ? [{ slot: index + 1, symbol_id: slot.symbol_id }] : [],
  );
  return request("index_symbols_set", { symbols, owner_id: ownerId });
}
