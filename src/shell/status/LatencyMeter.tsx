import { useEffect, useState } from "react";
import { getBrandConfig } from "@/core/brand/brand";
import { cx } from "@/core/ui/cx";

const PROBE_MS = 5000;
const OFFLINE = 0;

/**
 * Milliseconds until the backend responds, with any status. A probe is aborted when the next is due: browsers keep
 * few connections per host, and orders would queue behind hanging probes.
 */
async function probe(): Promise<number> {
  const start = performance.now();
  try {
    await fetch(getBrandConfig().API_BASE_URL, {
      method: "HEAD",
      mode: "no-cors",
      cache: "no-store",
      signal: AbortSignal.timeout(PROBE_MS),
    });
    return Math.max(1, Math.round(performance.now() - start));
  } catch {
    return OFFLINE;
  }
}

const BARS = [
  { below: Number.POSITIVE_INFINITY, height: "h-1" },
  { below: 150, height: "h-2" },
  { below: 70, height: "h-3" },
];

/** How quickly the backend answers at this moment. */
export function LatencyMeter() {
  const [latency, setLatency] = useState(14);
  useEffect(() => {
    let isUnmounted = false;
    const measure = () => probe().then((measured) => isUnmounted || setLatency(measured));
    measure();
    const timer = setInterval(measure, PROBE_MS);
    return () => {
      isUnmounted = true;
      clearInterval(timer);
    };
  }, []);
  return (
    <span className="flex items-end gap-1.5" title="Time the server takes to answer">
      <span aria-hidden="true" className="flex items-end gap-0.5 pb-0.5">
        {BARS.map(({ below, height }) => {
          const isLit = latency !== OFFLINE && latency < below;
          return (
            <span
              key={height}
              className={cx("w-0.75 rounded-sm", isLit ? `bg-buy ${height}` : "h-1 bg-off")}
            />
          );
        })}
      </span>
      {/* As wide as "999ms", so that the bar beside it does not move with every probe. */}
      <span data-figures="" className={cx("min-w-10", latency > 150 ? "text-sell" : "text-muted")}>
        {latency === OFFLINE ? "OFFLINE" : `${latency}ms`}
      </span>
    </span>
  );
}
