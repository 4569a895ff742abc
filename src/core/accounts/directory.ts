import { useCallback, useEffect, useEffectEvent } from "react";
import type { AnswerOf, RequestOf } from "../api/contract";
import type { AccountFields } from "../api/records";
import type { FailureTexts } from "../api/request";
import { type Load, useLoad } from "../api/useLoad";
import { withSocket } from "../channel/channel";
import type { NewAccountNotice } from "../channel/events";
import { isRecord, type Nested, num, records, text } from "../read";
import { UserRole } from "../roles";
import { getSession } from "../session/session";
import { type AccountRef, type HierarchyChain, readAccountId, readChain } from "./chain";
import { LEVEL, LEVELS, type Level, type LevelKey } from "./levels";

/** An account of a `load_users` response, without its money figures, settings and secrets. */
export interface ListedAccount extends AccountRef {
  role: number | undefined;
  isActive: boolean;
  chain: HierarchyChain;
}

export const readAccount = (row: AccountFields): ListedAccount => ({
  id: text(row.id),
  username: text(row.username),
  name: text(row.name),
  role: text(row.type) === "" ? undefined : num(row.type),
  isActive: num(row.status, 1) !== 0,
  chain: readChain(row),
});

/** A row of a pick-list (`list` "1") may name its account by the fields of its level only, such as `super_id`. */
const readPickListEntry = (row: AccountFields, { key, idField, nameField }: Level): AccountRef => ({
  id: readAccountId(row[idField]) || text(row.id) || text(row.user_id),
  username: text(row[nameField]) || text(row.username),
  name: text(row.name) || (key === "user" ? "" : text(row[`${key}_name`])),
});

export const directoryTexts = (plural = "users"): FailureTexts => ({
  refused: `Failed to load ${plural}`,
  network: `Network error: Could not fetch ${plural}`,
});

interface DirectoryOptions {
  /** Without one, the accounts of every level. */
  level?: LevelKey;
  when?: boolean;
  /** Failures are toasted when given; see `directoryTexts`. */
  texts?: FailureTexts;
}

const readAccounts = ({ data }: AnswerOf<"load_users">) => records(data).map(readAccount);

interface AccountsOptions extends DirectoryOptions {
  /** The request names the viewer as the parent. */
  namesViewer?: boolean;
}

/** The viewer's downline in the backend's order, reloaded when an account is added to it. */
export function useAccounts({
  level,
  when = true,
  texts,
  namesViewer,
}: AccountsOptions = {}): Load<ListedAccount[]> {
  // Without a `user_id` the backend lists the accounts below the caller.
  const fields = { ...(level && { [level]: "1" }), ...(!namesViewer && { user_id: undefined }) };
  const load = useLoad("load_users", fields, { read: readAccounts, when, texts, cached: true });
  useReloadOnNewAccount(() => when && load.reload());
  return load;
}

/** A pick-list of one level. `fields` name the parent (`user_id`) and narrow the list (`standing`, `trade`, dates). */
export function usePickList(
  level: LevelKey,
  fields: RequestOf<"load_users">,
  options: Omit<DirectoryOptions, "level"> = {},
): Load<AccountRef[]> {
  const read = useCallback(
    ({ data }: AnswerOf<"load_users">) => records(data).map((row) => readPickListEntry(row, LEVEL[level])),
    [level],
  );
  return useLoad("load_users", { ...fields, list: "1", [level]: "1" }, { ...options, read });
}

const NOTICE_FIELDS = [...LEVELS.map(({ idField }) => idField), "parent_id"] as const;

/**
 * Calls `reload` when an account is added below the viewer. For the owner, whom no notice names as an upline, that is
 * every account.
 */
export function useReloadOnNewAccount(reload: () => unknown): void {
  const onNotice = useEffectEvent((notice?: Nested<NewAccountNotice>) => {
    const { id, role } = getSession();
    if (!isRecord(notice)) return;
    if (role === UserRole.owner || NOTICE_FIELDS.some((field) => text(notice[field]) === id)) reload();
  });
  useEffect(
    () =>
      withSocket((socket) => {
        const listener = (notice?: Nested<NewAccountNotice>) => onNotice(notice);
        socket.on("add_user", listener);
        return () => socket.off("add_user", listener);
      }),
    [],
  );
}
