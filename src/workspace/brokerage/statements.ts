/*
 * Writes the brokerage list to an Excel workbook or a PDF. Both exports take the same
 * BrokerageStatement and build their columns with columnsOf, where `only` marks a column that
 * belongs to one of the two. fileOf gives both their file name and messages. Nothing is loaded or
 * filtered here: rows, segments and the sharing text arrive ready from the caller.
 */
import type { AccountRef } from "@/core/accounts/chain";
import { STRIPE } from "@/core/documents/colours";
import { type DocumentColumn, serialColumn } from "@/core/documents/columns";
import { saveExcelFile, savePdfFile } from "@/core/documents/save";
import {
  COMPACT_LAYOUT,
  fileDate,
  generatedAt,
  type StatementLayout,
  statementPdf,
} from "@/core/documents/statement";
import { formatTime } from "@/core/format/dates";
import type { Segment } from "@/core/segments";
import { type BrokerClient, percentText } from "./clients";

/**
 * Of the broker only id, username and name are used, so a full account record fits as well.
 */
export interface BrokerageStatement {
  broker: AccountRef;
  sharing: string;
  segments: readonly Segment[];
  rows: readonly BrokerClient[];
}

/**
 * The spread comes first, so each member below replaces the compact one whole. Nested objects such
 * as table are not merged and have to be complete. The heights depend on each other: the band's 22
 * and the accent's 1.5 make 23.5, which stays above the table's start at 26.
 */
const LAYOUT: StatementLayout = {
  ...COMPACT_LAYOUT,
  band: { height: 22, accentHeight: 1.5 },
  accent: [37, 99, 235],
  title: { y: 10, size: 13 },
  subtitle: { y: 16, size: 8 },
  count: { y: 13, size: 8 },
  tableTop: 26,
  table: {
    size: 7,
    padding: 1.2,
    color: [51, 65, 85],
    stripe: STRIPE,
    head: { size: 7.5, fill: [30, 41, 59], align: "center" },
  },
};

/**
 * Each segment gives three columns: two for the sheet, where each rate has its own cell, and one
 * for the PDF, which saves width by joining them. Rates of 5 and 2 fill two cells with 5 and 2 in
 * the sheet and read "5 / 2" in the PDF.
 */
function rateColumns({ flag, shortName }: Segment): DocumentColumn<BrokerClient>[] {
  // Wraps a writer so that all three columns show a dash for a client whose segment is off, as the
  // table on screen does.
  const ifOn =
    (write: (rates: { user: string; broker: string }) => string) =>
    ({ rates }: BrokerClient) =>
      rates[flag].isOn ? write(rates[flag]) : "-";
  return [
    { only: "sheet", title: `${shortName} User Brok`, value: ifOn(({ user }) => user) },
    { only: "sheet", title: `${shortName} Broker Brok`, value: ifOn(({ broker }) => broker) },
    {
      only: "pdf",
      title: `${shortName} (U/B)`,
      align: "center",
      value: ifOn(({ user, broker }) => `${user} / ${broker}`),
    },
  ];
}

/**
 * Two segments make eleven entries: four before the rates, six for the rates and the date. The
 * sheet leaves out the two joined rate columns and has nine. The PDF leaves out the name and the
 * four single rates and has six.
 */
const columnsOf = (segments: readonly Segment[]): DocumentColumn<BrokerClient>[] => [
  serialColumn({ title: "Sr.", paperTitle: "Sr", paperWidth: 10, sheetWidth: undefined }),
  {
    title: "Username",
    paperTitle: "User",
    paperWidth: 32,
    bold: true,
    value: ({ username }) => username || "-",
  },
  { title: "Name", only: "sheet", value: ({ name }) => name || "-" },
  {
    title: "Sharing (%)",
    paperTitle: "Sharing",
    paperWidth: 18,
    bold: true,
    align: "center",
    value: ({ sharing }) => percentText(sharing),
  },
  ...segments.flatMap(rateColumns),
  {
    title: "Created Date",
    paperTitle: "Created",
    align: "center",
    value: ({ createdAt }) => formatTime(createdAt, "DD-MM-YYYY HH:mm:ss") || "-",
    // The paper version drops the seconds to keep the column narrow. Both versions show a dash
    // when formatTime returns an empty text.
    paperText: ({ createdAt }) => formatTime(createdAt, "DD-MM-YYYY HH:mm") || "-",
  },
];

/**
 * A broker "abc" gives a name starting with "Broker_abc_Active_Brokerages_", followed by the date
 * and the extension. Without a username "User" takes its place. Sharing and downloading report
 * success in the same words.
 */
function fileOf({ username }: AccountRef, kind: "Excel" | "PDF", extension: string) {
  const done = `${kind} exported successfully`;
  return {
    fileName: `Broker_${username || "User"}_Active_Brokerages_${fileDate()}.${extension}`,
    texts: { shared: done, downloaded: done, failed: `Failed to export ${kind}` },
  };
}

/**
 * The lines above the table are a title, one row with four facts in separate cells, and an empty
 * row that sets them apart from the table.
 */
export const exportWorkbook = ({ broker, sharing, segments, rows }: BrokerageStatement) =>
  saveExcelFile({
    ...fileOf(broker, "Excel", "xlsx"),
    workbook: {
      sheet: "Brokerage Sharing",
      above: [
        [`BROKER USERS & EXCHANGE BROKERAGES - ${broker.username || "Broker"}`],
        [
          `Broker ID: #${broker.id}`,
          `Broker Name: ${broker.name || broker.username || "-"}`,
          `Broker Sharing: ${sharing}`,
          `Exported: ${generatedAt()}`,
        ],
        [],
      ],
      columns: columnsOf(segments),
      rows,
    },
  });

/**
 * The total counts the rows passed in, not all clients of the broker, so it agrees with the table
 * printed below it.
 */
export const exportPdf = ({ broker, sharing, segments, rows }: BrokerageStatement) =>
  savePdfFile({
    ...fileOf(broker, "PDF", "pdf"),
    doc: statementPdf({
      layout: LAYOUT,
      title: `BROKER USERS & ACTIVE EXCHANGE BROKERAGES - ${broker.username || "Broker"}`,
      subtitle: `Broker ID: #${broker.id}   |   Broker Sharing: ${sharing}   |   Generated: ${generatedAt()}`,
      count: `TOTAL USERS: ${rows.length}`,
      footer: "Active Exchange Brokerage Sharing Statement",
      columns: columnsOf(segments),
      rows,
    }),
  });
