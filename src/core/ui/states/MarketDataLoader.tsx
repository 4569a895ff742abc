/*
 * Draws animated bars over a title, a subtitle and a sliding line, either inline or across the
 * window. The size comes from one of two presets, the colours from the theme or the caller, and
 * the title falls back to the app's name. All motion is CSS, so nothing here keeps a timer or
 * state.
 */
import type { CSSProperties } from "react";
import { useBrandConfig } from "../../brand/brand";
import { useIsDark } from "../../theme/ThemeProvider";
import { cx } from "../cx";

interface Candles {
  /**
   * Fractions of `area`, so 1 fills it. They are also the React keys of the bars, so a preset must
   * not repeat one.
   */
  heights: readonly number[];
  /** The animation delay between bars, in seconds. */
  delay: number;
  /**
   * The height of the row of bars in pixels: at 54, a bar of 0.55 is 29.7 px high.
   */
  area: number;
  width: number;
  gap: number;
  /**
   * The width in pixels of the sliding line under the texts, set apart from the width of the bars.
   */
  track: number;
}

/**
 * Twelve bars of 7 px with eleven gaps of 4 px take 128 px, within the track of 176. The last bar
 * starts 11 × 0.09 = 0.99 s after the first, still inside one cycle of 1.15 s.
 */
const FULL: Candles = {
  heights: [0.55, 0.8, 0.4, 1, 0.65, 0.75, 0.5, 0.88, 0.45, 0.7, 0.6, 0.92],
  delay: 0.09,
  area: 54,
  width: 7,
  gap: 4,
  track: 176,
};
/**
 * Six bars take 6 × 5 + 5 × 3 = 45 px, and the last starts after 0.60 s.
 */
const COMPACT: Candles = {
  heights: [0.55, 0.85, 0.45, 1, 0.6, 0.9],
  delay: 0.12,
  area: 30,
  width: 5,
  gap: 3,
  track: 110,
};
/**
 * Keep these as six-digit hex: the glow of a bar appends "66" to its colour as the alpha, which is
 * 40%.
 */
const COLOURS = ["#F23645", "#089981"];

function Bars({ heights, delay, area, width, gap }: Candles) {
  return (
    <div aria-hidden="true" className="flex items-end" style={{ height: area, gap }}>
      {heights.map((height, index) => {
        // Colours alternate by position and say nothing about the height: even indexes take the
        // first, odd ones the second.
        const colour = COLOURS[index % 2];
        return (
          <span
            key={height}
            className="origin-bottom animate-[candle_1.15s_ease-in-out_infinite] rounded-xs"
            style={{
              width,
              height: `${height * 100}%`,
              background: colour,
              boxShadow: `0 0 8px ${colour}66`,
              animationDelay: `${(index * delay).toFixed(2)}s`,
            }}
          />
        );
      })}
    </div>
  );
}

interface MarketDataLoaderProps {
  /**
   * An empty string counts as missing and falls through to the app's name, then to a fixed text.
   */
  title?: string;
  /**
   * Only undefined brings the default; an empty string leaves the line out.
   */
  subtitle?: string;
  isDark?: boolean;
  /** Covers the whole window instead of rendering inline. */
  fullscreen?: boolean;
  /**
   * Picks the smaller preset and title, and a lower minimum height when inline. In fullscreen it
   * also drops the line that scans across the top.
   */
  compact?: boolean;
  className?: string;
  style?: CSSProperties;
}

/** The branded loading state for market data. */
export function MarketDataLoader({
  title,
  subtitle = "Loading...",
  isDark,
  fullscreen,
  compact,
  className,
  style,
}: MarketDataLoaderProps) {
  const { APP_NAME } = useBrandConfig();
  const themeIsDark = useIsDark();
  // `??` lets an explicit false force the light colours under a dark theme; `||` would ignore it.
  const dark = isDark ?? themeIsDark;
  const candles = compact ? COMPACT : FULL;
  return (
    <div
      role="status"
      className={cx(
        "flex flex-col items-center justify-center gap-3 text-center",
        dark ? "text-[#f8fafc]" : "text-[#0f172a]",
        fullscreen && "fixed inset-0 z-1000000 backdrop-blur-[8px]",
        fullscreen && (dark ? "bg-[#0B0E14]/96" : "bg-white/96"),
        // What takes only a moment does so without a flash of the bars.
        !fullscreen &&
          `animate-[appear_150ms_150ms_backwards] ${compact ? "min-h-[120px]" : "min-h-[180px]"}`,
        className,
      )}
      style={style}
    >
      {fullscreen && !compact && (
        <span
          aria-hidden="true"
          className="absolute inset-x-0 top-0 h-0.5 animate-[scan_2.2s_linear_infinite] bg-linear-to-r from-transparent via-[#2563eb] to-transparent"
        />
      )}
      <Bars {...candles} />
      <div>
        <p className={cx("font-bold tracking-[0.2em] uppercase", compact ? "text-xs" : "text-sm")}>
          {title || APP_NAME || "MARKET DATA"}
        </p>
        {subtitle && <p className="mt-1 text-xs opacity-70">{subtitle}</p>}
      </div>
      <span
        aria-hidden="true"
        className="h-0.5 overflow-hidden rounded-full bg-[#2563eb]/15"
        style={{ width: candles.track }}
      >
        <span className="block h-full w-1/2 animate-[shimmer_1.4s_ease-in-out_infinite] bg-linear-to-r from-transparent via-[#2563eb] to-transparent" />
      </span>
    </div>
  );
}
