/*
 * Looks up the two parts of the name by the configured `SERVER` and colours the second.
 */
import { useBrandConfig } from "../../brand/brand";
import { BRAND_NAMES, type BrandFamily } from "../../brand/families";
import { cx } from "../cx";

/** The current brand's name in two colours. */
export function WordMark({ className }: { className?: string }) {
  const { SERVER } = useBrandConfig();
  // The cast does not check anything, so a `SERVER` without an entry is caught by the fallback.
  const { parts } = BRAND_NAMES[SERVER as BrandFamily] ?? BRAND_NAMES.VELMORA;
  return (
    <span className={cx("font-extrabold text-ink tracking-tight", className)}>
      {parts[0]}
      <span className="text-brand">{parts[1]}</span>
    </span>
  );
}
