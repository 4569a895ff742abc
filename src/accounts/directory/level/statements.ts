/*
 * Turns a list of accounts into an Excel or PDF statement and saves it. Both formats take their
 * title and columns from `tableOf` and their sums from `totalsOf`, so they agree on the figures,
 * while each adds its own heading, boxes and footer. The level and the role in the session decide
 * which columns stand between the username and the amounts. An export checks for rows first, then
 * builds the document, then hands it to the save function.
 */
import type { Level } from "@/core/accounts/levels";
import { GAIN, LOSS } from "@/core/documents/colours";
import { amountColumn, type DocumentColumn, serialColumn } from "@/core/documents/columns";
import { saveExcelFile, savePdfFile } from "@/core/documents/save";
import {
  fileDate,
  generatedAt,
  signedFigure,
  statementPdf,
  statementWorkbook,
  TALL_LAYOUT,
} from "@/core/documents/statement";
import { fixed, sumOf } from "@/core/format/numbers";
import { UserRole } from "@/core/roles";
import { getSession } from "@/core/session/session";
import { type AccountRow, passwordMark, percentText } from "../account-row";
import { activeText, requireRows } from "../exports";
import type { StatusTab } from "./lists";

/**
 * The rows must already be filtered and sorted. `tab` is only printed as the filter's name and
 * selects nothing here.
 */
export interface Statement {
  level: Level;
  tab: StatusTab;
  /** In display order. */
  rows: readonly AccountRow[];
}

type StatementColumn = DocumentColumn<AccountRow>;

const SHARING = { title: "Sharing (%)", paperTitle: "Sharing", paperWidth: 20, align: "right" } as const;

const STAFF_COLUMNS: readonly StatementColumn[] = [
  {
    ...SHARING,
    sheetWidth: 12,
    // An absent sharing prints "-", but one that was received empty still goes through
    // `percentText` and prints "0%".
    value: ({ sharing }) => (sharing === undefined ? "-" : percentText(sharing)),
  },
  { title: "TPassword", sheetWidth: 14, paperWidth: 24, align: "center", value: passwordMark },
];

const BROKER_SHARING: StatementColumn = {
  ...SHARING,
  sheetWidth: 14,
  // There is no dash here: a client without a broker sharing prints "0%".
  value: (row) => percentText(row.brokerSharing),
};

/**
 * Columns marked `summed` get a figure in the total row, and the others stay blank there. A
 * missing amount counts as 0, in the cells as in `totalsOf`, so the cells and the headline sums
 * agree.
 */
const FIGURE_COLUMNS: readonly StatementColumn[] = [
  amountColumn("Gross P&L", (row) => row.profitLoss ?? 0, {
    summed: true,
    signed: true,
    sheetWidth: 16,
    paperWidth: 26,
  }),
  amountColumn("Commission", (row) => row.commission ?? 0, {
    summed: true,
    paperTitle: "Comm",
    sheetWidth: 14,
    paperWidth: 22,
  }),
  amountColumn("Net P&L", (row) => row.netProfitLoss ?? 0, {
    summed: true,
    signed: true,
    bold: true,
    sheetWidth: 16,
    paperWidth: 26,
  }),
  amountColumn("Net Commission", (row) => row.netCommission ?? 0, {
    summed: true,
    paperTitle: "Net Comm",
    sheetWidth: 16,
    paperWidth: 24,
  }),
  {
    title: "Account Status",
    paperTitle: "Status",
    sheetWidth: 16,
    paperWidth: 22,
    align: "center",
    bold: true,
    value: (row) => activeText(row.isActive),
    color: (row) => (row.isActive ? GAIN : LOSS),
  },
  {
    title: "Close Only Mode",
    paperTitle: "Close Only",
    sheetWidth: 14,
    paperWidth: 22,
    align: "center",
    value: (row) => activeText(row.isCloseOnly),
  },
  {
    title: "Created Date",
    only: "sheet",
    sheetWidth: 16,
    // The date follows the locale and time zone of the device, so two users can see different days
    // for one account.
    value: ({ createdAt }) => (createdAt === undefined ? "-" : new Date(createdAt).toLocaleDateString()),
  },
];

/** The client list has no password column, and its sharing column is for a broker only. */
function layoutOf(level: Level) {
  // The role is read from the session at each export. The username takes the paper width that the
  // level's own columns leave: 36 beside two columns, 34 beside one and 42 beside none.
  if (level.key !== "user") return { nameWidth: 36, own: STAFF_COLUMNS };
  return getSession().role === UserRole.broker
    ? { nameWidth: 34, own: [BROKER_SHARING] }
    : { nameWidth: 42, own: [] };
}

/**
 * The level's own columns go between username and gross P&L, so the position of every amount
 * column depends on the level and role. Code that addresses columns by index has to allow for
 * that.
 */
