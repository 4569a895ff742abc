import { clamp } from "../format/numbers";

/** What a mouse wheel sends for one notch: pixels, by most browsers, or lines. */
const NOTCH = { pixels: 100, lines: 3 };
/** A pinch on a trackpad arrives as a turn with the control key, in much smaller figures. */
const PINCH = 10;
const LINE_HEIGHT = NOTCH.pixels / NOTCH.lines;

export interface WheelMove {
  /** Notches of a mouse wheel, at most one; positive downwards. A trackpad sends small parts of one. */
  turn: number;
  /** Pixels, positive to the right. A move is either a turn or a sideways stroke. */
  sideways: number;
}

type WheelInput = Pick<WheelEvent, "deltaX" | "deltaY" | "deltaMode" | "ctrlKey">;

export function wheelMove({ deltaX, deltaY, deltaMode, ctrlKey }: WheelInput): WheelMove {
  const unit = deltaMode === WheelEvent.DOM_DELTA_PIXEL ? 1 : LINE_HEIGHT;
  if (!ctrlKey && Math.abs(deltaX) > Math.abs(deltaY)) return { turn: 0, sideways: deltaX * unit };
  return { turn: clamp((deltaY * unit) / (ctrlKey ? PINCH : NOTCH.pixels), -1, 1), sideways: 0 };
}
