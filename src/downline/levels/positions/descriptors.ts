import { LEVEL, type Level, type LevelKey, levelsBelow } from "@/core/accounts/levels";

/**
 * What differs between the five positions-by-level screens. Operators know how each one keeps its filters, and the
 * backend gets each one's ids in the form it is used to: do not level these out.
 */
export interface LevelScreen {
  level: Level;
  /** The levels beneath it: its filters, its account columns and the ids of its request. */
  lower: readonly Level[];
  title: string;
  directoryTab: string;
  /** The word for an account in the square-off dialog. */
  targetWord: string;
  /** Whether a load of the whole account empties the level filters and the symbol search. */
  resetsFilters: boolean;
  /** Whether picking a level's present choice again leaves the choices below it on screen. */
  keepsLowerOnRepeat: boolean;
  /** Whether a chosen id is sent as a number when it arrived as one. Otherwise it is always text. */
  keepsIdType: boolean;
  /** The accounts tagged on a phone card. */
  cardTags: readonly Level[];
  /** In the directory toggle: "Hide Users". */
  paneWord: string;
  clearLabel: string;
  filterTitle: string;
  sheetSubtitle: string;
  loadRefused?: string;
  squareOffFailed: string;
}

const common = (level: Level) => ({
  level,
  lower: levelsBelow(level.role),
  title: `${level.word.toUpperCase()} POSITIONS`,
  directoryTab: "User Ledger",
  targetWord: level.word,
  resetsFilters: true,
  keepsLowerOnRepeat: false,
  keepsIdType: false,
  cardTags: [LEVEL.broker],
  paneWord: "User",
  clearLabel: "Clear All",
  filterTitle: "Filter Positions",
  sheetSubtitle: "Select accounts from hierarchy",
  squareOffFailed: "Square off failed",
});

export const LEVEL_SCREENS: Readonly<Record<LevelKey, LevelScreen>> = {
  admin: {
    ...common(LEVEL.admin),
    targetWord: "User",
    keepsIdType: true,
    keepsLowerOnRepeat: true,
    cardTags: [LEVEL.broker, LEVEL.master, LEVEL.super],
    loadRefused: "Failed to load positions",
    squareOffFailed: "Failed to execute square off",
  },
  super: {
    ...common(LEVEL.super),
    resetsFilters: false,
    keepsLowerOnRepeat: true,
    cardTags: [LEVEL.broker, LEVEL.master],
  },
  master: { ...common(LEVEL.master), sheetSubtitle: "Select broker or user accounts" },
  broker: {
    ...common(LEVEL.broker),
    keepsIdType: true,
    paneWord: "Broker",
    clearLabel: "Clear",
    filterTitle: "Filter Users",
    sheetSubtitle: "Select user to filter positions",
    loadRefused: "Failed to load positions",
  },
  user: {
    ...common(LEVEL.user),
    title: "POSITIONS",
    directoryTab: "User List",
    resetsFilters: false,
    clearLabel: "Clear",
    filterTitle: "Filter Symbols",
    sheetSubtitle: "Select symbol to filter standing positions",
  },
};
