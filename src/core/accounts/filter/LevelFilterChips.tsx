import { FilterChips } from "../../ui/controls/FilterChips";
import { chooseLevel, chosenName, type LevelFilter } from "./model";

interface LevelFilterChipsProps {
  filter: LevelFilter;
  clearLabel?: string;
  onClear: () => void;
}

/** A chip such as "Master: RAVI" per chosen level, then "Clear All". Render it while a filter is active. */
export function LevelFilterChips({ filter, ...clear }: LevelFilterChipsProps) {
  const { levels, choices, onChange, keepLower } = filter;
  const chips = levels
    .filter(({ key }) => choices[key])
    .map(({ key, word }) => ({
      label: `${word}: ${chosenName(filter, key)}`,
      onRemove: () => onChange(chooseLevel(choices, key, undefined, keepLower), key),
    }));
  return <FilterChips chips={chips} {...clear} />;
}
