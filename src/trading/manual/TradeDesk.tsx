import { ClipboardPaste, Trash2 } from "lucide-react";
import type { ReactNode } from "react";
import { Button } from "@/core/ui/controls/Button";
import { Card } from "@/core/ui/display/Card";
import { PageBody } from "@/core/ui/page/Page";
import type { AccountFunds } from "./AccountFigures";
import { PastePanel } from "./PastePanel";
import { QueuedTrades, RunProgress, RunResults } from "./QueueView";
import { TradeForm } from "./TradeForm";
import type { ManualTradeState } from "./useManualTrade";

/** The header buttons that open the paste panel and clear the queue. */
export function QueueButtons({ trade }: { trade: ManualTradeState }) {
  const { queue, variant, isPasting } = trade;
  return (
    <>
      {trade.mayPaste && (
        <Button
          icon={<ClipboardPaste className="size-4" />}
          aria-expanded={isPasting}
          disabled={queue.isRunning}
          onClick={() => trade.setPasting(!isPasting)}
        >
          {variant.texts.paste}
        </Button>
      )}
      {queue.rows.length + queue.results.length > 0 && !queue.isRunning && (
        <Button icon={<Trash2 className="size-4" />} onClick={trade.clearQueue}>
          {variant.texts.clear}
        </Button>
      )}
    </>
  );
}

function submitLabel({ queue: { rows, progress }, isBusy, form }: ManualTradeState): string {
  if (progress) return `Submitting ${progress.current}/${progress.total}...`;
  if (isBusy) return "Processing...";
  return rows.length > 0 ? `Submit All (${rows.length})` : `Place ${form.side.toUpperCase()}`;
}

interface TradeDeskProps {
  trade: ManualTradeState;
  funds: AccountFunds;
  /** Shown above the form. */
  accountCard?: ReactNode;
}

/** The paste panel, the form or the queue, and the submit button. */
export function TradeDesk({ trade, funds, accountCard }: TradeDeskProps) {
  const { queue } = trade;
  return (
    <form
      noValidate
      className="@container mx-auto w-full max-w-7xl shrink-0"
      onSubmit={(event) => {
        event.preventDefault();
        void trade.submitManualTrade();
      }}
    >
      <PageBody>
        <PastePanel trade={trade} />
        {accountCard}
        {queue.progress && <RunProgress {...queue.progress} />}
        {queue.isWaiting && (
          <Card role="status" className="text-sm">
            Trades for {trade.account?.label} are still being sent
          </Card>
        )}
        {queue.results.length > 0 && <RunResults results={queue.results} />}
        {!queue.isShown && <TradeForm trade={trade} funds={funds} />}
        {queue.rows.length > 0 && (
          // Only hidden during a run: a refused password is corrected where it was typed.
          <div className={queue.isRunning ? "hidden" : "contents"}>
            <QueuedTrades trade={trade} />
          </div>
        )}
        <Button
          type="submit"
          size="large"
          variant={queue.isShown ? "primary" : trade.form.side}
          busy={trade.isBusy}
          disabled={!trade.canSubmit}
          // The press must not blur the paste field: that would add trades which the button's label does not count.
          onMouseDown={(event) => event.preventDefault()}
          className="sm:min-w-64 sm:justify-self-end"
        >
          {submitLabel(trade)}
        </Button>
      </PageBody>
    </form>
  );
}
