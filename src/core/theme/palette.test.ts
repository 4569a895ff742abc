/*
 * Checks which accents a brand key leads to, and that the shades derived from them stay readable.
 * Each brand key is run in light and dark mode, with palette and shades computed once per pair and
 * shared by its tests. Contrast is measured against plain backgrounds, tinted rows and button
 * fills, with 4.5 as the floor.
 */
import { describe, expect, test } from "vitest";
import { channelsOf, contrast, towards } from "./colour";
import { paletteOf, shadesOf, themeAccents } from "./palette";

/** `colour` at the given opacity over `base`. */
function mix(colour: string, opacity: number, base: string): string {
  // Black at 0.2 over white gives 255 * 0.8 = 204 per channel, so "#cccccc". The result is a plain
  // hex colour again and can be the base of another mix.
  const under = channelsOf(base);
  const mixed = channelsOf(colour).map((channel, index) =>
    Math.round(channel * opacity + (under[index] ?? 0) * (1 - opacity)),
  );
  return `#${mixed.map((channel) => channel.toString(16).padStart(2, "0")).join("")}`;
}

// Only a key that falls back to HALV22 without containing it takes THEME_COLOR. Its dark accent is
// 30% nearer to white: red 37 becomes 37 + 0.3 * 218, rounded to 102, or 66 in hex.
test.each([
  ["TOR-DUN", "TORVANE", "#1E4FD8", "#4f78ee"],
  ["dunmark", "DUNMARK", "#435abd", "#6d82e0"],
  ["Q4HALV", "Q4HALV", "#A67C1A", "#D4A537"],
  ["HALV22", "HALV22", "#435abd", "#6d82e0"],
  ["SOMEONE", "HALV22", "#2563EB", "#6692f1"],
  ["", "HALV22", "#2563EB", "#6692f1"],
])("the brand key %j gets the theme of %s", (key, family, light, dark) => {
  expect(themeAccents({ SERVER: key, THEME_COLOR: "#2563EB" })).toEqual({ family, light, dark });
});

test("an unreadable brand colour leaves the family's own", () => {
  expect(themeAccents({ SERVER: "SOMEONE", THEME_COLOR: "blue" }).light).toBe("#435abd");
});

const brands = ["VELMORA", "HALV22", "TORVANE", "DUNMARK", "Q4HALV", "KIVENTA", "SOMEONE"];
const themes = brands.flatMap((key) => (["light", "dark"] as const).map((mode) => ({ key, mode })));

describe.each(themes)("$key in the $mode", ({ key, mode }) => {
  // A colour with too little contrast both as text and as background.
  const accents = themeAccents({ SERVER: key, THEME_COLOR: "#FFE08A" });
  const palette = paletteOf(mode, accents);
  const shades = shadesOf(palette, accents);

  test.each(["brand", "muted", "buy", "sell", "warning"])("%s text reads on every background", (name) => {
    const ink = shades[`${name}-ink`] as string;
    // `shadesOf` fits the inks to just one of these, the card in the dark and the page background
    // in the light.
    for (const background of [palette.background, palette.surface, palette.card]) {
      expect(contrast(ink, background)).toBeGreaterThanOrEqual(4.5);
    }
  });

  test.each([
    ["brand", palette.primary],
    ["buy", palette.buy],
    ["sell", palette.sell],
    ["warning", shades["warning-ink"] as string],
  ])("a %s badge reads in a tinted row", (name, colour) => {
    for (const rowColour of [palette.primary, palette.buy, palette.sell]) {
      // The row's tint lies on the card and the badge's on top of it, so the inner mix has to come
      // first.
      const badge = mix(colour, 0.1, mix(rowColour, 0.07, palette.card));
      expect(contrast(shades[`${name}-ink`] as string, badge)).toBeGreaterThanOrEqual(4.5);
    }
  });

  test("button text has enough contrast", () => {
    // `on-brand` may be the short "#000", while `channelsOf` expects six digits.
    const onBrand = shades["on-brand"] === "#000" ? palette.black : palette.white;
    expect(contrast(shades["brand-fill"] as string, onBrand)).toBeGreaterThanOrEqual(4.5);
    expect(contrast(shades["buy-fill"] as string, palette.white)).toBeGreaterThanOrEqual(4.5);
    expect(contrast(shades["sell-fill"] as string, palette.white)).toBeGreaterThanOrEqual(4.5);
  });
});

test("a step to white rounds halves upwards", () => {
  // The zero channels land on 127.5, which becomes 128, or 80 in hex; the last one reaches 128
  // exactly.
  expect(towards(255, 0.5, "#000001")).toBe("#808080");
});
