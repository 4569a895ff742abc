import { useStore } from "zustand";
import { createStore, type StoreApi } from "zustand/vanilla";
import { toast } from "../toast";

/** A file that is ready sooner shows no progress. */
const SHOWN_AFTER_MS = 2000;

function Percent({ of }: { of: StoreApi<number> }) {
  // Hidden from screen readers, which would read out every step.
  return <span aria-hidden="true">: {useStore(of)}%</span>;
}

/** Shows how far a file is as a toast, until it is closed. */
export function openProgress(kind: string) {
  const begunAt = performance.now();
  const percent = createStore(() => 0);
  let id: number | undefined;
  return {
    report(share: number): void {
      percent.setState(Math.floor(share * 100));
      if (id !== undefined || performance.now() - begunAt < SHOWN_AFTER_MS) return;
      id = toast.loading(
        <>
          Preparing {kind}
          <Percent of={percent} />
        </>,
      );
    },
    close(): void {
      if (id !== undefined) toast.dismiss(id);
    },
  };
}
