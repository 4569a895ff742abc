/*
 * Renders one square-off as a row: client, result and time, then the chain of accounts. The card
 * writes the sign itself and leaves the figure to formatMagnitude. A result of 0 gets "+" and the
 * buy edge, because just the values below zero count as a loss there; the colour of the figure
 * follows toneOf instead.
 */
import { formatTime } from "@/core/format/dates";
import { formatMagnitude } from "@/core/format/numbers";
import { cx } from "@/core/ui/cx";
import { TONE_TEXT, toneOf } from "@/core/ui/tones";
import type { SquareOffLogEntry } from "../summary";
import { UplineChain } from "./UplineChain";

export function SquareOffLogCard({ entry }: { entry: SquareOffLogEntry }) {
  const { client, pnl, time } = entry;
  return (
    <div className={cx("grid gap-1 border-l-3 py-2 pr-3 pl-2.5", pnl < 0 ? "border-sell" : "border-buy")}>
      <p className="flex min-w-0 flex-wrap items-baseline gap-x-2 text-dense">
        <span className="min-w-0 flex-[1_1_6rem] truncate font-semibold">
          {client.username || "---"}{" "}
          {client.name && <span className="font-normal text-muted">({client.name})</span>}
        </span>
        <span className={cx("font-semibold", TONE_TEXT[toneOf(pnl)])}>
          {pnl < 0 ? "-" : "+"} {formatMagnitude(pnl)}
        </span>
        <span className="text-2xs text-muted">{formatTime(time, "DD MMM HH:mm") || "---"}</span>
      </p>
      <UplineChain row={entry} />
    </div>
  );
}
