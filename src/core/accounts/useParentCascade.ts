import { useCallback, useState } from "react";
import type { AnswerOf, RequestOf } from "../api/contract";
import type { AccountFields } from "../api/records";
import type { FailureTexts } from "../api/request";
import { type Load, useLoad } from "../api/useLoad";
import { type ReceivedId, readReceivedId, records, text } from "../read";
import { useSession } from "../session/session";
import type { ReceivedAccount } from "./chain";
import { directoryTexts } from "./directory";
import { LEVEL, type Level, levelsBelow, UPLINE_KEYS, type UplineKey } from "./levels";

/** The chosen account id per level; "" where none is chosen or the viewer has no picker. */
export type ParentIds = Readonly<Record<UplineKey, string>>;

/** The same ids as their lists delivered them; absent where none is chosen. */
export type ReceivedParentIds = Readonly<Partial<Record<UplineKey, ReceivedId>>>;

/** A row may name its account by the fields of its level only, such as `super_id`. */
function readParent(row: AccountFields, key: UplineKey): ReceivedAccount {
  const receivedId = readReceivedId(row.id || row[`${key}_id`]);
  return {
    id: text(receivedId),
    receivedId,
    username: text(row.username) || text(row[`${key}_username`]),
    name: text(row.name) || text(row[`${key}_name`]),
  };
}

function useParents(
  key: UplineKey,
  parent: RequestOf<"load_users">,
  options: { when: boolean; texts: FailureTexts },
) {
  const read = useCallback(
    ({ data }: AnswerOf<"load_users">) => records(data).map((row) => readParent(row, key)),
    [key],
  );
  return useLoad("load_users", { ...parent, list: "1", [key]: "1" }, { ...options, read });
}

/** Why a form is not sent while `isLoading`: an account may have been searched for that is not listed yet. */
export const STILL_LOADING =
  "Not sent: the lists of accounts are still loading. Please try again in a moment.";

/** One picker of the cascade. */
export interface CascadeStep {
  key: UplineKey;
  value: string;
  choose: (id: string) => void;
  list: Load<ReceivedAccount[]>;
  /** The level above, while nothing is chosen there. */
  waitsFor: Level | undefined;
}

interface CascadeOptions {
  /** The lowest level that can be picked; without one there is no picker. */
  lowest: UplineKey | undefined;
  /** Whether the request for supers names the admin as `admin_id` besides `user_id`. */
  sendsAdminId?: boolean;
  /** Replaces the failure texts of the admins' list. */
  adminTexts?: FailureTexts;
}

/**
 * The chain of pickers from the level below the viewer down to `lowest`. Each lists the accounts under the choice above
 * it, and a choice clears the choices below it.
 */
export function useParentCascade({ lowest, sendsAdminId, adminTexts }: CascadeOptions) {
  const ownId = useSession((session) => session.id);
  const role = useSession((session) => session.role);
  const [receivedIds, setReceivedIds] = useState<ReceivedParentIds>({});
  const ids = Object.fromEntries(UPLINE_KEYS.map((key) => [key, text(receivedIds[key])])) as ParentIds;
  const keys = UPLINE_KEYS.slice(0, lowest ? UPLINE_KEYS.indexOf(lowest) + 1 : 0).filter((key) =>
    levelsBelow(role).includes(LEVEL[key]),
  );
  const above = (key: UplineKey) => keys[keys.indexOf(key) - 1];
  const parentOf = (key: UplineKey) => {
    const upper = above(key);
    return upper ? (receivedIds[upper] ?? "") : ownId;
  };
  const options = (key: UplineKey, texts = directoryTexts(`${key}s`)) => ({
    when: keys.includes(key) && parentOf(key) !== "",
    texts,
  });
  const admin = parentOf("super");
  const superId = parentOf("master");
  const master = parentOf("broker");
  const lists = {
    admin: useParents("admin", { user_id: undefined }, options("admin", adminTexts)),
    super: useParents(
      "super",
      { ...(sendsAdminId && { admin_id: admin }), user_id: admin },
      options("super"),
    ),
    master: useParents("master", { super_id: superId, user_id: superId }, options("master")),
    broker: useParents("broker", { master_id: master, user_id: master }, options("broker")),
  };
  const steps = keys.map((key): CascadeStep => {
    const upper = above(key);
    const choose = (chosen: string) => {
      const kept = UPLINE_KEYS.slice(0, UPLINE_KEYS.indexOf(key)).map((higher) => [
        higher,
        receivedIds[higher],
      ]);
      const account = lists[key].data?.find(({ id }) => id === chosen);
      setReceivedIds({ ...Object.fromEntries(kept), [key]: account?.receivedId });
    };
    return {
      key,
      value: ids[key],
      choose,
      list: lists[key],
      waitsFor: upper && !ids[upper] ? LEVEL[upper] : undefined,
    };
  });
  return { steps, ids, receivedIds, isLoading: steps.some(({ list }) => list.isLoading) };
}
