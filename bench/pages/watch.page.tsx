import { createRoot } from "react-dom/client";
import { MemoryRouter } from "react-router";
import { openChannel } from "@/core/channel/channel";
import { watchQuote } from "@/core/channel/quotes";
import { setSymbol } from "@/core/symbols/symbols";
import SegmentWatchPage from "@/market/segments/SegmentWatchPage";
import { CHANNEL, SYMBOLS } from "./feed";
import "@/core/theme/theme.css";

/** The watch page of a segment that holds the 500 symbols. */
export default function showWatch(root: HTMLElement): void {
  openChannel(CHANNEL);
  // All of them are streamed, as for an account that has a position in each: not only those in view.
  for (const { symbol_id } of SYMBOLS) watchQuote(symbol_id, () => {});
  setSymbol({ live_symbol_nse: SYMBOLS });
  createRoot(root).render(
    <MemoryRouter>
      <div className="h-dvh">
        <SegmentWatchPage type="nse" />
      </div>
    </MemoryRouter>,
  );
}
