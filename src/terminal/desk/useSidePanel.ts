import { useState } from "react";
import { useStoredSetting } from "@/core/platform/useStoredSetting";
import type { PendingOrder } from "@/portfolio";
import { instrumentOf, type Listing } from "../model/instruments";
import { useTerminal } from "../state/terminal";

type Panel = "order" | "dom";

const readPanel = (stored: unknown): Panel | null => (stored === "dom" ? "dom" : "order");

/** The side panel and the order that its ticket modifies. */
export function useSidePanel() {
  const terminal = useTerminal();
  const [chosen, choose] = useStoredSetting("metaDeskSide", readPanel);
  // Modifying shows the ticket without storing that choice.
  const [isTicketForced, setTicketForced] = useState(false);
  const [order, setModified] = useState<PendingOrder>();
  // Its contract may have expired, and the next one taken its place.
  const modified = String(order?.symbolId) === terminal.selected?.id ? order : undefined;
  const shown = isTicketForced ? "order" : chosen;

  const show = (panel: Panel | null) => {
    choose(panel);
    setTicketForced(false);
    setModified(undefined);
  };
  const select = (instrument: Listing) => {
    terminal.select(instrument);
    setModified(undefined);
  };
  return {
    shown,
    modified,
    /** Charts a symbol and offers a new order in it. */
    select,
    toggle: (panel: Panel) => show(panel === shown ? null : panel),
    newOrder(instrument?: Listing) {
      if (instrument) select(instrument);
      show("order");
    },
    modify(order: PendingOrder) {
      terminal.select(instrumentOf(order, terminal.market));
      setModified(order);
      setTicketForced(true);
    },
    /** Another order may have been opened while this one's request ran. */
    stopModifying: (order: PendingOrder) => setModified((now) => (now?.id === order.id ? undefined : now)),
  };
}

export type SidePanelState = ReturnType<typeof useSidePanel>;
