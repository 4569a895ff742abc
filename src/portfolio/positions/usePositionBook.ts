/*
 * Loads the session user's position book, keeps it fresh and feeds its positions to the masterPl
 * tally, from which the live results are read. Channel events and the "positions_changed" signal
 * both trigger the same reload.
 */
import { useLoad } from "@/core/api/useLoad";
import { useReloadOnEvent } from "@/core/channel/useReloadOnEvent";
import { useSession } from "@/core/session/session";
import { useSignal } from "@/core/signals";
import { masterPl } from "@/core/valuation/tally";
import { useLiveValuation } from "@/core/valuation/useLiveValuation";
import { NO_POSITIONS, readPositionBook } from "./positions";

const TEXTS = {
  refused: "Failed to load positions data",
  network: "Network connection error encountered",
};

/** The client's own positions and money, reloaded whenever something may have changed them, and valued live. */
export function usePositionBook() {
  const user_id = useSession(({ id }) => id);
  const load = useLoad("load_position", { user_id }, { read: readPositionBook, texts: TEXTS });
  useReloadOnEvent(load.reload);
  useSignal("positions_changed", load.reload);
  // Until data arrives, the shared constant supplies the same empty list on each render rather
  // than a new one.
  const { data: book = NO_POSITIONS } = load;
  useLiveValuation(masterPl, book.positions);
  return { book, load };
}
