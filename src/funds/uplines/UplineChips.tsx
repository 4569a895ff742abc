import { AccountLink } from "@/core/accounts/AccountLink";
import type { HierarchyChain } from "@/core/accounts/chain";
import { LEVEL, levelsBelow } from "@/core/accounts/levels";
import { useSession } from "@/core/session/session";
import { UPLINES } from "./uplines";

interface UplineChipsProps {
  chain: HierarchyChain;
  /** Shows the master to a master too. By default only levels below the viewer get a chip. */
  alwaysMaster?: boolean;
  /** An upline without a name is shown by its id. */
  idAsName?: boolean;
}

export function UplineChips({ chain, alwaysMaster, idAsName }: UplineChipsProps) {
  const role = useSession((session) => session.role);
  return UPLINES.map((key) => {
    const name = chain[key].username || (idAsName && chain[key].id);
    const isShown = levelsBelow(role).includes(LEVEL[key]) || (alwaysMaster && key === "master");
    if (!name || !isShown) return null;
    return (
      <AccountLink
        key={key}
        account={chain[key]}
        level={LEVEL[key]}
        className="rounded border border-line bg-well px-1.5 py-0.5 text-2xs font-medium text-muted"
      >
        {LEVEL[key].word}: {name}
      </AccountLink>
    );
  });
}
