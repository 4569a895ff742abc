/*
 * Draws one client's settlement as a card for narrow screens: the net amount large at the top,
 * then its breakdown as a list. The net and the list both come from the same settlement through
 * the helpers in figures, and the tone of each figure picks its colour. The net's tone also picks
 * the arrow and the payout or payable badge.
 */
import { ReceiptText, TrendingDown, TrendingUp } from "lucide-react";
import { useBrandStyle } from "@/core/ui/brand-style";
import { cx } from "@/core/ui/cx";
import { Badge } from "@/core/ui/display/Badge";
import { RowCard } from "@/core/ui/display/RowCard";
import { TONE_TEXT, type Tone } from "@/core/ui/tones";
import { periodText } from "../parts";
import type { Statement } from "../useSettlement";
import { signedNet, summaryFigures } from "./figures";

/**
 * summaryFigures pairs these with its figures, so their order matters. They also serve as React
 * keys below and must stay distinct.
 */
const LABELS = ["P&L (M2M)", "Commission (BRK)", "Weekly Interest", "Net Settlement"] as const;

/**
 * Any tone other than "buy" points down. The icon is hidden from screen readers, so the text
 * beside it has to carry the meaning.
 */
function Trend({ tone, className }: { tone: Tone; className: string }) {
  const Icon = tone === "buy" ? TrendingUp : TrendingDown;
  return <Icon aria-hidden="true" className={cx("shrink-0", className)} />;
}

export function ClientSettlementCard({ settlement, period }: Statement) {
  const { tint, accentInk } = useBrandStyle();
  // Kept in one variable so that the amount, its colour, the arrow and the badge cannot contradict
  // each other.
  const net = signedNet(settlement);
  return (
    <RowCard>
      <header className="flex flex-wrap items-center gap-3">
        <span
          className="grid size-10 shrink-0 place-items-center rounded-xl"
          style={{ background: tint(0.12), color: accentInk }}
        >
          <ReceiptText aria-hidden="true" className="size-5" />
        </span>
        <div className="min-w-0 flex-1 basis-44">
          <h2 className="wrap-anywhere font-semibold text-md">{settlement.username || "USER"}</h2>
          <p className="text-muted text-xs">Weekly Settlement Summary</p>
        </div>
        <Badge>{periodText(period, "-")}</Badge>
      </header>
      <div className="my-4 grid justify-items-center gap-2 rounded-xl border border-line px-2 py-5">
        <p className="font-semibold text-2xs text-muted tracking-wide">NET SETTLEMENT AMOUNT</p>
        <p className={cx("flex items-center gap-2 font-bold text-2xl tabular-nums", TONE_TEXT[net.tone])}>
          <Trend tone={net.tone} className="size-6" />
          {net.value}
        </p>
        <Badge tone={net.tone}>{net.tone === "buy" ? "PROFIT PAYOUT" : "LOSS PAYABLE"}</Badge>
      </div>
      <h3 className="font-semibold text-sm">Financial Breakdown</h3>
      <dl className="divide-y divide-line text-sm">
        {summaryFigures(settlement, LABELS).map(({ label, value, tone }, index) => (
          <div key={label} className="flex justify-between gap-3 py-3 last:pb-0">
            <dt className="text-muted">{label}</dt>
            <dd className={cx("flex items-center gap-1.5 font-semibold tabular-nums", TONE_TEXT[tone])}>
              {index === 0 && <Trend tone={tone} className="size-4" />}
              {value}
            </dd>
          </div>
        ))}
      </dl>
    </RowCard>
  );
}
