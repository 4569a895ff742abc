import { getBrandConfig } from "../brand/brand";
import {
  type BrandFamily,
  type BrandToken,
  findFamily,
  KIV,
  OWN_KEYS,
  Q4,
  startParameter,
} from "../brand/families";
import { clamp } from "../format/numbers";
import { deviceStore } from "../platform/storage";
import { failureText } from "../read";
import { sleep } from "../sleep";
import { type SoundKind, schedule, VOICES } from "./tones";

const SWITCH = "appSound";

export const isSoundEnabled = (): boolean => deviceStore.get(SWITCH) !== "0";
export const setSoundEnabled = (on: boolean): void => {
  deviceStore.set(SWITCH, on ? "1" : "0");
};

const TOKENS: readonly BrandToken[] = [
  ["DUNMARK", "DUNMARK"],
  ["ZENTARO", "ZENTARO"],
  ["VELMORA", "VELMORA"],
  ["TORVANE", "TORVANE"],
  KIV,
  Q4,
  ...OWN_KEYS,
];

/** The family whose sounds are played: by the given brand key, else by the page's brand. */
export function soundFamily(server?: string): BrandFamily {
  const key = server?.toUpperCase();
  if (key) return Object.hasOwn(VOICES, key) ? (key as BrandFamily) : "VELMORA";
  return findFamily(startParameter(), TOKENS) ?? findFamily(getBrandConfig().SERVER, TOKENS) ?? "VELMORA";
}

interface SoundOptions {
  /** From 0 to 1; by default order sounds play at full volume and others a little softer. */
  volume?: number;
  /** A brand key; by default the page's brand. */
  server?: string;
}

let output: AudioContext | undefined;

/** Browsers block audio before the first gesture; drop the sound then, rather than play it late. */
async function openOutput(): Promise<AudioContext> {
  output ??= new AudioContext();
  if (output.state !== "running") {
    const late = sleep(250);
    await Promise.race([output.resume(), late]);
  }
  if (output.state !== "running") throw new Error("audio is blocked until the first gesture");
  return output;
}

/** One silent sample. */
const SILENCE = "data:audio/wav;base64,UklGRiYAAABXQVZFZm10IBAAAAABAAEARKwAAIhYAQACABAAZGF0YQIAAAAAAA==";

if (typeof window !== "undefined") {
  // Makes the browser start its audio process now. Otherwise the first click waits for it, a fifth of a second.
  if (isSoundEnabled()) new Audio(SILENCE);
  // Phones only allow audio that a gesture has unlocked, and an order's response comes too late for that.
  const open = () => void (isSoundEnabled() && openOutput().catch(() => undefined));
  window.addEventListener("click", open, { capture: true, once: true });
}

/** Plays one short sound unless sounds are off. Sounds may overlap; it never throws. */
export async function playSound(kind: SoundKind, { volume, server }: SoundOptions = {}): Promise<void> {
  if (!isSoundEnabled()) return;
  const loudness = volume ?? (kind === "buy" || kind === "sell" ? 1 : 0.8);
  try {
    schedule(await openOutput(), kind, soundFamily(server), clamp(loudness, 0, 1));
  } catch (failure) {
    console.warn(`[SoundManager] ${kind} audio play prevented:`, failureText(failure));
  }
}
