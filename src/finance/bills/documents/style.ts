/*
 * Holds the colours, text styles and small helpers that the bill documents share.
 */
import { BORDER, DARK, FAINT, LOSS, type Rgb } from "@/core/documents/colours";
import type { PdfPages, TextStyle } from "@/core/documents/pdf";

export const ACCENT: Rgb = [79, 70, 229];
export const BODY: Rgb = [51, 65, 85];
export const SLATE: Rgb = [71, 85, 105];
export const CARD: Rgb = [250, 251, 252];
export const GREEN: Rgb = [22, 163, 74];

/**
 * Zero counts as a gain. That also holds for a negated zero, since -0 is not below 0.
 */
export const colorOf = (amount: number): Rgb => (amount < 0 ? LOSS : GREEN);

/** The edges of a portrait page's content. */
export const [LEFT, RIGHT] = [18, 192];

export const label = (size: number): TextStyle => ({ size, bold: true, color: FAINT });
export const strong = (size: number): TextStyle => ({ size, bold: true, color: DARK });
export const note = (size: number): TextStyle => ({ size, color: FAINT });

export const padding = (vertical: number, horizontal: number) => ({
  top: vertical,
  bottom: vertical,
  left: horizontal,
  right: horizontal,
});

/**
 * Runs between the portrait edges, so it doesn't fit a landscape page.
 */
export const rule = (pages: PdfPages, y: number, dash?: number): void =>
  pages.line(LEFT, y, RIGHT, y, { color: BORDER, width: 0.3, dash });

/**
 * Replaces just the empty string; a text of spaces is kept.
 */
export const orNone = (value: string): string => value || "N/A";
