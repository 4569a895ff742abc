/*
 * Ties one engine to a React component: it mounts the engine in the box and passes on scene,
 * handlers, indicators, candles and quotes. Layout effects run before the ordinary ones, so the
 * engine is mounted and has its scene before indicators and candles arrive.
 */
import { type RefObject, useEffect, useLayoutEffect, useState } from "react";
import { useSymbolQuote } from "@/core/channel/useSymbolQuote";
import { ChartEngine } from "./engine";
import { subscribeToCandles } from "./feed";
import type { ChartEvents } from "./gestures";
import { timeframeOf } from "./timeframes";
import type { Scene } from "./viewport";

interface EngineOptions {
  symbolId: string;
  timeframeKey: string;
  indicatorIds: readonly string[];
  /** Memoise it: a new scene repaints the chart. */
  scene: Scene;
  events: ChartEvents;
}

/** Runs an engine in `box`, fed with the symbol's candles and quotes. Ticks cause no React render. */
export function useEngine(
  box: RefObject<HTMLElement | null>,
  { symbolId, timeframeKey, indicatorIds, scene, events }: EngineOptions,
): ChartEngine {
  // The initialiser runs for the first render's state only; later scenes and events reach the
  // engine through the effects below.
  const [engine] = useState(() => new ChartEngine(scene, events));
  // Compared as text, so a new array with the same ids doesn't set the indicators again.
  const indicatorList = indicatorIds.join();

  useLayoutEffect(() => engine.mount(box.current as HTMLElement), [engine, box]);
  useLayoutEffect(() => engine.setScene(scene), [engine, scene]);
  // Without a dependency list this runs after every render, so the engine has the latest handlers
  // even when they are not memoised.
  useLayoutEffect(() => {
    engine.events = events;
  });
  useEffect(() => engine.setIndicators(indicatorList.split(",")), [engine, indicatorList]);
  useEffect(
    () =>
      subscribeToCandles(symbolId, timeframeOf(timeframeKey), (candles, change) =>
        engine.setCandles(candles, change),
      ),
    [engine, symbolId, timeframeKey],
  );
  useSymbolQuote(symbolId, (quote) => engine.setQuote(quote));
  return engine;
}
