import { PickMenu } from "../../overlay/PickList";
import type { Level } from "../levels";
import { chosenName, type LevelFilter } from "./model";
import { useLevelLists } from "./useLevelLists";

interface LevelFilterMenusProps {
  filter: LevelFilter;
  /** Replaces the default texts of a level's menu. `label` is the button's text while nothing is chosen. */
  texts?: (level: Level) => { label?: string; search?: string; noMatch?: string };
}

/** One drop-down per level that has an option or a choice, for a toolbar's flex row. */
export function LevelFilterMenus({ filter, texts }: LevelFilterMenusProps) {
  return useLevelLists(filter)
    .filter(({ options, value }) => options.length > 0 || value)
    .map(({ level, ...list }) => {
      const {
        label = `👤 ${level.word}`,
        search = `Search ${level.key}...`,
        noMatch = `No ${level.key}s match`,
      } = texts?.(level) ?? {};
      return (
        <PickMenu
          key={level.key}
          {...list}
          label={`${level.word} filter`}
          display={chosenName(filter, level.key)}
          searchLabel={search}
          emptyText={noMatch}
        >
          {label}
        </PickMenu>
      );
    });
}
