import { useMemo } from "react";
import { useLoad } from "@/core/api/useLoad";
import { useReloadOnEvent } from "@/core/channel/useReloadOnEvent";
import { useSession } from "@/core/session/session";
import { useSignal } from "@/core/signals";
import { toValuedPosition } from "@/core/valuation/positions";
import { masterPl } from "@/core/valuation/tally";
import { useLiveValuation } from "@/core/valuation/useLiveValuation";
import { type PositionBook, readPositionBook } from "./positions";

const TEXTS = {
  refused: "Failed to load positions data",
  network: "Network connection error encountered",
};
const EMPTY: PositionBook = { positions: [], booked: 0, credit: 0, deposit: 0, margin: 0 };

/** The client's own positions and money, loaded again whenever something may have changed them, and valued live. */
export function usePositionBook() {
  const user_id = useSession(({ id }) => id);
  const load = useLoad("load_position", { user_id }, { read: readPositionBook, texts: TEXTS });
  useReloadOnEvent(load.reload);
  useSignal("positions_changed", load.reload);
  const { data: book = EMPTY } = load;
  useLiveValuation(
    masterPl,
    useMemo(() => book.positions.map((position) => toValuedPosition(position)), [book.positions]),
  );
  return { book, load };
}
