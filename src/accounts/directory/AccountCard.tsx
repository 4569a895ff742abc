/*
 * Lays out an account as a card for phones and supplies the pieces that its callers put into it.
 * `AccountCard` fixes the arrangement and places the two status switches itself, while heading,
 * edit control, uplines and figures come in ready made. `EditIcon` fits the edit slot, and
 * `resultFigure` and `trendFigure` build entries for the figures. The switches read
 * `SwitchesContext`, so a card must be rendered inside its provider.
 */
import { Pencil, TrendingDown, TrendingUp } from "lucide-react";
import type { ReactNode } from "react";
import { openWorkspace } from "@/core/accounts/AccountLink";
import { roundTo } from "@/core/format/numbers";
import { useSession } from "@/core/session/session";
import { IconButton } from "@/core/ui/controls/IconButton";
import { CardFields } from "@/core/ui/display/CardFields";
import type { Figure } from "@/core/ui/display/figures";
import { toneOf } from "@/core/ui/tones";
import { AccountStatusToggle } from "./AccountStatusToggle";
import type { AccountRow } from "./account-row";
import { moneyText } from "./cells";

interface AccountCardProps {
  account: AccountRow;
  heading: ReactNode;
  badge?: ReactNode;
  edit: ReactNode;
  uplines: ReactNode;
  /**
   * Shown two to a row, in the order given.
   */
  figures: readonly Figure[];
  footer?: ReactNode;
  /**
   * Already formatted by the caller; an empty text shows as "-".
   */
  created: string;
}

/** The layout of every account card on phones. */
export function AccountCard(props: AccountCardProps) {
  const { account, heading, badge, edit, uplines, figures, footer, created } = props;
  return (
    <div className="grid grid-cols-1 gap-2.5">
      <div className="flex items-center gap-2">
        <h2 className="min-w-0 truncate font-semibold text-sm uppercase">{heading}</h2>
        {badge}
        <span className="ml-auto flex shrink-0">{edit}</span>
      </div>
      <div className="flex gap-2">
        <AccountStatusToggle account={account} flag="STATUS" />
        <AccountStatusToggle account={account} flag="ONLY_SQ" />
      </div>
      <div className="flex flex-wrap gap-1.5 uppercase empty:hidden">{uplines}</div>
      <CardFields fields={figures} perRow={2} />
      <div className="flex flex-wrap items-center gap-x-3 gap-y-1 border-line border-t pt-2 text-muted text-xs">
        {footer}
        <span className="ml-auto tabular-nums">Created: {created || "-"}</span>
      </div>
    </div>
  );
}

interface EditIconProps {
  account: AccountRow;
  label: string;
  /** A view-only login sees the button disabled; by default it gets none. */
  alwaysShown?: boolean;
}

export function EditIcon({ account, label, alwaysShown }: EditIconProps) {
  // Read before the early return below, because hooks must run in the same order on every render.
  const viewOnly = useSession((session) => session.viewOnly);
  if (viewOnly && !alwaysShown) return null;
  return (
    <IconButton
      label={label}
      className="-m-2.5"
      disabled={viewOnly}
      onClick={() => openWorkspace(account.id)}
    >
      <Pencil />
    </IconButton>
  );
}

/** A profit or loss in its colour; 0 counts as a profit. */
export const resultFigure = (label: string, amount: number | undefined): Figure => ({
  label,
  value: moneyText(amount),
  tone: toneOf(roundTo(amount ?? 0)),
});

/** The same with an upward or downward mark. */
export function trendFigure(label: string, amount: number | undefined): Figure {
  // Reuses the rounded tone, so the mark and the colour cannot disagree.
  const figure = resultFigure(label, amount);
  // Any tone other than "buy" gets the downward mark. A missing amount is toned as 0, which counts
  // as a profit, and so points upward.
  const Icon = figure.tone === "buy" ? TrendingUp : TrendingDown;
  const value = (
    <span className="flex items-center gap-1">
      <Icon aria-hidden="true" className="size-3.5 shrink-0" />
      {figure.value}
    </span>
  );
  // `value` has to follow the spread, or the plain text from `resultFigure` would replace the
  // version with the mark.
  return { ...figure, value };
}
