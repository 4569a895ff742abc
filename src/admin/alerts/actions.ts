/*
 * Sends alert requests to the backend. Creating and toggling share one order: check the role, wait
 * for the backend, tell other clients over the socket, then signal this page. A failed request
 * throws before the announcements, so nobody is told of a change that was not stored.
 */
import { request, requireRole } from "@/core/api/request";
import { getBrandConfig } from "@/core/brand/brand";
import { getSocket } from "@/core/channel/channel";
import type { ReceivedId } from "@/core/read";
import { record } from "@/core/read";
import { STAFF } from "@/core/roles";
import { getSession } from "@/core/session/session";
import { emit } from "@/core/signals";
import type { Severity } from "./severities";

export interface AlertDraft {
  title: string;
  message: string;
  severity: Severity;
  targetRoles: string;
}

/** Stores the alert, then makes the pop-ups check for it. */
export async function sendGlobalAlert({ title, message, severity, targetRoles }: AlertDraft) {
  requireRole(STAFF);
  const { id, username } = getSession();
  const brand = getBrandConfig().SERVER;
  const answer = await request("create_global_alert", {
    server: brand,
    admin_id: id,
    created_by: id,
    admin_username: username,
    created_by_name: username,
    title: title.trim(),
    message: message.trim(),
    severity,
    target_roles: targetRoles,
    target_servers: brand,
  });
  // The new id may come at the top of the answer or inside its data. Without a socket this is
  // skipped, and the watchers' regular checks still find the alert.
  getSocket()?.emit("global_alert", { id: answer.alert_id ?? record(answer.data).id });
  emit("check_global_alert");
  return answer;
}

/**
 * isActive is the state wanted, not the present one.
 */
export async function setAlertActive(alertId: ReceivedId, isActive: boolean) {
  requireRole(STAFF);
  const answer = await request("toggle_global_alert_status", {
    alert_id: alertId,
    is_active: isActive ? 1 : 0,
  });
  getSocket()?.emit("global_alert_toggle", { alert_id: alertId });
  emit("check_global_alert");
  return answer;
}

/**
 * Has no staff check, because recipients call it.
 */
export const acknowledgeAlert = (alertId: ReceivedId) =>
  request("acknowledge_global_alert", { alert_id: alertId });
