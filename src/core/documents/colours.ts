/** Red, green and blue, each from 0 to 255. */
export type Rgb = readonly [number, number, number];

/**
 * These tuples are read-only to the type checker but not frozen at run time, so copy one before
 * handing it to code that changes lists.
 */
export const WHITE: Rgb = [255, 255, 255];
export const DARK: Rgb = [15, 23, 42];
export const INK: Rgb = [30, 41, 59];
export const MUTED: Rgb = [100, 116, 139];
export const FAINT: Rgb = [148, 163, 184];
export const BORDER: Rgb = [226, 232, 240];
export const PALE: Rgb = [241, 245, 249];
export const STRIPE: Rgb = [248, 250, 252];
/**
 * `signColor` rounds before comparing, so a small loss that rounds to zero gets this colour too.
 */
export const GAIN: Rgb = [5, 150, 105];
export const LOSS: Rgb = [220, 38, 38];
export const BLUE: Rgb = [41, 98, 255];
