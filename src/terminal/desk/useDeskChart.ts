/*
 * Adds the desk's own choices to the shared chart choices: stored separators, switches for showing
 * and locking objects, and the objects that the chart reports through onObjects. They are merged
 * into props for the chart, and the toolbars read the same props to light their buttons.
 */
import { useState } from "react";
import type { ChartObject } from "@/chart";
import { useStoredSetting } from "@/core/platform/useStoredSetting";
import { useChartChoices } from "../state/useChartChoices";
import { useSwitch } from "./useSwitch";

const CHART_DEFAULTS = {
  keys: { timeframe: "metaDeskTf", type: "metaDeskType", indicators: "metaDeskInds" },
  indicators: ["ma"],
  crosshair: true,
};

/** What the toolbars choose for the chart, and what is drawn on it. */
export function useDeskChart() {
  const choices = useChartChoices(CHART_DEFAULTS);
  const [separators, setSeparators] = useStoredSetting("metaDeskSep", (stored) => stored === true);
  const [showObjects, toggleObjects] = useSwitch(true);
  const [locked, toggleLock] = useSwitch(false);
  const [objects, setObjects] = useState<readonly ChartObject[]>([]);
  const { ref } = choices.props;
  return {
    ...choices,
    /** For `CandleChart`. */
    props: { ...choices.props, separators, showObjects, locked, onObjects: setObjects },
    objects,
    toggleSeparators: () => setSeparators(!separators),
    toggleObjects,
    toggleLock,
    // Does nothing while the ref is empty; zoomOut's factor, 4/5, is the inverse of this 5/4.
    zoomIn: () => ref.current?.zoom(1.25),
    zoomOut: () => ref.current?.zoom(0.8),
  };
}

export type DeskChart = ReturnType<typeof useDeskChart>;
