import type { ApiAnswer } from "@/core/api/contract";
import { requireStill, withOwnChanges } from "@/core/api/own-changes";
import { Refusal, request, requireRole } from "@/core/api/request";
import type { Change } from "@/core/api/submit";
import { numberText } from "@/core/format/decimal";
import { text } from "@/core/read";
import { STAFF } from "@/core/roles";
import type { SharingBroker } from "../sharing-broker";
import { type Division, readDivision } from "./division";

/** What the form holds, as text. */
export interface SharingBrokerEntry {
  name: string;
  username: string;
  percent: string;
}

export const entryOf = (broker?: SharingBroker): SharingBrokerEntry => ({
  name: broker?.name ?? "",
  username: broker?.username ?? "",
  percent: text(broker?.percent),
});

/** The lock of everything that changes a sharing broker; a new one is named by its login. */
export const lockOf = (username: string): string => `sharing-broker:${username}`;

export const changeOf = (what: string, { owner }: Division): Change => ({
  what,
  where: `the sharing brokers of ${owner.username}`,
});

function requireEditor({ canEdit }: Division): void {
  requireRole(STAFF);
  if (!canEdit) throw new Refusal({ message: "Your upline sets your sharing brokers." });
}

/**
 * Adds a sharing broker, or changes the one with this `id` where the entry differs from what was `opened`. An empty
 * password keeps the present one.
 */
export async function saveSharingBroker(
  owner_id: string,
  entry: SharingBrokerEntry,
  password: string,
  edited?: { id: number; opened: SharingBrokerEntry },
): Promise<ApiAnswer> {
  const division = readDivision(await request("sharing_broker_list", { owner_id }));
  requireEditor(division);
  const now = division.brokers.find(({ id }) => id === edited?.id);
  requireStill(!edited || now !== undefined, "This sharing broker has been removed meanwhile.");
  const { name, username, percent } = withOwnChanges(entryOf(now), edited?.opened ?? entryOf(), entry);
  return request("sharing_broker_save", {
    owner_id,
    sb_id: edited?.id ?? 0,
    name,
    sb_username: username,
    sb_password: password,
    percent: numberText(percent),
  });
}

export async function removeSharingBroker(division: Division, id: number): Promise<ApiAnswer> {
  requireEditor(division);
  return request("sharing_broker_delete", { sb_id: id });
}
