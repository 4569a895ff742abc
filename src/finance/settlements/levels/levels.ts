/*
 * Turns one WeeklySettlement into the group rows and the strip of an admin's, super's or master's
 * statement. Each SettlingLevel entry names the level's own group and its parent's, and both
 * functions index the settlement's groups with those keys, so neither branches on a level's name.
 * Amounts stay on the clients' side here, and the sign rules handed to stripFigure reverse the two
 * sharing figures.
 */
import type { GroupKey, LevelGroup, WeeklySettlement } from "../settlement";
import { PROFIT_BELOW_ZERO, SIGNS, type StripFigure, stripFigure, takeFrom } from "../signs";

interface Totals {
  profitLoss: number;
  interest: number;
  /** "Total P&L" of the strip. */
  result: number;
}

/** A level that settles with its parent in two groups: what goes up, and what it retains. */
export interface SettlingLevel {
  word: string;
  own: GroupKey;
  parentWord: string;
  parent: GroupKey;
  showsPercent: boolean;
  heading: (username: string) => string;
  totals: (settlement: WeeklySettlement) => Totals;
}

const BELOW_ADMIN: Pick<SettlingLevel, "showsPercent" | "heading" | "totals"> = {
  showsPercent: false,
  heading: (username) => `${username} Statement`,
  // The result is a field of its own here, so it may differ from the P&L: the tests have 1000 and
  // 910.
  totals: ({ profitLoss, totalInterest, netProfitLoss }) => ({
    profitLoss,
    interest: totalInterest,
    result: netProfitLoss,
  }),
};

export const SETTLING_LEVELS = {
  admin: {
    word: "Admin",
    own: "admin",
    parentWord: "God",
    parent: "god",
    showsPercent: true,
    heading: () => "Settlement Statement",
    // An admin's P&L and result are the same figure, booked.
    totals: ({ booked, weeklyInterest }) => ({
      profitLoss: booked,
      interest: weeklyInterest,
      result: booked,
    }),
  },
  super: { ...BELOW_ADMIN, word: "Super", own: "super", parentWord: "Admin", parent: "admin" },
  master: { ...BELOW_ADMIN, word: "Master", own: "master", parentWord: "Super", parent: "super" },
} satisfies Record<string, SettlingLevel>;

export interface GroupRow extends LevelGroup {
  label: string;
}

/**
 * The parent's row comes first. An empty percent adds nothing, which gives "ADMIN :" beside "GOD :
 * 10%".
 */
export const groupRows = ({ groups }: WeeklySettlement, level: SettlingLevel): GroupRow[] =>
  [level.parent, level.own].map((key) => {
    const { percent } = groups[key];
    const share = level.showsPercent && percent ? ` ${percent}%` : "";
    return { ...groups[key], label: `${key.toUpperCase()} :${share}` };
  });

export function levelStrip(settlement: WeeklySettlement, level: SettlingLevel): StripFigure[] {
  const { [level.own]: own, [level.parent]: parent } = settlement.groups;
  return [
    stripFigure("Total P&L", level.totals(settlement).result, SIGNS.signed),
    stripFigure("Your Sharing", own.sharing, SIGNS.upline, PROFIT_BELOW_ZERO),
    stripFigure("Net Amount Sharing", parent.sharing, SIGNS.uplinePlusOnly, takeFrom(level.parentWord)),
  ];
}
