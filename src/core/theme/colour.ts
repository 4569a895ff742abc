const HEX = /^#[0-9a-f]{6}$/i;
type Channels = readonly [red: number, green: number, blue: number];

export const isHex = (colour: string): boolean => HEX.test(colour);

export function channelsOf(hex: string): Channels {
  const value = Number.parseInt(hex.slice(1), 16);
  return [value >> 16, (value >> 8) & 255, value & 255];
}

/** Moves each channel part of the way to white (255) or black (0). */
export function towards(end: 0 | 255, part: number, hex: string): string {
  const moved = channelsOf(hex).map((channel) => Math.round(channel + part * (end - channel)));
  return `#${moved.map((channel) => channel.toString(16).padStart(2, "0")).join("")}`;
}

/** A six-digit hex colour with the given opacity. */
export const tint = (hex: string, alpha: number): string => `rgba(${channelsOf(hex).join(", ")}, ${alpha})`;

function luminance(hex: string): number {
  const [red, green, blue] = channelsOf(hex).map((channel) => {
    const part = channel / 255;
    return part <= 0.04045 ? part / 12.92 : ((part + 0.055) / 1.055) ** 2.4;
  }) as unknown as Channels;
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue;
}

/** From 1 (the same) to 21 (black on white); text reads well from 4.5. */
export function contrast(a: string, b: string): number {
  const [light, dark] = [luminance(a), luminance(b)].sort((x, y) => y - x) as [number, number];
  return (light + 0.05) / (dark + 0.05);
}

/** Darkens or lightens a colour just enough to reach the wanted contrast against the background. */
export function readable(colour: string, background: string, wanted = 4.6): string {
  const end = luminance(background) > 0.18 ? 0 : 255;
  for (let part = 0; part < 1; part += 0.04) {
    const shade = towards(end, part, colour);
    if (contrast(shade, background) >= wanted) return shade;
  }
  return towards(end, 1, colour);
}
