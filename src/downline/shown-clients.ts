import type { AccountRef } from "@/core/accounts/chain";
import { Refusal } from "@/core/api/request";
import type { Load } from "@/core/api/useLoad";
import type { Deal, Position } from "@/portfolio";

/** Whether a client is in a list, for the notices about clients who have moved to another broker. */
export const showsClientIn =
  (deals: readonly Deal[]) =>
  (id: string): boolean =>
    deals.some(({ client }) => client.id === id);

/** A client's own positions need not name him. */
export const heldBy =
  (client: AccountRef) =>
  (position: Position): Position =>
    position.client.id && position.client.username ? position : { ...position, client };

/** The load of an account's records, without those that the backend does not show to the viewer any more. */
export const permitted = <L extends Load<unknown>>(load: L): L =>
  load.failure instanceof Refusal ? { ...load, data: undefined } : load;
