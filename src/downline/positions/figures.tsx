/*
 * Turns the tally, the booked amount and the quantities into labelled figures for the desk and the
 * phone. Live sums are passed as components that read the tally, while booked amounts and
 * quantities are plain values fixed at the time of the call. The desk set carries counts inside
 * its labels, and a helper strips them again.
 */
import { formatSignedMoney } from "@/core/format/numbers";
import { LiveSum } from "@/core/live/LiveSum";
import { text } from "@/core/read";
import { type Figure, pnlFigure } from "@/core/ui/display/figures";
import { toneOf } from "@/core/ui/tones";
import type { Tally } from "@/core/valuation/tally";
import type { Quantities } from "./quantities";

export const TotalPnl = ({ tally }: { tally: Tally }) => (
  <LiveSum tally={tally} format={formatSignedMoney} signed />
);

/** The viewer gains what the clients lose. */
const selfPnl = (tally: Tally, className?: string): Figure => ({
  label: "Self P/L",
  value: (
    <LiveSum
      tally={tally}
      of={({ sharing_pf }) => -sharing_pf}
      className={className}
      format={formatSignedMoney}
      signed
    />
  ),
});

/** Each label ends in its count, after the separator. */
export const quantityFigures = ({ buy, sell, net, top }: Quantities, separator: string): Figure[] => [
  { label: `Net Buy${separator}${buy.count}`, value: text(buy.qty), tone: "buy" },
  { label: `Net Qty (B - S)${separator}${buy.count + sell.count}`, value: text(net) },
  { label: `Net Sell${separator}${sell.count}`, value: text(sell.qty), tone: "sell" },
  { label: `Top Symbol${separator}${top.symbol}`, value: `${top.symbol} : ${text(top.qty)}` },
];

/**
 * The separator has to begin with a colon, because withoutCounts cuts a label from its first colon
 * on: "Net Buy: 3" becomes "Net Buy", while "Total P/L" has none and stays whole.
 */
export const deskFigures = (tally: Tally, booked: number, quantities: Quantities): Figure[] => [
  { label: "Total P/L", value: <TotalPnl tally={tally} /> },
  selfPnl(tally),
  pnlFigure("Booked P/L", booked),
  ...quantityFigures(quantities, ": "),
];

/** The labels without their counts, which are unknown before the first response. */
export const withoutCounts = (figures: readonly Figure[]): Figure[] =>
  figures.map((figure) => ({ ...figure, label: figure.label.replace(/:.*/, "") }));

/**
 * These labels hold no counts, so the phone needs no stripping before data arrives.
 */
export const phoneFigures = (tally: Tally, booked: number, { net }: Quantities): Figure[] => [
  { label: "Booked", value: formatSignedMoney(booked), tone: booked > 0 ? "brand" : "sell" },
  selfPnl(tally, "data-[sign=plus]:text-brand!"),
  { label: "Net Qty", value: text(net), tone: toneOf(net) },
];
