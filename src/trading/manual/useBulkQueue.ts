import { useEffect, useRef, useState } from "react";
import { type BatchResult, requireAllDone, runBatch } from "@/core/api/batch";
import { explain, SessionOver, UnknownOutcome } from "@/core/api/request";
import { useSubmit } from "@/core/api/submit";
import { counted } from "@/core/format/text";
import { failureText, text } from "@/core/read";
import { accountOf } from "@/core/session/session";
import { sleep } from "@/core/sleep";
import { toast } from "@/core/toast";
import { amountOf } from "../order/quantity";
import { useContractLimits } from "../order/useContract";
import { type ManualTrade, placeManualTrade, type TradeClient, type TradeTarget, tradeText } from "./actions";

const PAUSE = 500;
/** How long the results of a run without failures stay. */
const RESULTS_TIME = 2000;

export interface BulkTradeRow extends ManualTrade {
  id: number;
}

export interface BulkResult {
  row: BulkTradeRow;
  status: "success" | "failed" | "unknown";
  message: string;
}

export interface BulkProgress {
  current: number;
  total: number;
  status: string;
}

function failedResult(row: BulkTradeRow, failure: unknown): BulkResult {
  const message = explain(failure, { refused: "Failed", network: failureText(failure) || "Error" });
  return { row, status: failure instanceof UnknownOutcome ? "unknown" : "failed", message };
}

function reportRun(result: BatchResult<BulkTradeRow>): void {
  const { done, failed, unknown, unsent } = result;
  if (done.length > 0)
    toast.success(
      `${done.length} trades placed successfully!${failed.length > 0 ? ` ${failed.length} failed.` : ""}`,
    );
  else if (unknown.length + unsent.length === 0) toast.error("All trades failed to place.");
  if (unsent.length > 0) toast.warning(`The run stopped: ${unsent.length} trades were not sent.`);
  if (unknown.length > 0)
    requireAllDone(result, (placed, total) => `Placed ${placed} of ${total} trades`, tradeText);
}

const isInDoubt = ({ failure }: { failure: unknown }): boolean =>
  failure instanceof SessionOver && failure.mayHavePassed;

/** Names what a run has not placed, or not for certain, until somebody has read it. */
function tellUnplaced({ failed, unsent }: BatchResult<BulkTradeRow>, client: string, account: string): void {
  const refused = failed.filter((one) => !isInDoubt(one));
  const unplaced = [
    ...refused.map(({ item, failure }) => `${tradeText(item)}: ${failedResult(item, failure).message}`),
    ...unsent.map(tradeText),
  ];
  const inDoubt = failed.filter(isInDoubt).map(({ item }) => `May have been placed: ${tradeText(item)}`);
  if (unplaced.length + inDoubt.length === 0) return;
  const message =
    unplaced.length > 0
      ? `Not placed for ${client}: ${counted(unplaced.length, "trade")}`
      : `Look at the trades of ${client}`;
  toast.warning(message, {
    detail: [...unplaced, ...inDoubt].join("\n"),
    duration: Number.POSITIVE_INFINITY,
    account,
  });
}

/**
 * The queue of manual trades. A row leaves it as soon as it was placed or may have been, so it can never be sent twice;
 * refused rows stay. `onFinished` is called at the end of a run without failures.
 */
export function useBulkQueue(onFinished: () => void, account: TradeClient | undefined) {
  const [queued, setRows] = useState<readonly BulkTradeRow[]>([]);
  // The queue takes the place of the form, so no more than one row comes from there.
  const fromForm = queued.find(({ entered }) => entered);
  const symbolId = fromForm?.symbol?.symbolId;
  const terms = useContractLimits({ symbolId }, account !== undefined, account?.id, true);
  const { lotSize } = terms;
  const rows = queued.map((row) =>
    row.entered ? { ...row, quantity: amountOf(row.entered, lotSize)?.units ?? 0, lotSize } : row,
  );
  const [results, setResults] = useState<readonly BulkResult[]>([]);
  const [progress, setProgress] = useState<BulkProgress>();
  /** True from the end of a run without failures until its results are cleared. */
  const [isFinishing, setFinishing] = useState(false);
  const isRunning = progress !== undefined;
  const [submit, isSending] = useSubmit(`manual-trades:${account?.id}`);
  /** A run that was left goes on, and the next trade for the same account waits for it. */
  const isWaiting = isSending && !isRunning;
  const lastId = useRef(0);
  const finishTimer = useRef<ReturnType<typeof setTimeout>>(undefined);

  /** Whether the screen that shows the results is gone. */
  const isLeft = useRef(false);
  useEffect(() => {
    isLeft.current = false;
    return () => {
      isLeft.current = true;
    };
  }, []);

  const remove = (row: BulkTradeRow) => setRows((all) => all.filter(({ id }) => id !== row.id));

  /** An unknown outcome stays listed until the user clears it. */
  const dropResults = () => {
    clearTimeout(finishTimer.current);
    setFinishing(false);
    setResults((shown) => shown.filter(({ status }) => status === "unknown"));
  };

  const clearResults = () => {
    dropResults();
    setResults([]);
  };

  const record = (result: BulkResult) => {
    setResults((shown) => [...shown, result]);
    if (result.status !== "failed") remove(result.row);
  };

  const place = async (row: BulkTradeRow, target: TradeTarget) => {
    const current = rows.indexOf(row) + 1;
    const total = rows.length;
    setProgress({ current, total, status: `Processing ${row.name}... (${current}/${total})` });
    try {
      const answer = await placeManualTrade(row, target);
      record({ row, status: "success", message: text(answer.message) || "Placed" });
    } catch (failure) {
      record(failedResult(row, failure));
      throw failure;
    } finally {
      if (current < total) await sleep(PAUSE);
    }
  };

  const send = async (target: TradeTarget) => {
    dropResults();
    const sender = accountOf();
    let batch: BatchResult<BulkTradeRow> = { done: [], failed: [], unknown: [], unsent: rows };
    try {
      await runBatch(rows, (row) => place(row, target), {
        atOnce: 1,
        onProgress: (now) => {
          batch = now;
        },
      });
    } finally {
      setProgress(undefined);
      if (isLeft.current) tellUnplaced(batch, account?.label ?? "", sender);
    }
    if (batch.done.length === rows.length) {
      onFinished();
      setFinishing(true);
      finishTimer.current = setTimeout(dropResults, RESULTS_TIME);
    }
    reportRun(batch);
    return {};
  };
  const run = (target: TradeTarget) =>
    submit(() => send(target), {
      what: `Place ${counted(rows.length, "trade")} for ${account?.label}`,
      where: `the trades of ${account?.label}`,
    });

  return {
    rows,
    /** False until the lot size is known, if a row is counted by it: the chosen account's, or before that the symbol's. */
    isCounted: !fromForm || terms.isLotSizeFinal,
    results,
    progress,
    isRunning,
    isWaiting,
    /** The queue is shown in place of the form. */
    isShown: rows.length > 0 || isRunning || isWaiting || isFinishing,
    run,
    remove,
    add(trades: readonly ManualTrade[]) {
      const added = trades.map((trade) => ({ ...trade, id: ++lastId.current }));
      setRows((all) => [...all, ...added]);
    },
    clearResults,
    clear() {
      clearResults();
      setRows([]);
    },
  };
}
