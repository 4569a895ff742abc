/*
 * Sends the edits of one account to the backend, one kind of edit per function. The role check
 * comes before the request, so when it throws nothing is sent and the caller gets a rejected
 * promise. The functions return the backend's answer and change nothing on screen: the caller has
 * to apply the new value or reload, as useSwitch does.
 */
import { request, requireRole } from "@/core/api/request";
import type { ReceivedId } from "@/core/read";
import { STAFF } from "@/core/roles";
import type { SegmentKey } from "@/core/segments";
import type { SwitchField } from "./detail";

/**
 * The field name goes out unchanged, so it must be the backend's own. The state is sent as a
 * number: true becomes 1 and false becomes 0.
 */
export async function setSwitch(accountId: string, field: SwitchField | "reset_password", isOn: boolean) {
  requireRole(STAFF);
  return request("update_status", { status_name: field, status: Number(isOn), user_id: accountId });
}

export async function setSupportAccess(accountId: string, allowed: boolean) {
  requireRole(STAFF);
  return request("support_channel_perm", { user_id: accountId, allowed });
}

export async function resetTransactionPassword(accountId: string) {
  requireRole(STAFF);
  return request("tpassword_reset", { user_id: accountId });
}

export interface ExchangeTerms {
  type: SegmentKey;
  margin: number;
  marginCarry: number;
  commission: number;
  lot_commission: number;
  volume_commission: number;
  /** The broker's commission rate, not a percentage. */
  broker_sharing: number;
}

/**
 * The terms are copied one by one, so further properties of the object passed in do not reach the
 * backend. A member added to ExchangeTerms has to be added here too.
 */
export async function saveExchangeTerms(accountId: ReceivedId, terms: ExchangeTerms) {
  requireRole(STAFF);
  return request("edit_user_exchange", {
    user_id: accountId,
    type: terms.type,
    margin: terms.margin,
    marginCarry: terms.marginCarry,
    commission: terms.commission,
    lot_commission: terms.lot_commission,
    volume_commission: terms.volume_commission,
    broker_sharing: terms.broker_sharing,
  });
}

export async function setPermission(accountId: string, perm: string, allowed: boolean) {
  requireRole(STAFF);
  return request("user_permissions_set", { user_id: accountId, perm, allowed });
}
