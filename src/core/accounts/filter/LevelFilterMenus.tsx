import { PickMenu } from "../../overlay/PickList";
import { ComesWithData } from "../../ui/page/Page";
import type { Level } from "../levels";
import { chosenName, type LevelFilter } from "./model";
import { useLevelLists } from "./useLevelLists";

interface LevelFilterMenusProps {
  filter: LevelFilter;
  /** Replaces the default texts of a level's menu. `label` is the button's text while nothing is chosen. */
  texts?: (level: Level) => { label?: string; search?: string; noMatch?: string };
}

/**
 * One drop-down per level that has an option or a choice, for a toolbar's flex row. While there are no rows, every level
 * keeps its room.
 */
export function LevelFilterMenus({ filter, texts }: LevelFilterMenusProps) {
  return useLevelLists(filter).map(({ level, ...list }) => {
    const isEmpty = list.options.length === 0 && !list.value;
    if (isEmpty && filter.rows.length > 0) return null;
    const {
      label = `👤 ${level.word}`,
      search = `Search ${level.key}...`,
      noMatch = `No ${level.key}s match`,
    } = texts?.(level) ?? {};
    return (
      <ComesWithData key={level.key} isWaiting={isEmpty}>
        <PickMenu
          {...list}
          label={`${level.word} filter`}
          display={chosenName(filter, level.key)}
          searchLabel={search}
          emptyText={noMatch}
        >
          {label}
        </PickMenu>
      </ComesWithData>
    );
  });
}
