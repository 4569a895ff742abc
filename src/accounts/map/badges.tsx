/*
 * Small display pieces for an account: its role as an icon or a label, its status and its profit
 * or loss. Colours come from ROLE_STYLES for roles and from the shared tones for the other two, so
 * the views that use these pieces agree with each other.
 */
import type { LevelKey } from "@/core/accounts/levels";
import { formatMoney, roundTo } from "@/core/format/numbers";
import { cx } from "@/core/ui/cx";
import { TONE_TEXT, TONE_TINT, toneOf } from "@/core/ui/tones";
import { type HierarchyNode, statusText } from "./hierarchy";
import { ROLE_STYLES } from "./role-styles";

/**
 * The chosen state replaces the role's colours instead of adding to them. The icon is hidden from
 * screen readers, so the role has to be given in text elsewhere.
 */
export function RoleIcon({ level, isChosen }: { level: LevelKey; isChosen?: boolean }) {
  const { Icon, text, badge } = ROLE_STYLES[level];
  return (
    <span
      aria-hidden="true"
      className={cx(
        "grid size-8 shrink-0 place-items-center rounded-lg",
        isChosen ? "bg-sky-500 text-white" : cx(text, badge),
      )}
    >
      <Icon className="size-4" />
    </span>
  );
}

const PILL =
  "inline-flex shrink-0 items-center gap-1 whitespace-nowrap rounded px-1.5 py-0.5 font-semibold text-3xs";

export function RoleLabel({ level }: { level: LevelKey }) {
  const { label, text, badge } = ROLE_STYLES[level];
  return <span className={cx(PILL, "uppercase", text, badge)}>{label}</span>;
}

/**
 * Only status 1 gets the "buy" tone and the dot. A status of 0, 2 or undefined gets "sell", in
 * step with the wording of statusText.
 */
export const StatusPill = ({ node }: { node: HierarchyNode }) => (
  <span className={cx(PILL, TONE_TINT[node.status === 1 ? "buy" : "sell"])}>
    {node.status === 1 && <span className="size-1.5 rounded-full bg-current motion-safe:animate-pulse" />}
    {statusText(node)}
  </span>
);

/**
 * Rounding comes first, so a tiny result that rounds to zero takes the tone of zero and not that
 * of its sign.
 */
export const resultTone = ({ profitLoss = 0 }: HierarchyNode) => toneOf(roundTo(profitLoss));

export const Result = ({ node }: { node: HierarchyNode }) => (
  <span className={TONE_TEXT[resultTone(node)]}>{formatMoney(node.profitLoss ?? 0)}</span>
);
