/*
 * Draws a floating panel for the running batch download, with a progress bar, the user being
 * processed and the tally of results. It reads everything from the `batchRun` store and holds no
 * state itself, so it appears and vanishes with `progress` there. Cancel calls `stopBatch` and
 * leaves it to the store to take the panel away.
 */
import { useStore } from "zustand";
import { Button } from "@/core/ui/controls/Button";
import { Spinner } from "@/core/ui/states/Spinner";
import { batchRun, stopBatch } from "./batch-run";

const TITLE = "Downloading Bills (1 by 1)";

/** Mounted over every screen: a run goes on after the user has left the bills. */
export default function BatchProgress() {
  const { progress } = useStore(batchRun);
  // No progress means no run to show, and the fields below can be read only after this check.
  if (!progress) return null;
  const { current, total, username, saved, failed } = progress;
  // Whole percents serve the bar, its label and assistive technology alike: 3 of 8 is 37.5, shown
  // as 38%. `total` has to be above 0, as 0 / 0 would give NaN.
  const percent = Math.round((current / total) * 100);
  return (
    <section
      aria-label={TITLE}
      className="fixed right-3 bottom-[calc(6.5rem+env(safe-area-inset-bottom))] z-30 grid w-[min(22rem,100vw-1.5rem)] grid-cols-1 gap-2 rounded-xl border border-line bg-card p-3 text-muted text-xs shadow-2xl lg:right-5 lg:bottom-22"
    >
      <header className="flex items-center gap-2.5">
        <Spinner className="text-brand" />
        <div className="min-w-0 flex-1">
          <h2 className="font-semibold text-dense text-ink">{TITLE}</h2>
          <p>
            Current Week • {current} of {total} Users
          </p>
        </div>
        <Button size="small" onClick={stopBatch}>
          Cancel
        </Button>
      </header>
      <div
        role="progressbar"
        aria-label={TITLE}
        aria-valuenow={percent}
        className="h-1.5 rounded-full bg-well"
      >
        <div className="h-full rounded-full bg-brand transition-[width]" style={{ width: `${percent}%` }} />
      </div>
      <p className="flex justify-between gap-3">
        <span className="truncate">{username ? `Processing @${username}...` : "Starting..."}</span>
        <span className="font-semibold text-ink tabular-nums">{percent}%</span>
      </p>
      <footer className="flex flex-wrap gap-x-3 border-line border-t pt-2">
        <span className="font-semibold text-buy">✓ {saved} saved</span>
        {failed > 0 && <span className="font-semibold text-sell">✕ {failed} failed</span>}
        <span className="ml-auto">Auto-saving to Downloads...</span>
      </footer>
    </section>
  );
}
