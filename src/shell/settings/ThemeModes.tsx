/*
 * Offers the theme modes as buttons, each with a small picture of the application in that mode. A
 * press hands the mode and the event to the provider's setThemeMode, and the provider's themeMode
 * decides which button is marked, so nothing is stored here. The pictures do not follow the
 * current theme, because each MiniPage sets the style values of its own mode.
 */
import { Check } from "lucide-react";
import type { CSSProperties } from "react";
import { useBrandConfig } from "@/core/brand/brand";
import { styleValues, themeAccents } from "@/core/theme/palette";
import { type ThemeMode, useTheme } from "@/core/theme/ThemeProvider";
import { cx } from "@/core/ui/cx";

/**
 * The order here is the order on screen, and the grid has one column for each entry.
 */
const MODES: readonly [mode: ThemeMode, label: string][] = [
  ["light", "Light"],
  ["dark", "Dark"],
  ["auto", "Auto"],
];

export function ThemeModes() {
  const theme = useTheme();
  return (
    <>
      <div className="grid grid-cols-3 gap-3">
        {MODES.map(([mode, label]) => {
          // Compares the mode that was picked, not the look it results in: with "auto", only Auto
          // is marked, even while the application is dark. Without a theme, no button is.
          const isChosen = theme?.themeMode === mode;
          return (
            <button
              key={mode}
              type="button"
              aria-pressed={isChosen}
              onClick={(press) => theme?.setThemeMode(mode, press)}
              className={cx(
                "grid gap-2 rounded-xl border-2 p-1.5 pb-2.5 text-sm",
                isChosen ? "border-brand font-semibold" : "border-line text-muted hover:border-muted/50",
              )}
            >
              <Preview mode={mode} />
              <span className="flex items-center justify-center gap-1.5">
                {isChosen && <Check aria-hidden="true" className="size-4 text-brand" strokeWidth={3} />}
                {label}
              </span>
            </button>
          );
        })}
      </div>
      <p className="mt-3 text-muted text-xs">Auto follows your phone's light / dark setting.</p>
    </>
  );
}

/**
 * "auto" draws both pages on top of each other. The light one fills the frame, and the dark one,
 * later in the markup and so painted above it, has its left 50% clipped away: light on the left,
 * dark on the right.
 */
function Preview({ mode }: { mode: ThemeMode }) {
  return (
    <span aria-hidden="true" className="relative block h-20 overflow-hidden rounded-lg border border-line">
      {mode !== "dark" && <MiniPage mode="light" />}
      {mode !== "light" && (
        <MiniPage mode="dark" className={mode === "auto" ? "[clip-path:inset(0_0_0_50%)]" : undefined} />
      )}
    </span>
  );
}

/** A thumbnail of the application in that mode, whatever the current mode is. */
function MiniPage({ mode, className }: { mode: "light" | "dark"; className?: string }) {
  // Set on the outer span, so the colours used inside it resolve to this mode and the brand's
  // accents.
  const values: CSSProperties = styleValues(mode, themeAccents(useBrandConfig()));
  return (
    <span style={values} className={cx("absolute inset-0 grid content-start gap-1.5 bg-page p-2", className)}>
      <span className="h-1.5 w-1/2 rounded-full bg-brand" />
      {["bg-buy", "bg-sell"].map((side) => (
        <span
          key={side}
          className="flex h-5 items-center justify-between rounded border border-line bg-card px-1.5"
        >
          <span className="h-1 w-2/5 rounded-full bg-(--text) opacity-60" />
          <span className={cx("h-1 w-1/5 rounded-full", side)} />
        </span>
      ))}
    </span>
  );
}
