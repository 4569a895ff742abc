import { useMemo, useState } from "react";
import type { LevelChoices, LevelFilter } from "@/core/accounts/filter/model";
import type { Level } from "@/core/accounts/levels";
import type { UserRole } from "@/core/roles";
import { filterLevels } from "./viewer";

/** A level filter without its rows, which may depend on the choices. */
export interface LevelChoice extends Pick<LevelFilter, "levels" | "choices" | "onChange"> {
  clear: () => void;
}

/** The filter rules of the pending orders and the trade book. */
export const BOOK_FILTER = {
  ignoreRepeat: true,
  idAsName: true,
  showsOwnCase: true,
  codeOrder: ["admin", "super", "master", "user"],
} satisfies Partial<LevelFilter>;

const NONE: LevelChoices = {};

export function useLevelChoice(
  role: UserRole | undefined,
  levelsFor: (role: UserRole | undefined) => Level[] = filterLevels,
): LevelChoice {
  const [choices, setChoices] = useState(NONE);
  const levels = useMemo(() => levelsFor(role), [levelsFor, role]);
  return { levels, choices, onChange: setChoices, clear: () => setChoices(NONE) };
}
