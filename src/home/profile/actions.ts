/*
 * Saves one notification setting, checking for the client role before sending the switch as 1 or
 * 0.
 */
import type { NotifyFields } from "@/core/api/records";
import { request, requireRole } from "@/core/api/request";
import { CLIENT } from "@/core/roles";

export async function saveNotifySetting(key: keyof NotifyFields, on: boolean) {
  requireRole(CLIENT);
  return request("notify_settings_save", { key, on: on ? 1 : 0 });
}
