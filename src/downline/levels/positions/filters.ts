import { hasLevelChoice, type LevelChoices } from "@/core/accounts/filter/model";
import type { Level, LevelKey } from "@/core/accounts/levels";
import type { RequestName, RequestOf } from "@/core/api/contract";
import type { LevelScreen } from "./descriptors";

/** The request can name fewer levels than the bar shows; the rows are narrowed by `shown` in any case. */
export interface LevelFilters {
  shown: LevelChoices;
  sent: LevelChoices;
  /** The ids that were numbers in the response that the choices come from. */
  numericIds?: ReadonlySet<number>;
}

export const NO_FILTERS: LevelFilters = { shown: {}, sent: {} };

/** Whether loading with these choices also empties the bar, its symbol search included. */
export const isReset = (screen: LevelScreen, sent: LevelChoices): boolean =>
  screen.resetsFilters && !hasLevelChoice(sent);

/** The filters for a load of the whole account: another account, or "Reconnect". */
export const withoutIds = (screen: LevelScreen, { shown }: LevelFilters): LevelFilters =>
  screen.resetsFilters ? NO_FILTERS : { shown, sent: {} };

/** The filters after a pick at one level. `sent` holds the choices down to that level. */
export function afterPick(
  screen: LevelScreen,
  { shown }: LevelFilters,
  sent: LevelChoices,
  key: LevelKey,
): LevelFilters {
  if (isReset(screen, sent)) return NO_FILTERS;
  const isRepeat = shown[key]?.name === sent[key]?.name;
  return { shown: isRepeat && screen.keepsLowerOnRepeat ? shown : sent, sent };
}

export const requestField = ({ key, idField }: Level): RequestName<"load_position"> =>
  key === "user" ? "client_id" : idField;

/** One member per lower level, null without a choice. An account whose rows carry no id goes by its name. */
export function lowerIds(
  { lower, keepsIdType }: LevelScreen,
  { sent, numericIds }: LevelFilters,
): RequestOf<"load_position"> {
  const ids: RequestOf<"load_position"> = {};
  for (const level of lower) {
    const chosen = sent[level.key];
    const id = chosen ? chosen.id || chosen.name : null;
    ids[requestField(level)] = id && keepsIdType && numericIds?.has(Number(id)) ? Number(id) : id;
  }
  return ids;
}
