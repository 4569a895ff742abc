/*
 * Shows a role as a small coloured tag, using the tree level found for that role.
 */
import { cx } from "../ui/cx";
import { TONE_TINT } from "../ui/tones";
import { type LevelKey, levelOf } from "./levels";

/**
 * Typed by `LevelKey`, so a newly added level fails to compile until it has a tint.
 */
export const LEVEL_TINT: Record<LevelKey, string> = {
  admin: TONE_TINT.sell,
  super: TONE_TINT.purple,
  master: TONE_TINT.blue,
  broker: "bg-emerald-500/10 text-emerald-700 dark:text-emerald-300",
  user: "bg-cyan-500/10 text-cyan-800 dark:text-cyan-300",
};

/** `fallback` names a role that is no level of the account tree. */
export function RoleBadge({ role, fallback = "Member" }: { role: number | undefined; fallback?: string }) {
  // Without a matching level the tag takes the neutral tint and the `fallback` text.
  const level = levelOf(role);
  return (
    <span
      className={cx(
        "shrink-0 rounded px-1.5 py-0.5 font-semibold text-3xs uppercase",
        level ? LEVEL_TINT[level.key] : TONE_TINT.neutral,
      )}
    >
      {level?.word ?? fallback}
    </span>
  );
}
