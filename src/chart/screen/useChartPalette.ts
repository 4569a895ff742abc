/*
 * Derives the colours the chart is drawn with from the app's theme and brand style. The palette
 * stays the same object until one of these changes.
 */
import { useMemo } from "react";
import { readable, tint } from "@/core/theme/colour";
import { type Theme, useTheme } from "@/core/theme/ThemeProvider";
import { useBrandStyle } from "@/core/ui/brand-style";
import type { ChartPalette } from "../engine/palette";

export function useChartPalette(): ChartPalette {
  const { theme, isDark } = useTheme() as Theme;
  const { accentText } = useBrandStyle();
  return useMemo(() => {
    // Settled first, since the up, down and brand colours are made readable against it.
    const panel = isDark ? theme.background : theme.surface;
    return {
      panel,
      grid: tint(theme.text, 0.06),
      line: theme.border,
      text: theme.text,
      sub: theme.textSecondary,
      // These three are also the colours of small labels, so they take the theme's readable shades.
      up: readable(theme.buy, panel),
      down: readable(theme.sell, panel),
      brand: readable(isDark ? theme.primary : accentText, panel),
      hover: isDark ? tint(theme.white, 0.06) : tint(theme.text, 0.05),
    };
  }, [theme, isDark, accentText]);
}
