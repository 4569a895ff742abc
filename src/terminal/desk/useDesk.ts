/*
 * Gathers the state of the desk layout in one object. useSidePanel is the part with rules of its
 * own, as the side on view, the modified order and the terminal's selection have to change
 * together; its result is spread into that of useDesk. The side and the separators are stored
 * settings, while the panel switches, tab and search start afresh on each mount.
 */
import { useReducer, useState } from "react";
import type { ChartObject } from "@/chart";
import { useStoredSetting } from "@/core/platform/useStoredSetting";
import type { PendingOrder } from "@/portfolio";
import { type Instrument, instrumentOf } from "../model/instruments";
import { useTerminal } from "../state/terminal";
import { useChartChoices } from "../state/useChartChoices";

type SidePanel = "order" | "dom";
export type ToolboxTab = "trade" | "history" | "journal";

const CHART_DEFAULTS = {
  keys: { timeframe: "metaDeskTf", type: "metaDeskType", indicators: "metaDeskInds" },
  indicators: ["ma"],
  crosshair: true,
};

/**
 * The reducer ignores what is dispatched, so two calls in a row bring back the first state.
 */
const useSwitch = (isOn: boolean) => useReducer((wasOn) => !wasOn, isOn);

/**
 * A stored value other than "dom", or none, reads as "order".
 */
const readSide = (stored: unknown): SidePanel | null => (stored === "dom" ? "dom" : "order");

/** The side panel and the order that its ticket modifies. */
function useSidePanel() {
  const terminal = useTerminal();
  const [chosen, choose] = useStoredSetting("metaDeskSide", readSide);
  // Modifying shows the ticket without storing that choice.
  const [isTicketForced, setTicketForced] = useState(false);
  const [modified, setModified] = useState<PendingOrder>();
  // With "dom" chosen, modifying an order shows "order" while "dom" stays stored.
  const side = isTicketForced ? "order" : chosen;

  const show = (panel: SidePanel | null) => {
    choose(panel);
    setTicketForced(false);
    setModified(undefined);
  };
  // A modified order belongs to its own instrument, so a new selection drops it.
  const select = (instrument: Instrument) => {
    terminal.select(instrument);
    setModified(undefined);
  };
  return {
    side,
    modified,
    select,
    // Compares with the side on view, not the stored one, so toggling "order" closes a forced
    // ticket.
    toggleSide: (panel: SidePanel) => show(panel === side ? null : panel),
    // show clears the modified order, so the ticket starts anew even without an instrument.
    newOrder(instrument?: Instrument) {
      if (instrument) select(instrument);
      show("order");
    },
    // Selects the order's instrument first, so that the terminal and the ticket are on the same
    // contract.
    modify(order: PendingOrder) {
      terminal.select(instrumentOf(order, terminal.market));
      setModified(order);
      setTicketForced(true);
    },
    /** Another order may have been opened while this one's request ran. */
    stopModifying: (order: PendingOrder) => setModified((now) => (now?.id === order.id ? undefined : now)),
  };
}

/** The state of the desk layout's panels and tools. */
export function useDesk() {
  const chart = useChartChoices(CHART_DEFAULTS);
  const [hasSeparators, setSeparators] = useStoredSetting("metaDeskSep", (stored) => stored === true);
  const [showsObjects, toggleObjects] = useSwitch(true);
  const [isLocked, toggleLock] = useSwitch(false);
  const [showsWatch, toggleWatch] = useSwitch(true);
  const [showsToolbox, toggleToolbox] = useSwitch(true);
  const [tab, setTab] = useState<ToolboxTab>("trade");
  const [search, setSearch] = useState("");
  const [objects, setObjects] = useState<readonly ChartObject[]>([]);
  const [isPickingIndicator, setPickingIndicator] = useState(false);
  const [specified, specify] = useState<Instrument>();
  return {
    ...useSidePanel(),
    ...{ chart, hasSeparators, setSeparators, isPickingIndicator, setPickingIndicator },
    ...{ objects, setObjects, showsObjects, toggleObjects, isLocked, toggleLock },
    ...{ showsWatch, toggleWatch, search, setSearch, specified, specify },
    ...{ showsToolbox, toggleToolbox, tab, setTab },
    // The two factors are reciprocals, 1.25 × 0.8 = 1, so a step out undoes a step in.
    zoomIn: () => chart.props.ref.current?.zoom(1.25),
    zoomOut: () => chart.props.ref.current?.zoom(0.8),
  };
}

export type Desk = ReturnType<typeof useDesk>;
