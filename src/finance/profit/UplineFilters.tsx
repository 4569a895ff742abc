/*
 * Offers the choice of an upline whose accounts the screen should show, as menus in wide windows
 * and as chips on phones. Both work on the statement's shared `choices` and `unfiltered` entries,
 * so a choice made in a menu is still there when the window narrows to chips. The session's role
 * decides which levels get a menu.
 */
import { useMemo } from "react";
import { accountAt } from "@/core/accounts/chain";
import { LevelFilterChips } from "@/core/accounts/filter/LevelFilterChips";
import { buildLevelOptions, chooseLevel, hasLevelChoice } from "@/core/accounts/filter/model";
import { LEVELS, type Level } from "@/core/accounts/levels";
import { PickMenu } from "@/core/overlay/PickList";
import { useSession } from "@/core/session/session";
import { columnsForRole } from "@/core/table/columns";
import type { PlDescriptor } from "./descriptors";
import type { Statement } from "./useStatement";

interface FilterProps {
  screen: PlDescriptor;
  statement: Statement;
}

/** The backend filters by id, so unlike `LevelFilterMenus` these offer only accounts that have one. */
export function UplineMenus(props: FilterProps) {
  const role = useSession((session) => session.role);
  return columnsForRole(props.screen.filters, role).map(({ level }) => (
    <UplineMenu key={level.key} level={level} {...props} />
  ));
}

/**
 * A component of its own, because the number of levels varies with the role and hooks may not be
 * called in a loop of varying length.
 */
function UplineMenu({ level, screen, statement }: FilterProps & { level: Level }) {
  const { unfiltered, choices, setChoices } = statement;
  // Starting from the unfiltered entries keeps the alternatives in the menu after one account has
  // been chosen.
  const options = useMemo(() => {
    const offered = unfiltered.filter(
      (entry) => accountAt(entry, level.key).id && (!screen.offersOpenOnly || entry.standing.length > 0),
    );
    return buildLevelOptions(offered, level).map(({ id, name, username }) => ({
      value: id,
      label: name,
      username,
    }));
  }, [unfiltered, level, screen]);
  // An id without a matching option or username, such as the empty value of the "All" entry, gives
  // no name, and the level's choice is then passed on as undefined.
  const choose = (id: string) => {
    // Rows are matched by id; the name is only shown.
    const name = options.find(({ value }) => value === id)?.username;
    setChoices(chooseLevel(choices, level.key, name ? { id, name } : undefined, true));
  };
  const all = `All ${level.word}s`;
  return (
    <PickMenu
      label={`${level.word} filter`}
      searchLabel={`Search ${level.key}s...`}
      emptyText={`No ${level.key}s match`}
      first={{ value: "", label: all }}
      options={options}
      value={choices[level.key]?.id ?? ""}
      display={choices[level.key]?.name}
      onChange={choose}
    >
      {all}
    </PickMenu>
  );
}

/** Phones have no menus; the chips show what was chosen in a wider window. */
export function UplineChips({ screen, statement: { unfiltered, choices, setChoices } }: FilterProps) {
  // Where choices do not narrow the loaded rows, phones show no chips even if something is chosen.
  if (!screen.narrowsRows || !hasLevelChoice(choices)) return null;
  const filter = { rows: unfiltered, levels: LEVELS, choices, onChange: setChoices, keepLower: true };
  return (
    <div className="w-full">
      <LevelFilterChips filter={filter} clearLabel="Clear" onClear={() => setChoices({})} />
    </div>
  );
}
