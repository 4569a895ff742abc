/*
 * Sends permission changes, either one key or a run over all of them. Both hooks build on
 * `useChange`, which settles the submission name, the wording of messages and what is refreshed
 * afterwards. The callers only supply a description and the function that does the sending.
 */
import { resetPermissionCache } from "@/core/accounts/permissions";
import { requireAllDone, runBatch } from "@/core/api/batch";
import { reloadOperations } from "@/core/api/cache";
import { request } from "@/core/api/request";
import { type Send, useSubmit } from "@/core/api/submit";
import { setPermission } from "../account/actions";
import { isListedFor, type PermissionEntry, readEntries } from "./entries";

export interface PermissionHolder {
  user_id: string;
  username: string;
  type: number;
}

/** All changes of an account's permissions are sent under this name. */
export const permissionGroup = ({ user_id }: PermissionHolder): string => `permissions:${user_id}`;

/**
 * The key completes the submission name: for user "42" the run over everything is
 * `permissions:42:all`, and a single switch ends in its own key.
 */
function useChange(holder: PermissionHolder, key: string) {
  const [submit, isSending] = useSubmit(`${permissionGroup(holder)}:${key}`);
  const change = (what: string, send: Send) =>
    submit(send, {
      what,
      where: `the permissions of ${holder.username}`,
      refused: "Could not change",
      // Drops the cached permissions and then fetches the list again, returning the promise so
      // that the caller can wait for it. It is also wanted after a refusal, so that the switches
      // show what the backend holds.
      reload() {
        resetPermissionCache();
        return reloadOperations(["user_permissions_get"]);
      },
      reloadIfRefused: true,
    });
  return [change, isSending] as const;
}

export function useTogglePermission(holder: PermissionHolder, { key, label, allowed }: PermissionEntry) {
  const [change, isSending] = useChange(holder, key);
  // Verb and sent value both derive from the entry as it was rendered, so they cannot contradict
  // each other.
  const verb = allowed ? "Do not allow" : "Allow";
  const toggle = () =>
    change(`${verb} "${label}" to ${holder.username}`, () => setPermission(holder.user_id, key, !allowed));
  return [toggle, isSending] as const;
}

/** Allows or withdraws all permissions that the backend holds otherwise. */
export function useSetAllPermissions(holder: PermissionHolder) {
  const { user_id, username, type } = holder;
  const [change, isSending] = useChange(holder, "all");
  const setAll = (allowed: boolean) =>
    change(`${allowed ? "Allow" : "Do not allow"} everything to ${username}`, async () => {
      // Reads the list anew instead of relying on the one on screen. Entries that already have the
      // wanted value are left out: if 10 of 12 changeable ones are allowed, allowing all sends 2
      // requests. A response without a list leads to an empty batch.
      const entries = readEntries(await request("user_permissions_get", { user_id })) ?? [];
      const wrong = entries.filter(
        (entry) => isListedFor(type, entry) && entry.canChange && entry.allowed !== allowed,
      );
      const set = ({ key }: PermissionEntry) => setPermission(user_id, key, allowed);
      // One after another, since the backend may keep them in one record.
      return requireAllDone(
        await runBatch(wrong, set, { atOnce: 1 }),
        (changed, total) => `${changed} of ${total} permissions changed`,
        ({ label }) => label,
      );
    });
  return [setAll, isSending] as const;
}
