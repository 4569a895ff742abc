import { createStore } from "zustand/vanilla";
import { whileBusy } from "@/core/api/busy";
import { saveFetchedPdf } from "@/core/documents/server-pdf";
import { formatDay } from "@/core/format/periods";
import { onSessionEnd } from "@/core/session/session";
import { sleep } from "@/core/sleep";
import { toast } from "@/core/toast";
import type { WeeklyBill } from "../bills";
import { generateBillPdf } from "./server-bill";

interface Progress {
  /** The number of the bill being saved, from 1. */
  current: number;
  total: number;
  username: string;
  saved: number;
  failed: number;
}

interface BatchState {
  /** Stays true after a stop until the bill in flight is done, so that two runs never overlap. */
  isRunning: boolean;
  progress?: Progress;
}

/** Outside React: a run survives a change of layout or screen, and its steps render no list. */
export const batchRun = createStore<BatchState>(() => ({ isRunning: false }));

/** Browsers drop downloads that follow each other too quickly. */
const PAUSE_MS = 800;
const LINGER_MS = 2500;

interface Run {
  stoppedBy?: "user" | "logout";
}

let run: Run | undefined;

function stop(by: Run["stoppedBy"]): void {
  if (run) run.stoppedBy = by;
  batchRun.setState({ progress: undefined });
}

export const stopBatch = () => stop("user");
onSessionEnd(() => stop("logout"));

/** True only when the file is known to have been saved. */
async function saveBill({ owner, start, end }: WeeklyBill): Promise<boolean> {
  // Without an id the request would name no client, and without dates no week.
  if (!owner.id || !start || !end) return false;
  const name = `Bill_${owner.username || owner.id}_${formatDay(start, "DDMMYY")}_${formatDay(end, "DDMMYY")}.pdf`;
  const outcome = await generateBillPdf(owner.id, { start, end }).then(
    ({ url }) => saveFetchedPdf(url, name),
    () => "failed",
  );
  return outcome === "downloaded" || outcome === "stored";
}

async function saveInTurn(bills: readonly WeeklyBill[], own: Run): Promise<number> {
  const total = bills.length;
  const counts = { saved: 0, failed: 0 };
  for (const [index, bill] of bills.entries()) {
    const step = { current: index + 1, total, username: bill.owner.username || bill.owner.name };
    batchRun.setState({ progress: { ...step, ...counts } });
    counts[(await saveBill(bill)) ? "saved" : "failed"]++;
    if (own.stoppedBy) break;
    batchRun.setState({ progress: { ...step, ...counts } });
    if (step.current < total) await sleep(PAUSE_MS);
    if (own.stoppedBy) break;
  }
  return counts.saved;
}

/** Saves the backend's document of each bill, one after another. A failed bill is counted and the run goes on. */
export async function downloadAllCurrentBills(bills: readonly WeeklyBill[]): Promise<void> {
  if (batchRun.getState().isRunning) return;
  const own: Run = {};
  run = own;
  batchRun.setState({ isRunning: true });
  toast.info(`Starting 1-by-1 download for ${bills.length} user bills...`);
  try {
    const saved = await whileBusy(() => saveInTurn(bills, own));
    const summary = `All done! ${saved} of ${bills.length} current bills downloaded.`;
    if (own.stoppedBy === "user") toast.info("Batch download stopped by user.");
    else if (!own.stoppedBy) toast[saved > 0 ? "success" : "error"](summary);
  } catch {
    toast.error("Something went wrong during batch download.");
  } finally {
    batchRun.setState({ isRunning: false });
    setTimeout(() => run === own && batchRun.setState({ progress: undefined }), LINGER_MS);
  }
}
