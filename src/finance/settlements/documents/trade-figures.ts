/*
 * Prepares the text for the broker's trade report: table columns, totals and segment boxes. Client
 * rows go in and strings come out, so the drawing code does no arithmetic on amounts. Each total
 * is summed first and rounded after, so the whole numbers printed in the rows need not add up to
 * it exactly.
 */
import type { DocumentColumn } from "@/core/documents/columns";
import { fixed, formatCrDr, roundTo, sumOf } from "@/core/format/numbers";
import { type SettlementClientRow as Client, grossOf, netOfRow } from "../settlement";

/**
 * Drops the sign, so the Dr or Cr suffix must carry the direction: debit(-12) and debit(12) both
 * read "12 Dr".
 */
const whole = (amount: number) => fixed(Math.abs(amount), 0);
const debit = (amount: number) => `${whole(amount)} Dr`;
const credit = (amount: number) => `${whole(amount)} Cr`;
/**
 * Rounding to 6 places first removes float residue, such as the 5.5e-17 left by 0.1 + 0.2 - 0.3,
 * before it can decide between Dr and Cr.
 */
const crDr = (amount: number) => formatCrDr(roundTo(amount, 6), { decimals: 0, grouping: "none" });

const amounts = (title: string, text: (client: Client) => string): DocumentColumn<Client> => ({
  title,
  // A narrow column must not part "Dr" from its amount.
  paperText: (client) => text(client).replace(" ", "\u00a0"),
  align: "right",
  bold: true,
});

/**
 * In the sharing column the percentage goes in at the first space, turning "500 Cr" into "500(20%)
 * Cr"; amounts then binds the space that remains.
 */
export const REPORT_COLUMNS: readonly DocumentColumn<Client>[] = [
  { title: "CLIENT", paperText: ({ username, id }) => username || id || "N/A", bold: true },
  amounts("PROFIT/LOSS", ({ booked }) => crDr(booked)),
  amounts("BROKERAGE", ({ brokerage }) => debit(brokerage)),
  amounts("B-RETURN", ({ returned }) => credit(returned)),
  amounts("GROSS", (client) => crDr(grossOf(client))),
  amounts("P/F BHAG(%)", ({ sharing, percent }) => crDr(sharing).replace(" ", `(${percent}%) `)),
  amounts("NET AMOUNT", (client) => crDr(netOfRow(client))),
];

export const reportTotals = (clients: readonly Client[]): [label: string, amount: string][] => [
  ["Profit/Loss", crDr(sumOf(clients, ({ booked }) => booked))],
  ["Gross Amount (With Brok Re)", crDr(sumOf(clients, grossOf))],
  ["Bhag Sharing Amt", crDr(sumOf(clients, ({ sharing }) => sharing))],
  ["Party Net Amt", crDr(sumOf(clients, netOfRow))],
];

export interface SegmentBox {
  name: string;
  brokerage: string;
  returned: string;
}

/** When the response splits no brokerage by segment, the MCX box holds all of it. */
export function segmentBoxes(clients: readonly Client[]): SegmentBox[] {
  const boxes = (["MCX", "NSE", "OPTIONS"] as const).map((name) => ({
    name,
    brokerage: sumOf(clients, ({ segments }) => segments[name].brokerage),
    returned: sumOf(clients, ({ segments }) => segments[name].returned),
  }));
  // With client brokerages of 30 and 20 and no split, MCX reads "50 Dr".
  if (boxes.every(({ brokerage }) => brokerage === 0)) {
    const brokerage = sumOf(clients, (client) => client.brokerage);
    const returned = sumOf(clients, (client) => client.returned);
    // Negative sums are held at 0, because debit and credit would print them as positive amounts.
    boxes[0] = { name: "MCX", brokerage: Math.max(brokerage, 0), returned: Math.max(returned, 0) };
  }
  return boxes.map(({ name, brokerage, returned }) => ({
    name,
    brokerage: debit(brokerage),
    returned: credit(returned),
  }));
}
