/*
 * Shows one fund entry as a row that works as a link over its whole area. describeFunds turns the
 * entry into texts, tones and the link's route, and the card lays them out. A receipt, if there is
 * one, takes the place of the arrow and opens in a viewer whose open state belongs to that row
 * alone.
 */
import { ArrowDownLeft, ArrowLeftRight, ArrowUpRight } from "lucide-react";
import { memo, useState } from "react";
import { Link } from "react-router";
import { formatTime } from "@/core/format/dates";
import { PictureViewer } from "@/core/overlay/PictureViewer";
import { cx } from "@/core/ui/cx";
import { TONE_TEXT, TONE_TINT } from "@/core/ui/tones";
import type { FundActivityEntry } from "../summary";
import { describeFunds } from "./fund-texts";
import { Tag } from "./Tag";

const ARROWS = { deposit: ArrowDownLeft, withdrawal: ArrowUpRight, other: ArrowLeftRight };

/**
 * memo skips the render while `entry` is the same object, so a changed entry has to arrive as a
 * new one.
 */
export const FinanceCard = memo(function FinanceCard({ entry }: { entry: FundActivityEntry }) {
  const { username, ledger, receipt, time } = entry;
  const { tone, route, amount, reference, kind, status, statusTone } = describeFunds(entry);
  // Goes by the entry's own kind, one of the keys of ARROWS; the `kind` from describeFunds is what
  // the tag displays.
  const Arrow = ARROWS[entry.kind];
  // The link's ::before stretches over the outer div, the nearest positioned ancestor. Making the
  // link itself `relative` would shrink the clickable area to its own box. The ledger tag is
  // `relative` so that it lies above that layer and its title still appears on hover. A time of 0
  // is shown, as only undefined leaves it out.
  return (
    <div className="relative flex items-center gap-3 px-3 py-2 hover:bg-hover">
      {receipt ? (
        <Receipt src={receipt} />
      ) : (
        <span className={cx("grid size-9 shrink-0 place-items-center rounded-lg", TONE_TINT[tone])}>
          <Arrow aria-hidden="true" className="size-4" />
        </span>
      )}
      <Link to={route} className="grid min-w-0 flex-1 gap-0.5 before:absolute before:inset-0">
        <span className="flex min-w-0 justify-between gap-3 font-semibold text-dense">
          <span className="truncate">{username || "SYSTEM"}</span>
          <span className={cx("whitespace-nowrap", TONE_TEXT[tone])}>{amount}</span>
        </span>
        <span className="flex min-w-0 flex-wrap items-center gap-x-1.5 gap-y-0.5 text-2xs text-muted">
          {reference}
          <Tag tint={TONE_TINT[tone]}>{kind}</Tag>
          {ledger && (
            <Tag
              tint={cx(TONE_TINT.brand, "relative")}
              title={[ledger.remarks, ledger.comment].filter(Boolean).join(" · ")}
            >
              Ledger
            </Tag>
          )}
          <span className={cx("flex min-w-0 items-center gap-1 font-medium", TONE_TEXT[statusTone])}>
            <span className="size-1.5 shrink-0 rounded-full bg-current" />
            <span className="truncate">{status}</span>
          </span>
          {time !== undefined && (
            <span className="whitespace-nowrap">• {formatTime(time, "DD MMM HH:mm")}</span>
          )}
        </span>
      </Link>
    </div>
  );
});

/**
 * Stands beside the link rather than inside it, and z-1 lifts it above the link's layer, so a
 * click opens the picture and does not follow the route.
 */
function Receipt({ src }: { src: string }) {
  const [isOpen, setOpen] = useState(false);
  return (
    <>
      <button
        type="button"
        onClick={() => setOpen(true)}
        className="relative z-1 size-9 shrink-0 cursor-zoom-in overflow-hidden rounded-lg border border-line"
      >
        <img
          src={src}
          alt="Receipt"
          loading="lazy"
          decoding="async"
          referrerPolicy="no-referrer"
          className="size-full object-cover"
        />
      </button>
      <PictureViewer src={isOpen ? src : undefined} alt="Receipt" onClose={() => setOpen(false)} />
    </>
  );
}