function tableOf({ level, rows }: Statement) {
  const { nameWidth, own } = layoutOf(level);
  const columns: StatementColumn[] = [
    serialColumn({ paperWidth: 10 }),
    {
      title: "Account ID",
      sheetWidth: 14,
      paperWidth: 22,
      align: "center",
      bold: true,
      value: (row) => row.id || "-",
    },
    {
      title: "Username",
      sheetWidth: 20,
      paperWidth: nameWidth,
      bold: true,
      value: (row) => row.username || "-",
    },
    ...own,
    ...FIGURE_COLUMNS,
  ];
  return { title: `${level.word.toUpperCase()} ACCOUNTS DIRECTORY STATEMENT`, columns, rows };
}

/**
 * Gross and net stay numbers because the PDF passes them to `signedFigure`, while net commission
 * is already formatted text. Everything that is not active counts as suspended, so the two counts
 * always add up to the number of rows.
 */
function totalsOf(rows: readonly AccountRow[]) {
  const sum = (field: "profitLoss" | "netProfitLoss" | "netCommission") =>
    sumOf(rows, (row) => row[field] ?? 0);
  const active = rows.filter(({ isActive }) => isActive).length;
  return {
    gross: sum("profitLoss"),
    net: sum("netProfitLoss"),
    netCommission: fixed(sum("netCommission")),
    active,
    suspended: rows.length - active,
  };
}

/**
 * The totals are computed from the same rows as the table. With -20 and 7.5 as profit and loss,
 * the gross line reads "-12.50".
 */
export function accountListWorkbook(statement: Statement) {
  const { level, tab, rows } = statement;
  const { gross, net, netCommission, active, suspended } = totalsOf(rows);
  return statementWorkbook({
    ...tableOf(statement),
    sheet: `${level.word} Accounts`,
    facts: [`Generated: ${generatedAt()}`, `Filter: ${tab.toUpperCase()}`, `Total Accounts: ${rows.length}`],
    figures: [
      ["TOTAL GROSS P&L", fixed(gross)],
      ["TOTAL NET P&L", fixed(net)],
      ["TOTAL NET COMM", netCommission],
      ["STATUS SUMMARY", `${active} Active / ${suspended} Suspended`],
    ],
  });
}

function accountListPdf(statement: Statement) {
  const { level, tab, rows } = statement;
  const { gross, net, netCommission, active, suspended } = totalsOf(rows);
  // Two separate parts, so that each count can have its own colour within one box.
  const breakdown = [
    { text: `${active} Active`, color: GAIN },
    { text: ` / ${suspended} Susp`, color: LOSS },
  ];
  // Used for the admin level only. `places` holds one pair for each of the three figures, and `as
  // const` keeps the pairs as fixed tuples instead of plain number arrays.
  const adminExtras = {
    footerNote: "Automated System Report",
    totals: {
      label: "TOTALS:",
      places: [
        [45, 64],
        [105, 122],
        [165, 183],
      ] as const,
      figures: [
        signedFigure("Gross P&L:", gross),
        signedFigure("Net P&L:", net),
        { label: "Net Comm:", value: netCommission },
      ],
    },
  };
  // The layout is copied with a smaller change to its title, so the shared `TALL_LAYOUT` stays as
  // it is. For levels other than admin the last spread receives `false`, which adds no property.
  return statementPdf({
    ...tableOf(statement),
    layout: { ...TALL_LAYOUT, title: { ...TALL_LAYOUT.title, size: 14 } },
    subtitle: `Generated: ${generatedAt()}   |   Filter Mode: ${tab.toUpperCase()}`,
    count: `TOTAL ACCOUNTS: ${rows.length}`,
    boxes: [
      { label: "ACCOUNTS BREAKDOWN", value: breakdown },
      signedFigure("TOTAL GROSS P&L", gross),
      signedFigure("TOTAL NET P&L", net),
      { label: "TOTAL NET COMMISSION", value: netCommission },
    ],
    footer: `Confidential ${level.word} Accounts Statement`,
    ...(level.key === "admin" && adminExtras),
  });
}

const fileStem = ({ word }: Level) => `${word}_Accounts_List_${fileDate()}`;

export async function exportAccountListExcel(statement: Statement): Promise<void> {
  // Without rows nothing is built or saved. The promise still resolves, so a caller cannot tell
  // this from a finished export.
  if (!requireRows(statement.rows)) return;
  await saveExcelFile({
    workbook: accountListWorkbook(statement),
    fileName: `${fileStem(statement.level)}.xlsx`,
    title: `${statement.level.word} Accounts Excel Report`,
    texts: { failed: "Failed to generate Excel file" },
  });
}

export async function exportAccountListPdf(statement: Statement): Promise<void> {
  if (!requireRows(statement.rows)) return;
  await savePdfFile({
    doc: accountListPdf(statement),
    fileName: `${fileStem(statement.level)}.pdf`,
    title: `${statement.level.word} Accounts PDF Report`,
  });
}
