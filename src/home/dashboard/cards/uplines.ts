import { accountAt, type ChainedRow } from "@/core/accounts/chain";
import { type Level, levelsBelow } from "@/core/accounts/levels";

export interface NamedLevel {
  level: Level;
  id: string;
  username: string;
}

/** The row's accounts that the viewer may see, from the top down to the client. */
export const visibleAccounts = (row: ChainedRow, role: number | undefined): NamedLevel[] =>
  levelsBelow(role)
    .map((level) => ({ level, ...accountAt(row, level.key) }))
    .filter(({ username }) => username);

/** The same with every name once; empty when a single name is left, which the card already shows. */
export function uplineChain(row: ChainedRow, role: number | undefined): NamedLevel[] {
  const chain = visibleAccounts(row, role).filter(
    ({ username }, index, all) => all.findIndex((other) => other.username === username) === index,
  );
  return chain.length > 1 ? chain : [];
}
