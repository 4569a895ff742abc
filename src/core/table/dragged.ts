import { createContext, useContext } from "react";
import type { RowKey } from "./columns";

/** The row in the user's hand: it stays drawn however far the list scrolls beneath it. */
export const Dragged = createContext<RowKey | undefined>(undefined);
export const useDragged = (): RowKey | undefined => useContext(Dragged);
