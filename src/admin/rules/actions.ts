/*
 * Sends new and deleted rules to the backend, after requireRole is called with AUTHORS; a new
 * rule's text is trimmed first.
 */
import { request, requireRole } from "@/core/api/request";
import type { ReceivedId } from "@/core/read";
import { AUTHORS } from "./trading-rule";

export async function addRule(msg: string) {
  requireRole(AUTHORS);
  return request("add_rules", { msg: msg.trim() });
}

export async function deleteRule(id: ReceivedId) {
  requireRole(AUTHORS);
  return request("delete_rules", { rule_id: id });
}
