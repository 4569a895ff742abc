/*
 * Offers two triggers for downloading a batch of bills one after another: a full button with a
 * count and a compact icon. Both ask the user which bills to take before the run starts. The state
 * of the run sits in the shared `batchRun` store, so either one shows a run that the other began.
 */
import { Download } from "lucide-react";
import { useStore } from "zustand";
import { useIsNarrow } from "@/core/ui/breakpoints";
import { Button } from "@/core/ui/controls/Button";
import { IconButton } from "@/core/ui/controls/IconButton";
import { Spinner } from "@/core/ui/states/Spinner";
import type { WeeklyBill } from "../bills";
import { askWhichBills } from "./BatchSelection";
import { batchRun, downloadAllCurrentBills } from "./batch-run";

interface BatchProps {
  batch: readonly WeeklyBill[];
}

/**
 * A falsy answer from the question means that nothing is started.
 */
async function startBatch(batch: readonly WeeklyBill[]): Promise<void> {
  const chosen = await askWhichBills(batch);
  if (chosen) await downloadAllCurrentBills(chosen);
}

/**
 * Follows the whole store, as its text changes with each step. Until progress exists, a running
 * batch still shows the plain label.
 */
export function BatchButton({ batch }: BatchProps) {
  const { isRunning, progress } = useStore(batchRun);
  const label = useIsNarrow() ? "Download All (1 by 1)" : "DOWNLOAD ALL (1 BY 1)";
  return (
    <Button
      variant="primary"
      title={`Download all current week bills 1 by 1 for all users (${batch.length} found)`}
      icon={<Download aria-hidden="true" className="size-4" />}
      busy={isRunning}
      disabled={batch.length === 0}
      onClick={() => startBatch(batch)}
    >
      {isRunning && progress ? (
        `Downloading (${progress.current}/${progress.total})...`
      ) : (
        <>
          {label}
          <span className="rounded-full bg-current/20 px-1.5 text-xs tabular-nums">{batch.length}</span>
        </>
      )}
    </Button>
  );
}

export function BatchIconButton({ batch }: BatchProps) {
  // Selects the flag alone, so progress steps do not redraw the icon.
  const isRunning = useStore(batchRun, (state) => state.isRunning);
  return (
    <IconButton
      label={`Download All Current Bills (1 by 1) • ${batch.length} Users`}
      className="align-middle text-brand!"
      disabled={isRunning || batch.length === 0}
      onClick={() => startBatch(batch)}
    >
      {isRunning ? <Spinner /> : <Download />}
    </IconButton>
  );
}
