/** Four bytes per pixel (red, green, blue, alpha), row by row. */
export interface Pixels {
  data: Uint8ClampedArray;
  width: number;
  height: number;
}

export interface Box {
  left: number;
  top: number;
  width: number;
  height: number;
}

type Rgb = [red: number, green: number, blue: number];

function pixelAt({ data }: Pixels, index: number): { rgb: Rgb; alpha: number } {
  const channel = (offset: number) => data[index * 4 + offset] ?? 0;
  return { rgb: [channel(0), channel(1), channel(2)], alpha: channel(3) };
}

/** The box around all pixels that are neither transparent nor near-white, if there are any. */
export function contentBounds(pixels: Pixels): Box | undefined {
  const { width, height } = pixels;
  let [left, top, right, bottom] = [width, height, -1, -1];
  for (let y = 0; y < height; y++) {
    for (let x = 0; x < width; x++) {
      const { rgb, alpha } = pixelAt(pixels, y * width + x);
      if (alpha < 16 || Math.min(...rgb) > 245) continue;
      left = Math.min(left, x);
      right = Math.max(right, x);
      top = Math.min(top, y);
      bottom = y;
    }
  }
  return right < 0 ? undefined : { left, top, width: right - left + 1, height: bottom - top + 1 };
}

export function hasOpaqueCorners(pixels: Pixels): boolean {
  const { width, height } = pixels;
  const corners = [0, width - 1, width * (height - 1), width * height - 1];
  return corners.every((index) => pixelAt(pixels, index).alpha > 240);
}

/** White text has to stay readable on the theme colour. */
const MAX_LUMINANCE = 0.62;

function themeColour([red, green, blue]: Rgb): string {
  const luminance = (0.2126 * red + 0.7152 * green + 0.0722 * blue) / 255;
  const factor = Math.min(1, MAX_LUMINANCE / luminance);
  const hex = (channel: number) =>
    Math.round(channel * factor)
      .toString(16)
      .padStart(2, "0");
  return `#${hex(red)}${hex(green)}${hex(blue)}`;
}

/** The mean of the heaviest group of similar colours. Vivid pixels weigh more; dark, light and grey ones nothing. */
export function dominantColour(pixels: Pixels): string | undefined {
  const buckets = new Map<number, { weight: number; sums: Rgb }>();
  for (let index = 0; index < pixels.width * pixels.height; index++) {
    const { rgb, alpha } = pixelAt(pixels, index);
    const [red, green, blue] = rgb;
    const [least, most] = [Math.min(...rgb), Math.max(...rgb)];
    // Kept whole rather than as a fraction of 255, so that ties are exact.
    const weight = most - least;
    if (alpha < 200 || most < 40 || least > 225 || weight < 40) continue;
    const key = (red >> 4) * 256 + (green >> 4) * 16 + (blue >> 4);
    const bucket = buckets.get(key) ?? { weight: 0, sums: [0, 0, 0] };
    bucket.weight += weight;
    bucket.sums[0] += red * weight;
    bucket.sums[1] += green * weight;
    bucket.sums[2] += blue * weight;
    buckets.set(key, bucket);
  }
  // The sort is stable: of equal buckets the one that was filled first wins.
  const [winner] = [...buckets.values()].sort((a, b) => b.weight - a.weight);
  if (!winner) return undefined;
  const { weight, sums } = winner;
  return themeColour([sums[0] / weight, sums[1] / weight, sums[2] / weight]);
}
