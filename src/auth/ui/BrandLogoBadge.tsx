/*
 * Draws a brand's square logo tile in one of two forms. A bundled picture is looked up first, then
 * the record's own `LOGO`; with neither, or once the picture fails to load, a coloured tile with
 * the initial takes its place.
 */
import { useState } from "react";
import type { BrandRecord } from "./brand";

/** The bundled logos, by the brand table's `KEY`. */
const BRAND_LOGOS: Record<string, string> = {
  Velmora: "./brands/velmora.png",
  Halv22: "./brands/halv22.png",
  Torvane: "./brands/torvane.png",
  Dunmark: "./brands/dunmark.png",
  Q4Halv: "./brands/q4halv.png",
  Kiventa: "./brands/kiventa.png",
};

function builtInLogo({ KEY, APP_NAME, SERVER }: BrandRecord): string | undefined {
  const named = (name: string) =>
    Object.entries(BRAND_LOGOS).find(([key]) => key.toLowerCase() === name.toLowerCase())?.[1];
  // The key must match exactly, while the two names ignore case: without a `KEY`, an `APP_NAME` of
  // "VELMORA" still finds the Velmora picture.
  return (KEY && BRAND_LOGOS[KEY]) || named(APP_NAME) || named(SERVER);
}

/** The brand's logo on a white tile, or its first letter when it has no logo. */
export function BrandLogoBadge({ brand, size = 40 }: { brand: BrandRecord; size?: number }) {
  const [failed, setFailed] = useState(false);
  const picture = builtInLogo(brand) ?? brand.LOGO;
  // Everything scales with the size: 40 gives a corner radius of 8.8, picture padding of 3.2 and a
  // 16 pixel letter.
  const tile = { width: size, height: size, borderRadius: size * 0.22 };
  if (picture && !failed) {
    return (
      <img
        src={picture}
        alt=""
        onError={() => setFailed(true)}
        className="shrink-0 border border-line bg-white object-contain"
        style={{ ...tile, padding: size * 0.08 }}
      />
    );
  }
  return (
    <span
      aria-hidden
      className="grid shrink-0 place-items-center font-bold text-white"
      style={{ ...tile, background: brand.THEME_COLOR || "#435abd", fontSize: size * 0.4 }}
    >
      {brand.APP_NAME.charAt(0).toUpperCase()}
    </span>
  );
}
