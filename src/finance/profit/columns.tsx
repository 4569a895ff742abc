/*
 * Builds a screen's table columns: names first, then figures, then the action. The descriptor
 * supplies names and rules and the role filters the names; profit and share cells read from the
 * live book, whereas deposit totals are summed from the matching entries. The columns' `total`
 * functions together form the footer, so placing its caption depends on which name columns are
 * left for the role.
 */
import { AccountLink } from "@/core/accounts/AccountLink";
import { accountAt } from "@/core/accounts/chain";
import { UPLINE_JOINS } from "@/core/accounts/upline-columns";
import { type AmountRule, grouped, sumOf } from "@/core/format/numbers";
import { amountColumn } from "@/core/table/amount-column";
import { type Column, columnsForRole } from "@/core/table/columns";
import { longerOf } from "@/core/table/fit";
import { Badge } from "@/core/ui/display/Badge";
import { toneAboveZero } from "@/core/ui/tones";
import { SharingBrokersChip, sharesText } from "../sharing/summaries";
import { Amount, type PlView, ShareWithPercent, SquareOffButton } from "./cells";
import { BARE, type NameColumn, type PlDescriptor } from "./descriptors";
import type { PlEntry } from "./entries";
import type { PlFigures } from "./figures";

type PlColumn = Column<PlEntry>;

const CAPTION = "Total Summary";

const DASH = () => <span className="text-muted">—</span>;

function nameColumn(screen: PlDescriptor, { level, title, missing }: NameColumn): PlColumn {
  // Compared by reference, which works because the descriptors take `level` and `names` from the
  // same `LEVEL` objects; a copied level would be treated as an upline.
  const isOwn = level === screen.level;
  const hasChip = isOwn && screen.showsShareDetails;
  const accountOf = (entry: PlEntry) => (isOwn ? entry.account : accountAt(entry, level.key));
  return {
    key: level.key,
    title: title ?? `${level.word} Name`,
    width: hasChip ? 108 : 92,
    truncate: true,
    joins: isOwn ? undefined : UPLINE_JOINS[level.key],
    sortBy: false,
    // Not the plain name: it weighs the username against the footer's caption and, with a chip,
    // the brokers' text. Do not use it where the account's name is needed.
    value: (entry) =>
      longerOf(longerOf(accountOf(entry).username, CAPTION), hasChip ? sharesText(entry.sharingBrokers) : ""),
    cell: (entry) => {
      const account = accountOf(entry);
      return (
        <>
          <AccountLink account={account} className={isOwn ? "font-semibold uppercase" : "uppercase"}>
            {account.username || missing}
          </AccountLink>
          {hasChip && <SharingBrokersChip brokers={entry.sharingBrokers} />}
        </>
      );
    },
  };
}

/** The caption leads the broker table, and the client table when that starts with the super. */
function nameColumns(screen: PlDescriptor, role: number | undefined): PlColumn[] {
  const columns = columnsForRole(screen.names, role).map((name) => nameColumn(screen, name));
  const own = columns.findIndex(({ key }) => key === screen.level.key);
  // On the client screen, names that start with the super take the caption at index 0; if the role
  // hides the super, it moves to the client's own column. With share details it is always the own
  // column: index 1 when the super screen shows admin and super. If the own column were absent,
  // `own` would be -1 and no column would match.
  const isUnderOwn = screen.showsShareDetails || (screen.level.key === "user" && columns[0]?.key !== "super");
  const captionAt = isUnderOwn ? own : 0;
  return columns.map((column, index) => {
    if (index === captionAt) return { ...column, total: () => CAPTION };
    return screen.showsShareDetails ? { ...column, total: DASH } : column;
  });
}

/**
 * Row and footer differ only in the rule and the entry: without an entry, `Amount` reads the
 * book's totals.
 */
function liveColumn(
  { book }: PlView,
  of: keyof PlFigures,
  title: string,
  [row, total]: readonly [row: AmountRule, total: AmountRule],
): PlColumn {
  return {
    key: of,
    title,
    width: 64,
    align: "right",
    cell: (entry) => <Amount book={book} entry={entry} of={of} rule={row} />,
    total: () => <Amount book={book} of={of} rule={total} />,
  };
}

const depositColumn = (
  key: "depositTotal" | "depositCurrent",
  title: string,
  matching: readonly PlEntry[],
): PlColumn =>
  amountColumn({
    key,
    title,
    amount: (entry) => entry[key],
    rule: { decimals: 0, sign: "none" },
    // `matching` is captured when the column is built, so the columns must be rebuilt when the
    // search changes. Deposits of 100 and 250 give 350, even if the second entry is idle and has
    // no row.
    total: () => grouped(sumOf(matching, (entry) => entry[key])),
  });

/**
 * Percentages of separate accounts do not add up, hence the dash in the footer.
 */
const PERCENT: PlColumn = {
  key: "percent",
  title: "Self Sharing %",
  width: 84,
  joins: 2,
  align: "center",
  cell: ({ self }) => <Badge tone="brand">{self.percent}%</Badge>,
  total: DASH,
};

/** `matching` are the entries that match the search, idle ones included: their deposits count. */
export function plColumns(view: PlView, role: number | undefined, matching: readonly PlEntry[]): PlColumn[] {
  const { screen } = view;
  const { row, footer, rowSelf, totalSelf } = screen.rules;
  const results = [
    liveColumn(view, "booked", "Booked P&L", [row, footer]),
    { ...liveColumn(view, "live", "Live P&L", [row, footer]), joins: 4 },
    liveColumn(view, "net", "Net P&L", [row, footer]),
  ];
  const self = liveColumn(view, "self", "Self Share", [rowSelf, totalSelf]);
  // The one pair of rules here that does not come from the descriptor; the footer keeps `BARE` but
  // swaps its tone function.
  const selfLive = liveColumn(view, "selfLive", "Self Live P&L", [BARE, { ...BARE, tone: toneAboveZero }]);
  // The client table shows the percentage inside the self share cell, which is why that column
  // grows from 64 to 88 and `PERCENT` is left out.
  const figures: PlColumn[] =
    screen.level.key === "user"
      ? [
          depositColumn("depositTotal", "Deposit Total", matching),
          { ...depositColumn("depositCurrent", "Deposit Current", matching), joins: 2 },
          ...results,
          { ...self, width: 88, cell: (entry) => <ShareWithPercent {...view} entry={entry} /> },
        ]
      : [...results, PERCENT, self, ...(screen.showsShareDetails ? [{ ...selfLive, joins: 3 }] : [])];
  return [
    ...nameColumns(screen, role),
    ...figures,
    {
      key: "action",
      title: "Action",
      width: 96,
      align: "center",
      actions: true,
      // `from` selects the descriptor's method for the table, which can differ from the card's:
      // the admin screen has "each" here and "all" on its card.
      cell: (entry) => <SquareOffButton screen={screen} entry={entry} from="table" />,
    },
  ];
}
