/*
 * Builds a plain table and writes the channel's ticks into its text nodes without a framework.
 * Ticks gather in `changed`, where a newer one replaces the older one of the same row, and one
 * animation frame writes them all.
 */
import { io } from "socket.io-client";
import type { QuoteTick } from "@/core/channel/quotes";
import { formatPrice } from "@/core/format/numbers";
import { CHANNEL, FIGURES, SYMBOLS } from "./feed";

const ROW_HEIGHT = 44;

function addRow(table: HTMLTableElement, name: string): Text[] {
  const row = table.insertRow();
  row.style.height = `${ROW_HEIGHT}px`;
  row.insertCell().textContent = name;
  return FIGURES.map(() => {
    const text = new Text("--");
    row.insertCell().append(text);
    return text;
  });
}

/** The baseline for the watch page: the same figures of the same feed, written into text nodes once a frame. */
export function showBare(onlyInView: boolean): void {
  const box = document.createElement("div");
  box.style.cssText = "height: 100vh; overflow: auto";
  const table = document.createElement("table");
  table.style.cssText = "width: 100%; table-layout: fixed; border-spacing: 0; font-size: 13px";
  box.append(table);
  document.body.append(box);

  const drawn = onlyInView ? Math.ceil(window.innerHeight / ROW_HEIGHT) : SYMBOLS.length;
  const changed = new Map<number, QuoteTick>();
  // Rows past `drawn` get an empty list: their ticks still arrive and pass through `draw`, but
  // write nothing.
  const texts = SYMBOLS.map(({ symbol_display }, row) => (row < drawn ? addRow(table, symbol_display) : []));
  const draw = () => {
    for (const [row, tick] of changed) {
      texts[row]?.forEach((text, column) => {
        const shown = formatPrice(FIGURES[column]?.[1](tick), SYMBOLS[row]?.digit);
        // Leaves an unchanged text alone, which spares the browser a needless change to the
        // document.
        if (text.data !== shown) text.data = shown;
      });
    }
    changed.clear();
  };

  const socket = io(CHANNEL);
  socket.on("connect", () => {
    for (const { symbol_id } of SYMBOLS) socket.emit("giverate", symbol_id);
  });
  SYMBOLS.forEach(({ symbol_id }, row) => {
    socket.on(`trade${symbol_id}`, (tick: QuoteTick) => {
      // An empty map means that no frame is waiting, because `draw` clears it when it has
      // finished.
      if (!changed.size) requestAnimationFrame(draw);
      changed.set(row, tick);
    });
  });
}
