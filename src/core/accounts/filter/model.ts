import { compareText } from "../../format/text";
import { type AccountRef, accountAt, type ChainedRow } from "../chain";
import { LEVEL, LEVELS, type Level, type LevelKey, levelsAbove } from "../levels";

export interface LevelOption {
  /** The user name in capitals, unique within its level. */
  name: string;
  /** From the first row that carries the name; "" when that row has none. */
  id: string;
  /** The name as that row writes it. */
  username?: string;
}

/** The chosen account per level; a missing level means "all". */
export type LevelChoices = Readonly<Partial<Record<LevelKey, LevelOption>>>;

/** What the menus, the chips and the sheet of a level filter take. The screen owns the choices. */
export interface LevelFilter {
  /** The rows that the options are collected from. */
  rows: readonly ChainedRow[];
  levels: readonly Level[];
  choices: LevelChoices;
  onChange: (choices: LevelChoices, changed: LevelKey) => void;
  /** A choice leaves the choices below it in place. By default it clears them. */
  keepLower?: boolean;
  /** Every level offers all its accounts. By default only those under the choices above it. */
  independent?: boolean;
  /** Picking a level's current choice again changes nothing. By default it clears the choices below it. */
  ignoreRepeat?: boolean;
  /** The levels whose options sort by character code, capitals first. By default all sort in locale order. */
  codeOrder?: readonly LevelKey[];
  /** A client without a user name is offered by its id. By default it is left out. */
  idAsName?: boolean;
  /** Menus and chips show the chosen name as the rows write it. By default in capitals. */
  showsOwnCase?: boolean;
}

/** What the menus and the chips call a level's choice. */
export function chosenName({ choices, showsOwnCase }: LevelFilter, key: LevelKey): string | undefined {
  const chosen = choices[key];
  return (showsOwnCase && chosen?.username) || chosen?.name;
}

const nameAt = (row: ChainedRow, key: LevelKey) => accountAt(row, key).username.trim().toUpperCase();

export const hasLevelChoice = (choices: LevelChoices): boolean => LEVELS.some(({ key }) => choices[key]);

/** The rows that belong to every chosen account, by name or by id. */
export function filterByLevels<Row extends ChainedRow>(
  rows: readonly Row[],
  choices: LevelChoices,
  levels = LEVELS,
): readonly Row[] {
  return levels.reduce((left, { key }) => {
    const chosen = choices[key];
    if (!chosen) return left;
    return left.filter(
      (row) => nameAt(row, key) === chosen.name || (chosen.id !== "" && accountAt(row, key).id === chosen.id),
    );
  }, rows);
}

const compareCodes = (a: string, b: string) => (a < b ? -1 : 1);

interface OptionRules {
  inCodeOrder?: boolean;
  idAsName?: boolean;
}

/** The accounts of a level that the rows name, sorted by name and narrowed by the choices above that level. */
export function buildLevelOptions(
  rows: readonly ChainedRow[],
  level: Level,
  choices: LevelChoices = {},
  { inCodeOrder, idAsName }: OptionRules = {},
): Required<LevelOption>[] {
  const accounts = new Map<string, Pick<AccountRef, "id" | "username">>();
  for (const row of filterByLevels(rows, choices, levelsAbove(level))) {
    const account = accountAt(row, level.key);
    const username = account.username.trim() || (idAsName && level.key === "user" ? account.id : "");
    const name = username.toUpperCase();
    // The backend writes a missing account's name as "" or "0".
    if (name && name !== "0" && !accounts.has(name)) accounts.set(name, { id: account.id, username });
  }
  const compare = inCodeOrder ? compareCodes : compareText;
  return [...accounts]
    .sort(([, a], [, b]) => compare(a.username, b.username))
    .map(([name, account]) => ({ name, ...account }));
}

/** The choices after one level was set, or emptied with `undefined`. */
export function chooseLevel(
  choices: LevelChoices,
  key: LevelKey,
  option: LevelOption | undefined,
  keepLower = false,
): LevelChoices {
  const kept = keepLower ? LEVELS : levelsAbove(LEVEL[key]);
  const next = Object.fromEntries(kept.map((level) => [level.key, choices[level.key]]));
  return Object.fromEntries(Object.entries({ ...next, [key]: option }).filter(([, chosen]) => chosen));
}
