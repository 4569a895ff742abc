import type { BrandFamily } from "../brand/families";

export type SoundKind = "buy" | "sell" | "login" | "logout" | "error" | "notif";

/** The notes of each sound, in semitones above the brand's base note. */
const MELODIES: Record<SoundKind, readonly number[]> = {
  buy: [0, 7],
  sell: [7, 0],
  login: [0, 4, 7],
  logout: [7, 4, 0],
  error: [-12, -13],
  notif: [12, 7, 12],
};

interface Voice {
  /** The brand's base note in hertz. */
  note: number;
  wave: "sine" | "triangle";
  /** Seconds from one note to the next. */
  pace: number;
}

export const VOICES: Record<BrandFamily, Voice> = {
  TORVANE: { note: 440, wave: "triangle", pace: 0.1 },
  DUNMARK: { note: 392, wave: "sine", pace: 0.12 },
  ZENTARO: { note: 659.26, wave: "sine", pace: 0.09 },
  VELMORA: { note: 523.25, wave: "sine", pace: 0.1 },
  KIVENTA: { note: 493.88, wave: "triangle", pace: 0.11 },
  Q4HALV: { note: 587.33, wave: "triangle", pace: 0.09 },
  HALV22: { note: 554.37, wave: "sine", pace: 0.11 },
};

const FULL = 0.5;
const RING = 0.35;

/** Schedules each note with a bell-like envelope: instant attack, then decay. */
export function schedule(output: AudioContext, kind: SoundKind, family: BrandFamily, volume: number): void {
  if (volume === 0) return;
  const { note, wave, pace } = VOICES[family];
  for (const [place, semitones] of MELODIES[kind].entries()) {
    const start = output.currentTime + place * pace;
    const tone = new OscillatorNode(output, { type: wave, frequency: note * 2 ** (semitones / 12) });
    const level = new GainNode(output, { gain: 0 });
    level.gain.setValueAtTime(0, start);
    level.gain.linearRampToValueAtTime(volume * FULL, start + 0.008);
    level.gain.exponentialRampToValueAtTime(0.0001, start + RING);
    tone.connect(level).connect(output.destination);
    tone.start(start);
    tone.stop(start + RING);
  }
}
