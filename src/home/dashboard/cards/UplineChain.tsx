/*
 * Shows the accounts of a row as pairs of level tag and name, with arrows between them. The role
 * in the session decides which levels uplineChain returns, so two viewers can see different chains
 * for the same row.
 */
import type { ChainedRow } from "@/core/accounts/chain";
import type { LevelKey } from "@/core/accounts/levels";
import { useSession } from "@/core/session/session";
import { Tag } from "./Tag";
import { uplineChain } from "./uplines";

/**
 * Typed by LevelKey, so a new level does not compile until it has a tint here.
 */
const TINTS: Record<LevelKey, string> = {
  admin: "bg-purple-500/10 text-purple-700 dark:text-purple-300",
  super: "bg-sky-500/10 text-sky-800 dark:text-sky-300",
  master: "bg-amber-500/10 text-amber-800 dark:text-amber-300",
  broker: "bg-emerald-500/10 text-emerald-800 dark:text-emerald-300",
  user: "bg-brand/5 text-brand",
};

export function UplineChain({ row }: { row: ChainedRow }) {
  const chain = uplineChain(
    row,
    useSession(({ role }) => role),
  );
  // A chain with a single name comes back empty; returning null then leaves no empty line in the
  // card's grid.
  if (chain.length === 0) return null;
  return (
    <p className="flex min-w-0 flex-wrap items-center gap-1 text-2xs text-muted">
      {chain.map(({ level, username }, index) => (
        <span key={level.key} className="flex min-w-0 items-center gap-1">
          <Tag tint={TINTS[level.key]}>{level.word}</Tag>
          <span className="truncate">{username}</span>
          {index < chain.length - 1 && <span aria-hidden="true">›</span>}
        </span>
      ))}
    </p>
  );
}
