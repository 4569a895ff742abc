import { type CSSProperties, createContext, useContext, useEffect, useEffectEvent, useMemo } from "react";

/**
 * The one stack of everything that lies over the page. What is drawn on top is what hears the keys, Escape and the
 * device's back gesture: higher bands lie above lower ones, within a band the layer opened last.
 */
export const BAND = {
  drawer: 5,
  search: 10,
  menu: 15,
  sheet: 20,
  /** A sheet or dialog opened from a row or from another sheet. */
  stacked: 25,
  /** Confirmations and the order panel. */
  dialog: 30,
  guide: 50,
  /** The lock screen: nothing behind it can be reached or seen, toasts and alerts included. */
  lock: 2_000_000,
} as const;

export interface Layer {
  readonly priority: number;
  /** Counts the openings: of two layers in one band the later one is above. */
  readonly opened: number;
  /** Covers the page: what lies below hears no keys. */
  readonly covers: boolean;
}

type Gesture = "back" | "escape";

/** Takes the gesture, also when it does nothing with it; false lets the next layer have it. */
type Leave = (gesture: Gesture) => unknown;

const layers = new Map<Layer, Leave>();
let openings = 0;

const topFirst = (a: Layer, b: Layer): number => b.priority - a.priority || b.opened - a.opened;

/** The layer that hears the keys; undefined while they belong to the page. */
export const topLayer = (): Layer | undefined =>
  [...layers.keys()].filter((layer) => layer.covers).sort(topFirst)[0];

export const hasLayers = (): boolean => layers.size > 0;

function takes(layer: Layer, gesture: Gesture): boolean {
  try {
    return layers.get(layer)?.(gesture) !== false;
  } catch (failure) {
    console.error("Error executing back handler:", failure);
    return false;
  }
}

/** Offers the back gesture from the top down; true when a layer took it. */
export const goBackInLayers = (): boolean =>
  [...layers.keys()].sort(topFirst).some((layer) => takes(layer, "back"));

/** Where the page stood when its layers opened; a back gesture that closes a layer returns to it. */
let place = { address: "", state: undefined as unknown };

export function rememberPlace(): void {
  place = { address: window.location.href, state: window.history.state };
}

export const lastPlace = () => place;

/** The layer that the calling view stands in. */
export const LayerContext = createContext<Layer | undefined>(undefined);

interface LayerOptions {
  priority: number;
  covers?: boolean;
}

/**
 * Puts a layer on the stack while `isOpen`; what is opened from within a layer never lies below it. Hand the layer
 * down in a `LayerContext`, and draw it in its `layerStyle`.
 */
export function useLayer(isOpen: boolean, leave: Leave, { priority, covers = true }: LayerOptions): Layer {
  const around = useContext(LayerContext)?.priority ?? 0;
  const latest = useEffectEvent(leave);
  // Numbered while drawing, when a view comes before the ones within it.
  const layer = useMemo(
    () => ({ priority: Math.max(priority, around), opened: isOpen ? ++openings : 0, covers }),
    [isOpen, priority, around, covers],
  );
  useEffect(() => {
    if (!isOpen) return;
    rememberPlace();
    layers.set(layer, (gesture) => latest(gesture));
    return () => {
      layers.delete(layer);
    };
  }, [isOpen, layer]);
  return layer;
}

/** Above the frame and everything that belongs to a page; only the brand splash lies higher. */
export const layerStyle = ({ priority }: Layer): CSSProperties => ({ zIndex: 999_999 + priority });

type HearKey = (event: KeyboardEvent) => void;
const hearers = new Map<HearKey, Layer | undefined>();

/**
 * Hears the window's keys while the calling view stands in the top layer, or on the page while nothing covers it.
 * A key that a control has used is not heard, nor is Enter or Space on a button, which presses it, once however long
 * it is held. Arrow keys within a dialog stay there: take those with `onKeyDown`.
 */
export function useKeys(hear: HearKey, isActive = true): void {
  const layer = useContext(LayerContext);
  const latest = useEffectEvent(hear);
  useEffect(() => {
    if (!isActive) return;
    const own: HearKey = (event) => latest(event);
    hearers.set(own, layer);
    return () => {
      hearers.delete(own);
    };
  }, [isActive, layer]);
}

const presses = ({ key, target }: KeyboardEvent): boolean =>
  (key === "Enter" || key === " ") &&
  target instanceof Element &&
  target.closest("button, a, summary") !== null;

function onKey(event: KeyboardEvent): void {
  if (event.defaultPrevented || event.isComposing) return;
  const top = topLayer();
  if (event.key === "Escape" && top) {
    event.preventDefault();
    takes(top, "escape");
    return;
  }
  if (presses(event)) {
    if (event.repeat) event.preventDefault();
    return;
  }
  for (const [hear, layer] of [...hearers]) if (layer === top) hear(event);
}

if (typeof window !== "undefined") window.addEventListener("keydown", onKey);
