import { X } from "lucide-react";
import { useMemo } from "react";
import type { ChainedRow } from "@/core/accounts/chain";
import { LevelFilterMenus } from "@/core/accounts/filter/LevelFilterMenus";
import { hasLevelChoice, type LevelChoices } from "@/core/accounts/filter/model";
import { LEVEL, type Level, levelsBelow } from "@/core/accounts/levels";
import { useSession } from "@/core/session/session";
import { Button } from "@/core/ui/controls/Button";
import { Toolbar } from "@/core/ui/page/Page";
import { UPLINES } from "./uplines";

interface UplineFilterBarProps {
  /** The loaded records, whose uplines are the options. */
  rows: readonly ChainedRow[] | undefined;
  choices: LevelChoices;
  onChange: (choices: LevelChoices) => void;
  /** Given while any filter of the screen is active. */
  onClear: (() => void) | undefined;
}

const menuTexts = ({ word }: Level) => ({ label: word, noMatch: "No options match" });

/** A choice is sent as an id, so an upline without one is not an option. */
function withIdentifiedUplines({ chain }: ChainedRow): ChainedRow {
  const identified = { ...chain };
  for (const key of UPLINES) if (!chain[key].id) identified[key] = { id: "", username: "", name: "" };
  return { chain: identified };
}

export function UplineFilterBar({ rows, choices, onChange, onClear }: UplineFilterBarProps) {
  const role = useSession((session) => session.role);
  const levels = useMemo(
    () => UPLINES.map((key) => LEVEL[key]).filter((level) => levelsBelow(role).includes(level)),
    [role],
  );
  const uplines = useMemo(() => (rows ?? []).map(withIdentifiedUplines), [rows]);
  const hasOptions = uplines.some(({ chain }) =>
    UPLINES.some((key) => levels.includes(LEVEL[key]) && chain[key].username),
  );
  // The bar stays while a choice loads, and after that load fails, so the choice can be undone.
  if (rows ? !hasOptions : !hasLevelChoice(choices)) return null;
  return (
    <Toolbar>
      <span className="text-xs font-semibold text-muted">Hierarchy Filters:</span>
      <LevelFilterMenus
        filter={{ rows: uplines, levels, choices, onChange, independent: true }}
        texts={menuTexts}
      />
      {onClear && (
        <Button
          variant="quiet"
          size="small"
          title="Clear all filters"
          icon={<X className="size-3.5" />}
          onClick={onClear}
        >
          Clear
        </Button>
      )}
    </Toolbar>
  );
}
