/*
 * Turns a level filter into one pick-list per level. The options are memoised because collecting
 * them walks the rows, while value and handler are made anew at each render from the current
 * choices. A pick arrives as a name and leaves through `onChange`; no choice is stored here.
 */
import { useMemo } from "react";
import { buildLevelOptions, chooseLevel, type LevelFilter } from "./model";

/** Per level what a pick-list needs. Keep `levels` and `codeOrder` the same arrays between renders. */
export function useLevelLists(filter: LevelFilter) {
  const { rows, levels, choices, onChange, keepLower, independent, ignoreRepeat, codeOrder, idAsName } =
    filter;
  // When independent, a new choice also leaves the memo below valid.
  const narrowing = independent ? undefined : choices;
  const lists = useMemo(
    () =>
      levels.map((level) => ({
        level,
        first: { value: "", label: `All ${level.word}s` },
        options: buildLevelOptions(rows, level, narrowing, {
          inCodeOrder: codeOrder?.includes(level.key),
          idAsName,
        }).map((option) => ({ value: option.name, label: option.name, option })),
      })),
    [rows, levels, narrowing, codeOrder, idAsName],
  );
  return lists.map((list) => {
    const { key } = list.level;
    const chosen = choices[key]?.name ?? "";
    const choose = (name: string) => {
      if (ignoreRepeat && name === chosen) return;
      // The first entry's "" matches no option, so picking it empties the level.
      const option = list.options.find(({ value }) => value === name)?.option;
      onChange(chooseLevel(choices, key, option, keepLower), key);
    };
    return { ...list, value: chosen, onChange: choose };
  });
}
