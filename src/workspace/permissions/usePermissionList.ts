/*
 * Keeps an account's permission list together with the keys that are being changed. Single toggles
 * and the run over all go through `send`, which writes the answer into the loaded list instead of
 * fetching it again. Only an outcome that stays unknown causes a reload.
 */
import { useState } from "react";
import { resetPermissionCache } from "@/core/accounts/permissions";
import { explain } from "@/core/api/request";
import { submit } from "@/core/api/submit";
import { useLoad } from "@/core/api/useLoad";
import { flag } from "@/core/read";
import { toast } from "@/core/toast";
import { setPermission } from "../account/actions";
import { isListedFor, type PermissionEntry, readEntries } from "./entries";

const NOT_FOR_THIS_ACCOUNT = "Permissions are only for admin, super, master and broker.";

/** An account's permissions and the means to change them. */
export function usePermissionList(accountId: string, type: number) {
  const load = useLoad("user_permissions_get", { user_id: accountId }, { read: readEntries });
  // Holds a key for each request under way. The updates start from the latest list, because
  // several toggles can overlap.
  const [busyKeys, setBusyKeys] = useState<readonly string[]>([]);
  const entries = load.data?.filter((entry) => isListedFor(type, entry));

  async function send(key: string, allowed: boolean) {
    setBusyKeys((keys) => [...keys, key]);
    const outcome = await submit(
      `permission:${accountId}:${key}`,
      () => setPermission(accountId, key, allowed),
      { refused: "Could not change" },
    );
    if (outcome.status === "done") {
      // The value comes from the answer, not from the request, so the list shows what the backend
      // reports.
      const held = flag(outcome.answer.allowed);
      load.patch((all) => all?.map((entry) => (entry.key === key ? { ...entry, allowed: held } : entry)));
      resetPermissionCache();
    }
    // The list is read again to learn the actual state, and the key stays busy until that is done.
    if (outcome.status === "unknown") await load.reload();
    setBusyKeys((keys) => keys.filter((other) => other !== key));
    return outcome.status;
  }

  // Worked out on every render, but handed out only when there are no entries and the first load
  // is over.
  const problem = load.failure
    ? explain(load.failure, { refused: NOT_FOR_THIS_ACCOUNT })
    : NOT_FOR_THIS_ACCOUNT;
  return {
    entries,
    busyKeys,
    problem: entries || load.isFirst ? "" : problem,
    reload: load.reload,
    toggle({ key, label, allowed, canChange }: PermissionEntry) {
      if (canChange) void send(key, !allowed);
      else toast.error(`You don't have "${label}" yourself, so you cannot give it.`);
    },
    /** One request after another. A refusal does not stop the rest; a missing response does. */
    async setAll(allowed: boolean) {
      // The loop walks the entries of the render in which it was called. Patches made on the way
      // do not alter it, so each entry is visited once.
      for (const entry of entries ?? []) {
        if (!entry.canChange || entry.allowed === allowed) continue;
        if ((await send(entry.key, allowed)) === "unknown") return;
      }
    },
  };
}

export type PermissionList = ReturnType<typeof usePermissionList>;
