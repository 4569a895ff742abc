import { useMemo } from "react";
import { buildLevelOptions, chooseLevel, type LevelFilter } from "./model";

/** Per level what a pick-list needs. Keep `levels` the same array between renders. */
export function useLevelLists({ rows, levels, choices, onChange, keepLower, independent }: LevelFilter) {
  const narrowing = independent ? undefined : choices;
  const lists = useMemo(
    () =>
      levels.map((level) => ({
        level,
        first: { value: "", label: `All ${level.word}s` },
        options: buildLevelOptions(rows, level, narrowing).map(({ name, id }) => ({
          value: name,
          label: name,
          id,
        })),
      })),
    [rows, levels, narrowing],
  );
  return lists.map((list) => {
    const { key } = list.level;
    const choose = (name: string) => {
      const id = list.options.find(({ value }) => value === name)?.id ?? "";
      onChange(chooseLevel(choices, key, name ? { name, id } : undefined, keepLower), key);
    };
    return { ...list, value: choices[key]?.name ?? "", onChange: choose };
  });
}
