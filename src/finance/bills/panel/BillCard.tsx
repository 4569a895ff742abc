/*
 * Renders one weekly bill as a card: the week and its state, a set of figure tiles, the net result
 * and a download button. The names and figures arrive ready from namesOnScreen and cardFigures, so
 * the card only lays them out and fills in missing names. To change an amount, its tone or its
 * wording, start in cardFigures.
 */
import { CalendarDays } from "lucide-react";
import { cx } from "@/core/ui/cx";
import { Badge } from "@/core/ui/display/Badge";
import { TONE_TEXT } from "@/core/ui/tones";
import { SharingBrokersInline } from "../../sharing/summaries";
import { namesOnScreen } from "../bills";
import { type BillProps, DownloadButton } from "./buttons";
import { type CardFigure, cardFigures } from "./card-figures";

/**
 * The same bill and form go to the figures and to the download button, so the card and its
 * document describe the same level.
 */
export function BillCard({ bill, form }: BillProps) {
  const { level } = form;
  // Either name may be empty. The handle then falls back to the level's word in capitals, and the
  // footer to "Billing Statement" for a user or to the level's word followed by "Statement".
  const { name, username } = namesOnScreen(bill.owner, level);
  // The titles of the tiles serve as their React keys, so they must differ within one bill. The
  // net tone colours the amount, the badge text and its dot, which takes the current text colour.
  const { tiles, net } = cardFigures(bill, form);
  return (
    <div className="grid grid-cols-1 gap-2.5">
      <header className="grid grid-cols-1 gap-1">
        <div className="flex flex-wrap items-center gap-x-2 gap-y-1">
          <CalendarDays aria-hidden="true" className="size-4 text-brand" />
          <h3 className="mr-auto font-semibold text-dense">{bill.weekRange}</h3>
          {bill.isCurrent ? <Badge tone="buy">Current Cycle</Badge> : <Badge>Settled</Badge>}
        </div>
        <SharingBrokersInline brokers={bill.sharingBrokers} />
        <p className="flex items-center justify-between gap-3 text-2xs text-muted">
          <span className="shrink-0">Invoice Block #{bill.id}</span>
          <span className="truncate font-semibold uppercase">@{username || level.word.toUpperCase()}</span>
        </p>
      </header>
      <dl className="flex flex-wrap gap-2">
        {tiles.map((tile) => (
          <Tile key={tile.title} {...tile} />
        ))}
      </dl>
      <div className="flex flex-wrap items-center justify-between gap-x-3 rounded-lg border border-line px-2.5 py-2">
        <div>
          <p className="font-medium text-2xs text-muted">{net.title}</p>
          <p className={cx("flex items-center gap-1.5 font-semibold text-xs", TONE_TEXT[net.tone])}>
            <span className="size-1.5 rounded-full bg-current" />
            {net.badge}
          </p>
        </div>
        <p className={cx("font-bold text-base tabular-nums", TONE_TEXT[net.tone])}>{net.amount}</p>
      </div>
      <footer className="flex items-center justify-between gap-3">
        <span className="truncate text-muted text-xs">
          {name || `${level.key === "user" ? "Billing" : level.word} Statement`}
        </span>
        <DownloadButton bill={bill} form={form} />
      </footer>
    </div>
  );
}

/** Two to a row; a tile whose amount needs more room takes a row of its own. */
function Tile({ title, badge, amount, tone, badgeTone = tone, note }: CardFigure) {
  // A basis of 40% lets two tiles share a row, as three would need 120%. Tiles also grow, so a
  // last one left alone fills the whole width. The badge takes the amount's tone unless it is
  // given its own, and an empty note adds no element.
  return (
    <div className="flex flex-[1_1_40%] flex-col justify-between gap-1 rounded-lg bg-page p-2">
      <dt className="flex flex-col items-start justify-between gap-0.5 font-medium text-2xs text-muted sm:flex-row sm:items-center">
        {title}
        <Badge tone={badgeTone}>{badge}</Badge>
      </dt>
      <dd className={cx("font-semibold text-sm tabular-nums", TONE_TEXT[tone])}>
        {amount}
        {note && <span className="font-normal text-muted text-xs"> {note}</span>}
      </dd>
    </div>
  );
}
