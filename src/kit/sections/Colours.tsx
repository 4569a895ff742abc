/*
 * Paints a swatch for each listed theme colour, with its name and value below, then a line of text
 * in the text colours.
 */
import { useTheme } from "@/core/theme/ThemeProvider";

/**
 * Each name is used both as a CSS variable, such as --buy, and as a key of the theme object, so it
 * must exist under the same spelling in both.
 */
const PUBLISHED = [
  "background",
  "surface",
  "card",
  "primary",
  "border",
  "textSecondary",
  "buy",
  "sell",
] as const;

export default function Colours() {
  // May be empty: the value under a swatch is then blank, while the swatch itself still takes its
  // colour from the CSS variable.
  const theme = useTheme();
  return (
    <>
      <div className="grid grid-cols-2 gap-3 sm:grid-cols-4 lg:grid-cols-8">
        {PUBLISHED.map((name) => (
          <div key={name} className="min-w-0 text-xs">
            <div
              className="mb-1.5 h-12 rounded-lg border border-line"
              style={{ background: `var(--${name})` }}
            />
            <p className="truncate font-medium">{name}</p>
            <p className="text-muted">{theme?.theme[name]}</p>
          </div>
        ))}
      </div>
      <p className="text-sm">
        <span className="text-ink">Text</span> · <span className="text-muted">muted</span> ·{" "}
        <span className="text-brand">brand</span> · <span className="text-buy">+1,250.00</span> ·{" "}
        <span className="text-sell">-480.50</span> · <span className="text-warning">warning</span>
      </p>
    </>
  );
}
