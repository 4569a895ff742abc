import { clamp } from "@/core/format/numbers";

export interface Size {
  width: number;
  height: number;
}

export interface Box extends Size {
  top: number;
  left: number;
}

export interface Placement {
  top: number;
  left: number;
  /** The bubble's edge that points at the target, and the pointer's distance from its left side. */
  pointer?: { edge: "top" | "bottom"; left: number };
}

const SPOTLIGHT_PADDING = 6;
/** Between spotlight and bubble. */
const GAP = 14;
/** Between bubble and window edge. */
const MARGIN = 12;
const POINTER_SIZE = 14;

export const bubbleWidth = (windowWidth: number): number => Math.min(340, windowWidth - 2 * MARGIN);

/** None while the target is outside the window: the bubble would follow it there, and the page takes no input. */
export function spotlightAround({ top, left, width, height }: Box, view: Size): Box | undefined {
  if (top >= view.height || top + height <= 0 || left >= view.width || left + width <= 0) return undefined;
  return {
    top: top - SPOTLIGHT_PADDING,
    left: left - SPOTLIGHT_PADDING,
    width: width + 2 * SPOTLIGHT_PADDING,
    height: height + 2 * SPOTLIGHT_PADDING,
  };
}

/** Below the spotlight, else above, right or left of it, else at the foot of the window. Centred without one. */
export function placeBubble(spotlight: Box | undefined, { width, height }: Size, view: Size): Placement {
  const centred = (view.width - width) / 2;
  if (!spotlight) return { top: Math.max((view.height - height) / 2, MARGIN), left: centred };

  const bottom = spotlight.top + spotlight.height;
  const right = spotlight.left + spotlight.width;
  const centreX = spotlight.left + spotlight.width / 2;
  const left = clamp(centreX - width / 2, MARGIN, view.width - width - MARGIN);
  const pointerLeft = clamp(centreX - left - POINTER_SIZE / 2, 16, width - 30);
  const neededHeight = height + GAP + 8;
  if (view.height - bottom >= neededHeight)
    return { top: bottom + GAP, left, pointer: { edge: "top", left: pointerLeft } };
  if (spotlight.top >= neededHeight)
    return { top: spotlight.top - GAP - height, left, pointer: { edge: "bottom", left: pointerLeft } };

  const top = clamp(spotlight.top + (spotlight.height - height) / 2, MARGIN, view.height - height - MARGIN);
  const neededWidth = width + GAP + MARGIN;
  if (view.width - right > neededWidth) return { top, left: right + GAP };
  if (spotlight.left > neededWidth) return { top, left: spotlight.left - GAP - width };
  return { top: Math.max(view.height - height - 2 * MARGIN, MARGIN), left: centred };
}
