import {
  type CSSProperties,
  createContext,
  useContext,
  useEffect,
  useEffectEvent,
  useMemo,
  useState,
} from "react";
import { useStore } from "zustand";
import { createStore } from "zustand/vanilla";
import { isPhoneApp } from "../platform/platform";

/**
 * Priorities in the stack of overlays. Only the top layer receives keys, Escape and the back gesture. Within one
 * priority, the layer opened last is on top.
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
  /** The rules gate and global alerts, which must be accepted before anything else. */
  mandatory: 60,
  /** The lock screen: nothing behind it can be reached or seen, toasts and alerts included. */
  lock: 2_000_000,
} as const;

export interface Layer {
  readonly priority: number;
  /** A sequence number that orders layers of equal priority. */
  readonly opened: number;
  /** Blocks keys from reaching the layers below. */
  readonly covers: boolean;
}

type Gesture = "back" | "escape";

/** Consumes the gesture, unless it returns false to pass it to the next layer. */
type GestureHandler = (gesture: Gesture) => unknown;

const layers = new Map<Layer, GestureHandler>();
let openings = 0;

const topFirst = (a: Layer, b: Layer): number => b.priority - a.priority || b.opened - a.opened;

/** The layer that receives keys, or the top one `below` a priority; undefined when the page does. */
export const topLayer = (below = Number.POSITIVE_INFINITY): Layer | undefined =>
  [...layers.keys()].filter(({ covers, priority }) => covers && priority < below).sort(topFirst)[0];

const lockScreen = createStore<boolean>(() => false);
const noteLockScreen = () => lockScreen.setState(topLayer()?.priority === BAND.lock);

export const isLockScreenUp = (): boolean => lockScreen.getState();

/**
 * Whether an overlay is shown that is to be open. One that would open beneath the lock screen waits until that is gone, or
 * it would take the focus from it.
 */
export function useTurn(open: boolean, priority: number): boolean {
  const isBeneath = useStore(lockScreen) && priority < BAND.lock;
  const [isShown, show] = useState(open && !isBeneath);
  const isNowShown = open && (isShown || !isBeneath);
  if (isNowShown !== isShown) show(isNowShown);
  return isNowShown;
}

export const hasLayers = (): boolean => layers.size > 0;

function handles(layer: Layer, gesture: Gesture): boolean {
  try {
    return layers.get(layer)?.(gesture) !== false;
  } catch (failure) {
    console.error("Error executing back handler:", failure);
    return false;
  }
}

/** Offers the back gesture from the top down; true when a layer handled it. */
export const goBackInLayers = (): boolean =>
  [...layers.keys()].sort(topFirst).some((layer) => handles(layer, "back"));

/** The router's number for the history entry of the screen. A back gesture leaves it until the page has returned. */
let screenEntry: number | undefined;

export function saveHistoryEntry(): void {
  screenEntry = window.history.state?.idx;
}

export const savedHistoryEntry = () => screenEntry;

/**
 * From the router's first history entry, the browser's back leaves the site without a `popstate`. A copy of that entry
 * lets it close the layer instead.
 */
function ensureEntryBehind(): void {
  if (screenEntry !== 0 || isPhoneApp()) return;
  screenEntry = 1;
  window.history.pushState({ ...window.history.state, idx: screenEntry }, "");
}

/** The layer that a component is rendered in. */
export const LayerContext = createContext<Layer | undefined>(undefined);

interface LayerOptions {
  priority: number;
  covers?: boolean;
}

/**
 * Puts a layer on the stack while `isOpen`; a nested layer is never below its parent. Provide the result
 * through `LayerContext` and render with its `layerStyle`.
 */
export function useLayer(
  isOpen: boolean,
  onGesture: GestureHandler,
  { priority, covers = true }: LayerOptions,
): Layer {
  const parentPriority = useContext(LayerContext)?.priority ?? 0;
  const latest = useEffectEvent(onGesture);
  // Numbered during render, where parents come before children; effects run the other way round.
  const layer = useMemo(
    () => ({ priority: Math.max(priority, parentPriority), opened: isOpen ? ++openings : 0, covers }),
    [isOpen, priority, parentPriority, covers],
  );
  useEffect(() => {
    if (!isOpen) return;
    ensureEntryBehind();
    layers.set(layer, (gesture) => latest(gesture));
    noteLockScreen();
    return () => {
      layers.delete(layer);
      noteLockScreen();
    };
  }, [isOpen, layer]);
  return layer;
}

/** Above the frame and everything that belongs to a page; only the brand splash is higher. */
export const layerStyle = ({ priority }: Pick<Layer, "priority">): CSSProperties => ({
  zIndex: 999_999 + priority,
});

type KeyListener = (event: KeyboardEvent) => void;
const keyListeners = new Map<KeyListener, Layer | undefined>();

/**
 * Listens to keys while the component is in the top layer, or on an uncovered page. Skips keys that a control has
 * handled, and Enter or Space on a button. Dialogs stop arrow keys from propagating: use `onKeyDown` for those.
 */
export function useKeys(listener: KeyListener, isActive = true): void {
  const layer = useContext(LayerContext);
  const latest = useEffectEvent(listener);
  useEffect(() => {
    if (!isActive) return;
    const own: KeyListener = (event) => latest(event);
    keyListeners.set(own, layer);
    return () => {
      keyListeners.delete(own);
    };
  }, [isActive, layer]);
}

const activatesControl = ({ key, target }: KeyboardEvent): boolean =>
  (key === "Enter" || key === " ") &&
  target instanceof Element &&
  target.closest("button, a, summary") !== null;

/** In a field, Enter submits the form. Held down, it must do so once. */
const submitsForm = ({ key, target }: KeyboardEvent): boolean =>
  key === "Enter" && target instanceof HTMLInputElement;

function onKey(event: KeyboardEvent): void {
  if (event.defaultPrevented || event.isComposing) return;
  if (event.repeat && (activatesControl(event) || submitsForm(event))) {
    event.preventDefault();
    return;
  }
  const top = topLayer();
  if (event.key === "Escape" && top) {
    event.preventDefault();
    handles(top, "escape");
    return;
  }
  if (activatesControl(event)) return;
  for (const [listener, layer] of [...keyListeners]) if (layer === top) listener(event);
}

if (typeof window !== "undefined") window.addEventListener("keydown", onKey);
