import { accountAt } from "@/core/accounts/chain";
import { LEVELS, type Level } from "@/core/accounts/levels";
import { uplineColumns } from "@/core/accounts/upline-columns";
import type { Column } from "@/core/table/columns";
import { type Deal, symbolColumn } from "@/portfolio";

/** The five name columns, each for the roles above its level. `naming` sets the keys that a stored column choice uses. */
export const levelColumns = (naming?: (level: Level) => { key: string; label?: string }): Column<Deal>[] =>
  LEVELS.flatMap((level) =>
    uplineColumns<Deal>([level]).map((column) => ({
      ...column,
      ...naming?.(level),
      width: level.key === "user" ? 92 : 64,
      roles: level.viewers,
      cell: (row) => <span className="uppercase">{column.cell?.(row)}</span>,
    })),
  );

/** Not pinned: the name columns come before it. */
export const staffSymbolColumn = (expiryPattern: string): Column<Deal> => ({
  ...symbolColumn(expiryPattern),
  width: 104,
  pinned: false,
});

/** A list's search matches these besides the symbol. */
export const levelNames = (deal: Deal): string[] => LEVELS.map(({ key }) => accountAt(deal, key).username);

/** A client without a user name goes by its id. */
export const namedById = (deal: Deal): Deal =>
  deal.client.username ? deal : { ...deal, client: { ...deal.client, username: deal.client.id } };
