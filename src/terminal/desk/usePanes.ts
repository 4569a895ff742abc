import { useState } from "react";
import { useSwitch } from "./useSwitch";

export type ToolboxTab = "trade" | "history" | "journal";

/** The market watch and the toolbox. Each keeps its search text or tab while it is hidden. */
export function usePanes() {
  const [showsWatch, toggleWatch] = useSwitch(true);
  const [search, setSearch] = useState("");
  const [showsToolbox, toggleToolbox] = useSwitch(true);
  const [tab, setTab] = useState<ToolboxTab>("trade");
  return { showsWatch, toggleWatch, search, setSearch, showsToolbox, toggleToolbox, tab, setTab };
}

export type Panes = ReturnType<typeof usePanes>;
