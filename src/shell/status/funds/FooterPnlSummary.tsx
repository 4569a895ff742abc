import { useLayoutEffect, useState } from "react";
import { useAction } from "@/core/api/useAction";
import { concernsMe, useReloadOnEvent } from "@/core/channel/useReloadOnEvent";
import { useBelow } from "@/core/device/useBelow";
import { UserRole } from "@/core/roles";
import { getSession, useSession } from "@/core/session/session";
import { useSignal } from "@/core/signals";
import { Button } from "@/core/ui/Button";
import { Skeleton } from "@/core/ui/Skeleton";
import type { ValuedPosition } from "@/core/valuation/positions";
import { type PnlSums, summaryPl } from "@/core/valuation/tally";
import { valuePositions } from "@/core/valuation/useLiveValuation";
import { useBalance } from "./balance";
import { FooterPnlStrip } from "./FooterPnlStrip";
import { FooterStatCell } from "./FooterStatCell";
import { FundsSheet } from "./FundsSheet";
import { type FundsFigures, fundsFigures, netOf } from "./figures";
import { NetChip } from "./NetChip";

const NONE: readonly ValuedPosition[] = [];
/** The icon turns at least this much longer than the request, so that a press is seen to do something. */
const LAST_TURN = 600;

/** The top owner is named by every notice of the whole house: his summary would never stop loading. */
const concernsSummary = (notice: unknown): boolean =>
  getSession().role !== UserRole.owner && concernsMe(notice);

/** Quick enough to follow a market, slow enough to read. */
const BEAT = 500;

/** What the open positions have won by now. Another list is drawn together with its own result. */
function useLiveResult(positions: readonly ValuedPosition[]): PnlSums {
  const [sums, setSums] = useState(summaryPl.shownSums);
  useLayoutEffect(() => {
    const read = () => setSums(summaryPl.shownSums());
    const stop = valuePositions(summaryPl, positions);
    read();
    const timer = setInterval(read, BEAT);
    return () => {
      clearInterval(timer);
      stop();
    };
  }, [positions]);
  return sums;
}

/** The account's profit and loss, booked and live, with what follows from them. */
export function FooterPnlSummary() {
  const role = useSession((session) => session.role);
  const isPhone = useBelow(640);
  const [isOpen, setOpen] = useState(false);
  const { data: balance, isFirst, isLoading, reload } = useBalance();
  useReloadOnEvent(reload, { delay: 0, concerns: concernsSummary });
  useSignal("positions_changed", reload);
  const live = useLiveResult(balance?.positions ?? NONE);
  const [reloadSeen, isReloading] = useAction(async () => {
    await reload();
    await new Promise((resolve) => setTimeout(resolve, LAST_TURN));
  });

  if (isFirst) return <Placeholders />;
  if (!balance) {
    return (
      <span className="flex items-center gap-2 px-3 text-muted">
        Your figures could not be loaded.
        <Button size="small" variant="quiet" busy={isLoading} onClick={reload}>
          Try again
        </Button>
      </span>
    );
  }
  const figures = fundsFigures(role, balance, live);
  if (!isPhone) return <StatCells {...figures} />;
  return (
    <>
      <FooterPnlStrip figures={figures} onOpen={() => setOpen(true)} />
      <FundsSheet
        open={isOpen}
        onClose={() => setOpen(false)}
        figures={figures}
        reload={reloadSeen}
        isReloading={isReloading}
      />
    </>
  );
}

const Placeholders = () => (
  <span role="status" aria-label="Loading" className="flex items-center gap-4 px-3">
    {["w-16", "w-14", "w-20", "w-16"].map((width, index) => (
      <Skeleton key={index} className={width} />
    ))}
  </span>
);

function StatCells(figures: FundsFigures) {
  const { role, interest } = figures;
  const { isProfit, amount } = netOf(figures);
  return (
    <div className="flex items-center divide-x divide-line">
      <FooterStatCell label="Booked P/L" value={figures.booked} tone="pl" />
      {interest > 0 && <FooterStatCell label="Interest" value={interest} tone="interest" role={role} />}
      {role === UserRole.client ? (
        <>
          <FooterStatCell label="Live P/L" value={figures.total} tone="pl" />
          <FooterStatCell label="Equity" value={figures.equity} tone="primary" />
          <FooterStatCell label="Credit" value={figures.credit} />
          <FooterStatCell label="Margin Used" value={figures.margins} />
          <FooterStatCell label="Free Margin" value={figures.freeMargin} />
          <FooterStatCell label="Margin Level" value={figures.marginLevel} isPercent />
        </>
      ) : (
        <>
          <FooterStatCell label="Self-Booked" value={figures.sharing} tone="pl" />
          <FooterStatCell label="Live P/L" value={figures.total} tone="pl" />
          <FooterStatCell label="Self P/L" value={figures.netAdminPF} tone="selfpl" />
        </>
      )}
      <span className="shrink-0 pl-2.5">
        <NetChip isProfit={isProfit} label={`Net ${isProfit ? "Profit" : "Loss"} :`} amount={amount} />
      </span>
    </div>
  );
}
