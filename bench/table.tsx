/*
 * Shows the symbols in the application's `DataTable`. The rows are the fixed symbol records, and
 * the price cells receive just a symbol's id and look up its quote themselves, so a tick changes
 * no row data. `showTable` opens the channel, watches the symbols and then renders.
 */
import { createRoot } from "react-dom/client";
import { openChannel } from "@/core/channel/channel";
import { watchQuote } from "@/core/channel/quotes";
import { LiveChange, LivePrice } from "@/core/live/LivePrice";
import type { Column } from "@/core/table/columns";
import { DataTable } from "@/core/table/DataTable";
import type { SymbolRecord } from "../sandbox/market/catalogue";
import { CHANNEL, SYMBOLS } from "./feed";
import "@/core/theme/theme.css";

/**
 * Makes a right-aligned column that has a `cell` but no plain `value`. The title is also the key,
 * so two columns must not share one.
 */
const figure = (title: string, cell: Column<SymbolRecord>["cell"]): Column<SymbolRecord> => ({
  key: title,
  title,
  align: "right",
  cell,
});

/**
 * The titles after the first match those of `FIGURES`, from which the hand-written table is built.
 * A column changed in one place needs the same change in the other, or the two tables no longer
 * show the same figures.
 */
const COLUMNS: readonly Column<SymbolRecord>[] = [
  { key: "Symbol", title: "Symbol", value: ({ symbol_display }) => symbol_display },
  figure("Bid", ({ symbol_id, digit }) => (
    <LivePrice symbolId={symbol_id} price="Bid" digit={digit} flash="box" />
  )),
  figure("Ask", ({ symbol_id, digit }) => (
    <LivePrice symbolId={symbol_id} price="Ask" digit={digit} flash="box" />
  )),
  figure("LTP", ({ symbol_id, digit }) => <LivePrice symbolId={symbol_id} digit={digit} />),
  figure("Change", ({ symbol_id, digit }) => <LiveChange symbolId={symbol_id} digit={digit} />),
  figure("Percent", ({ symbol_id }) => <LiveChange symbolId={symbol_id} percent />),
  figure("Open", ({ symbol_id, digit }) => <LivePrice symbolId={symbol_id} price="Open" digit={digit} />),
  figure("High", ({ symbol_id, digit }) => <LivePrice symbolId={symbol_id} price="High" digit={digit} />),
  figure("Low", ({ symbol_id, digit }) => <LivePrice symbolId={symbol_id} price="Low" digit={digit} />),
  figure("Close", ({ symbol_id, digit }) => (
    <LivePrice symbolId={symbol_id} price="Previous_Close" digit={digit} />
  )),
];

const keyOf = ({ symbol_id }: SymbolRecord) => symbol_id;

export function showTable(root: HTMLElement): void {
  openChannel(CHANNEL);
  // Every symbol is streamed, as it is for an account that holds them all: not only those in view.
  for (const { symbol_id } of SYMBOLS) watchQuote(symbol_id, () => {});
  createRoot(root).render(
    <DataTable label="Symbols" className="h-dvh" columns={COLUMNS} rows={SYMBOLS} rowKey={keyOf} />,
  );
}
