/*
 * Draws the share of each device type and the state of two services as small gauges and a notice.
 * Device shares are computed from the loaded users, and latency is turned into text, width and
 * colour by one function. The notice follows a store that the geocoder updates after each lookup,
 * so it comes and goes without a reload of the list.
 */
import { useEffect, useMemo } from "react";
import { useStore } from "zustand";
import { fixed } from "@/core/format/numbers";
import { cx } from "@/core/ui/cx";
import { geocoderHealth } from "./geocoder";
import { deviceShares, type OnlineUserRecord } from "./records";

const HEADING = "col-span-full font-semibold text-2xs text-muted uppercase tracking-wide";

interface GaugeProps {
  label: string;
  value: string;
  /**
   * Used directly as the width of the bar, so callers must keep it between 0 and 100.
   */
  percent: number;
  fill?: string;
}

const Gauge = ({ label, value, percent, fill = "bg-brand" }: GaugeProps) => (
  <div>
    <div className="flex justify-between gap-1 whitespace-nowrap text-xs">
      <span className="truncate">{label}</span>
      <span className="font-semibold tabular-nums">{value}</span>
    </div>
    <div className="mt-1 h-1.5 overflow-hidden rounded-full bg-well">
      <div className={cx("h-full rounded-full", fill)} style={{ width: `${percent}%` }} />
    </div>
  </div>
);

/**
 * A shorter delay gives a longer bar. At 50 ms it is 90% wide and green, at 250 ms 50% and yellow,
 * at 400 ms 20% and red. From 475 ms on it stays at 5%, so a sliver remains visible.
 */
function latencyGauge(elapsed: number | undefined): Omit<GaugeProps, "label"> {
  if (elapsed === undefined) return { value: "--", percent: 0 };
  // Rounded before the comparisons, so that text and colour agree: 99.6 becomes "100ms" and is
  // yellow, not green.
  const latency = Math.round(elapsed);
  return {
    value: `${latency}ms`,
    percent: Math.max(5, 100 - latency / 5),
    fill: latency < 100 ? "bg-buy" : latency < 300 ? "bg-yellow-500" : "bg-sell",
  };
}

interface SidePanelProps {
  /** Undefined until a load has succeeded. */
  users: readonly OnlineUserRecord[] | undefined;
  latency: number | undefined;
}

/** The split of devices and the health of the services: beside the list where both fit, else above it. */
export function SidePanel({ users, latency }: SidePanelProps) {
  // Without users the shares of an empty list still supply the labels, while the values below are
  // replaced by dashes.
  const shares = useMemo(() => deviceShares(users ?? []), [users]);
  const { isUnreachable } = useStore(geocoderHealth);
  // A failure of an earlier visit says nothing about this one.
  useEffect(() => geocoderHealth.setState({ isUnreachable: false }), []);
  return (
    <aside className="grid shrink-0 content-start gap-x-8 gap-y-3 border-line bg-card p-3 @max-5xl:border-b sm:px-5 sm:@max-5xl:grid-cols-[2fr_1fr] @5xl:w-56 @5xl:gap-y-6 @5xl:border-r @5xl:py-4">
      <section className="grid content-start gap-x-4 gap-y-2 min-[360px]:@max-5xl:grid-cols-2 @5xl:gap-y-3">
        <h2 className={HEADING}>Device Distribution</h2>
        {shares.map(({ label, count, percent }) => (
          <Gauge
            key={label}
            label={label}
            value={users ? `${count} (${users.length > 0 ? fixed(percent, 1) : 0}%)` : "--"}
            percent={percent}
          />
        ))}
      </section>
      <section className="grid content-start gap-2 @5xl:gap-3">
        <h2 className={HEADING}>System Health</h2>
        <Gauge label="API Latency" {...latencyGauge(latency)} />
        {isUnreachable && (
          <p role="status" className="text-warning text-xs">
            Place names cannot be looked up right now. Coordinates are shown instead.
          </p>
        )}
      </section>
    </aside>
  );
}
