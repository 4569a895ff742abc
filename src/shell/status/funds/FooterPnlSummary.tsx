/*
 * Joins two sources into the account's figures: the booked balance from `useBalance` and the live
 * sums of the `summaryPl` tally, which `fundsFigures` combines on each render of `LiveSummary`.
 * The result goes to a row of cells, or below the `sm` breakpoint to a strip that opens a sheet.
 * One `reload` serves the channel's notices, the `positions_changed` signal, the retry button and
 * the sheet, so every path refreshes the same balance.
 */
import { useState } from "react";
import { useAction } from "@/core/api/useAction";
import { OWNER_SPACING, useReloadOnEvent } from "@/core/channel/useReloadOnEvent";
import { UserRole } from "@/core/roles";
import { useSession } from "@/core/session/session";
import { useSignal } from "@/core/signals";
import { sleep } from "@/core/sleep";
import { useBelow } from "@/core/ui/breakpoints";
import { Button } from "@/core/ui/controls/Button";
import { Skeleton } from "@/core/ui/states/Skeleton";
import { toneOf } from "@/core/ui/tones";
import { summaryPl, usePlSums } from "@/core/valuation/tally";
import { useLiveValuation } from "@/core/valuation/useLiveValuation";
import { type Balance, useBalance } from "./balance";
import { FooterPnlStrip } from "./FooterPnlStrip";
import { FooterStatCell } from "./FooterStatCell";
import { FundsSheet } from "./FundsSheet";
import { type FundsFigures, fundsFigures, netOf } from "./figures";
import { NetChip } from "./NetChip";

/** The account's profit and loss, booked and live, and the figures derived from them. */
export function FooterPnlSummary() {
  const { data: balance, isFirst, isLoading, reload } = useBalance();
  const isOwner = useSession(({ role }) => role === UserRole.owner);
  useReloadOnEvent(reload, { delay: 0, spacing: isOwner ? OWNER_SPACING : 0 });
  useSignal("positions_changed", reload);
  // A balance that is present wins over a failed reload, so the message with the retry button
  // appears only when there are no figures to show.
  if (isFirst) return <Placeholders />;
  if (balance) return <LiveSummary balance={balance} reload={reload} />;
  return (
    <span className="flex items-center gap-2 px-3 text-muted">
      Your figures could not be loaded.
      <Button size="small" variant="quiet" busy={isLoading} onClick={reload}>
        Try again
      </Button>
    </span>
  );
}

interface LiveSummaryProps {
  balance: Balance;
  reload: () => Promise<void>;
}

/** Renders on every change of the sums, so that it always agrees with the screen above it. */
function LiveSummary({ balance, reload }: LiveSummaryProps) {
  const role = useSession((session) => session.role);
  const isPhone = useBelow("sm");
  // The positions must go into the same tally that `usePlSums` reads on the next line; with
  // another one the live total would not be that of this balance.
  useLiveValuation(summaryPl, balance.positions);
  const figures = fundsFigures(role, balance, usePlSums(summaryPl));
  return isPhone ? <PhoneSummary figures={figures} reload={reload} /> : <StatCells {...figures} />;
}

/** The icon spins this much longer than the request, so that a press has a visible effect. */
const EXTRA_SPIN = 600;

interface PhoneSummaryProps {
  figures: FundsFigures;
  reload: () => Promise<void>;
}

function PhoneSummary({ figures, reload }: PhoneSummaryProps) {
  const [isOpen, setOpen] = useState(false);
  // The busy state covers both waits, so it lasts for the request plus 600 ms. If `reload`
  // rejects, the extra wait is skipped.
  const [reloadWithSpin, isReloading] = useAction(async () => {
    await reload();
    await sleep(EXTRA_SPIN);
  });
  return (
    <>
      <FooterPnlStrip figures={figures} onOpen={() => setOpen(true)} />
      <FundsSheet
        open={isOpen}
        onClose={() => setOpen(false)}
        figures={figures}
        reload={reloadWithSpin}
        isReloading={isReloading}
      />
    </>
  );
}

/**
 * Two of the widths are equal, so the index is the key; the list is fixed and never reordered.
 */
const Placeholders = () => (
  <span role="status" aria-label="Loading" className="flex items-center gap-4 px-3">
    {["w-16", "w-14", "w-20", "w-16"].map((width, index) => (
      <Skeleton key={index} className={width} />
    ))}
  </span>
);

/**
 * "Self P/L" gets the share as it is but the tone of its negation. The cell drops the sign of a
 * figure in a buy or sell tone, so a live share of -20 reads 20.00 in the buy tone.
 */
function StatCells(figures: FundsFigures) {
  const { role, interest } = figures;
  // An undefined role gets the upline's cells, and `netOf` treats it as an upline too, so cells
  // and chip agree.
  const isClient = role === UserRole.client;
  // `amount` carries no sign, which is why the chip's label has to say profit or loss. For an
  // upline with 50 booked and a live share of -20, the gain is -(-20 - 50) = 70, shown as "Net
  // Profit : 70.00".
  const { isProfit, amount } = netOf(figures);
  return (
    <div className="flex items-center divide-x divide-line">
      <FooterStatCell label="Booked P/L" value={figures.booked} tone={toneOf(figures.booked)} />
      {/* Interest is a cost for a client and income for the uplines. */}
      {interest > 0 && <FooterStatCell label="Interest" value={interest} tone={isClient ? "sell" : "buy"} />}
      {isClient ? (
        <>
          <FooterStatCell label="Live P/L" value={figures.total} tone={toneOf(figures.total)} />
          <FooterStatCell label="Equity" value={figures.equity} tone="brand" />
          <FooterStatCell label="Credit" value={figures.credit} />
          <FooterStatCell label="Margin Used" value={figures.margins} />
          <FooterStatCell label="Free Margin" value={figures.freeMargin} />
          <FooterStatCell label="Margin Level" value={figures.creditCover} isPercent />
        </>
      ) : (
        <>
          <FooterStatCell label="Self-Booked" value={figures.sharing} tone={toneOf(figures.sharing)} />
          <FooterStatCell label="Live P/L" value={figures.total} tone={toneOf(figures.total)} />
          <FooterStatCell label="Self P/L" value={figures.netAdminPF} tone={toneOf(-figures.netAdminPF)} />
        </>
      )}
      {/* The net result stays in view when the figures scroll. */}
      <span className="sticky right-0 shrink-0 bg-surface px-1.5 py-0.5 lg:pr-0 lg:pl-2.5">
        <NetChip
          isProfit={isProfit}
          label={`Net ${isProfit ? "Profit" : "Loss"} :`}
          amount={amount}
          className="justify-between lg:min-w-36"
        />
      </span>
    </div>
  );
}
