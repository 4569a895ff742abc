import { FilterChips } from "../../ui/controls/FilterChips";
import { chooseLevel, type LevelFilter } from "./model";

interface LevelFilterChipsProps {
  filter: LevelFilter;
  clearLabel?: string;
  onClear: () => void;
}

/** A chip such as "Master: RAVI" per chosen level, then "Clear All". Render it while a filter is active. */
export function LevelFilterChips({
  filter: { levels, choices, onChange, keepLower },
  ...clear
}: LevelFilterChipsProps) {
  const chips = levels
    .filter(({ key }) => choices[key])
    .map(({ key, word }) => ({
      label: `${word}: ${choices[key]?.name}`,
      onRemove: () => onChange(chooseLevel(choices, key, undefined, keepLower), key),
    }));
  return <FilterChips chips={chips} {...clear} />;
}
