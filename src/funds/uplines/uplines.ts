import { type ChainedRow, type HierarchyChain, readChain } from "@/core/accounts/chain";
import type { LevelChoices } from "@/core/accounts/filter/model";
import type { BankFields, FundFields } from "@/core/api/records";
import { text } from "@/core/read";

export const UPLINES = ["admin", "super", "master"] as const;

/** The backend writes a missing text as "—". */
export const readText = (value: unknown): string => (value === "—" ? "" : text(value));

const readName = (value: unknown): string => (text(value) === "0" ? "" : readText(value));

/** In banks and fund requests, an upline's user name may come as `admin`, `super` or `master`. */
export function readUplines(row: BankFields | FundFields): HierarchyChain {
  const chain = { ...readChain(row) };
  for (const key of UPLINES) {
    const { id, username, name } = chain[key];
    chain[key] = { id, username: readName(username) || readName(row[key]), name: readName(name) };
  }
  return chain;
}

export const uplineUsernames = ({ chain }: ChainedRow): string[] => UPLINES.map((key) => chain[key].username);

export const isUnder = ({ chain }: ChainedRow, choices: LevelChoices): boolean =>
  UPLINES.every((key) => !choices[key] || choices[key].id === chain[key].id);

/** The account whose records are requested: the lowest one chosen. */
export const deepestChoice = (choices: LevelChoices): string | undefined =>
  (choices.master ?? choices.super ?? choices.admin)?.id;
