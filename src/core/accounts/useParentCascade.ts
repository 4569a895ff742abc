import { useState } from "react";
import type { FailureTexts } from "../api/request";
import type { Load } from "../api/useLoad";
import { useSession } from "../session/session";
import type { AccountRef, UplineKey } from "./chain";
import { directoryTexts, usePickList } from "./directory";
import { LEVEL, type Level, levelsBelow } from "./levels";

const UPLINES = ["admin", "super", "master", "broker"] as const;

/** The chosen account id per level; "" where none is chosen or the viewer has no picker. */
export type ParentIds = Readonly<Record<UplineKey, string>>;

const NO_PARENTS: ParentIds = { admin: "", super: "", master: "", broker: "" };

/** One picker of the cascade. */
export interface CascadeStep {
  key: UplineKey;
  value: string;
  choose: (id: string) => void;
  list: Load<AccountRef[]>;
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
  const [ids, setIds] = useState(NO_PARENTS);
  const keys = UPLINES.slice(0, lowest ? UPLINES.indexOf(lowest) + 1 : 0).filter((key) =>
    levelsBelow(role).includes(LEVEL[key]),
  );
  const above = (key: UplineKey) => keys[keys.indexOf(key) - 1];
  const parentOf = (key: UplineKey) => {
    const upper = above(key);
    return upper ? ids[upper] : ownId;
  };
  const options = (key: UplineKey, texts = directoryTexts(`${key}s`)) => ({
    when: keys.includes(key) && parentOf(key) !== "",
    texts,
  });
  const admin = parentOf("super");
  const superId = parentOf("master");
  const master = parentOf("broker");
  const lists = {
    admin: usePickList("admin", { user_id: undefined }, options("admin", adminTexts)),
    super: usePickList(
      "super",
      { ...(sendsAdminId && { admin_id: admin }), user_id: admin },
      options("super"),
    ),
    master: usePickList("master", { super_id: superId, user_id: superId }, options("master")),
    broker: usePickList("broker", { master_id: master, user_id: master }, options("broker")),
  };
  const steps = keys.map((key): CascadeStep => {
    const upper = above(key);
    const cleared = Object.fromEntries(UPLINES.slice(UPLINES.indexOf(key)).map((lower) => [lower, ""]));
    return {
      key,
      value: ids[key],
      choose: (id) => setIds({ ...ids, ...cleared, [key]: id }),
      list: lists[key],
      waitsFor: upper && !ids[upper] ? LEVEL[upper] : undefined,
    };
  });
  return { steps, ids, isLoading: steps.some(({ list }) => list.isLoading) };
}
