/*
 * Shows trades as a table or, when the surrounding panel is narrow, as compact rows. MarketOrders
 * measures the panel and picks one of the two; both get the same trades and load state from the
 * dashboard. The role in the session then decides which account levels appear: through the columns
 * in the table, through the upline tags in the compact row.
 */
import { TriangleAlert } from "lucide-react";
import { useLayoutEffect, useMemo, useRef, useState } from "react";
import { AccountLink, UplineTags } from "@/core/accounts/AccountLink";
import { accountAt } from "@/core/accounts/chain";
import { LEVEL, levelsBelow } from "@/core/accounts/levels";
import { UPLINE_JOINS } from "@/core/accounts/upline-columns";
import { fixed, roundTo } from "@/core/format/numbers";
import { dateText } from "@/core/format/periods";
import { text } from "@/core/read";
import { useSession } from "@/core/session/session";
import { type Column, columnsForRole } from "@/core/table/columns";
import { DataTable } from "@/core/table/DataTable";
import { type Keyed, keyOf } from "@/core/table/keyed";
import { BREAKPOINTS } from "@/core/ui/breakpoints";
import { cx } from "@/core/ui/cx";
import { SideBadge } from "@/core/ui/display/SideBadge";
import { TONE_TEXT, TONE_TINT, toneOf } from "@/core/ui/tones";
import { Rows } from "../BlockList";
import { Tag } from "../cards/Tag";
import { fillText, TradeHeadline, TypeTag, tradeRowClass, typeTone } from "../cards/trade-parts";
import type { HomeTradeEntry } from "../summary";
import type { Dashboard } from "../useDashboard";

/**
 * Keyed, because the table takes each row's key from keyOf.
 */
type TradeColumn = Column<Keyed<HomeTradeEntry>>;

const SECOND_LINE = "block font-normal text-3xs text-muted";

/**
 * The five account columns differ in key, title, viewers and width, so they are made from the
 * levels. The array sets their order, with the broker after the user.
 */
const ACCOUNT_COLUMNS = [LEVEL.admin, LEVEL.super, LEVEL.master, LEVEL.user, LEVEL.broker].map(
  ({ key, word, viewers }): TradeColumn => ({
    key,
    title: word,
    roles: viewers,
    width: key === "user" ? 84 : 56,
    truncate: true,
    joins: UPLINE_JOINS[key],
    sortBy: false,
    // Gives the table the plain name, while the cell below draws a link. An account without a name
    // has no text here but shows "-" on screen.
    value: (trade) => accountAt(trade, key).username,
    cell(trade) {
      const account = accountAt(trade, key);
      return (
        <AccountLink
          account={account}
          className={cx("uppercase!", key === "user" ? "font-semibold" : "text-muted")}
        >
          {account.username || "-"}
        </AccountLink>
      );
    },
  }),
);

/** Without trailing zeros. */
const plainAmount = (amount: number) => text(roundTo(amount, 6));

/**
 * Makes a right-aligned column for a figure. The title doubles as the key, so no two columns made
 * here may share a title.
 */
const figure = (title: string, cell: TradeColumn["cell"], joins?: number): TradeColumn => ({
  key: title,
  title,
  width: 36,
  joins,
  align: "right",
  cell,
});

/**
 * Lists the columns for all roles; columnsForRole picks from them later. Just the account columns
 * name their viewers, so a new column that some roles must not see needs roles of its own.
 */
const COLUMNS: readonly TradeColumn[] = [
  ...ACCOUNT_COLUMNS,
  {
    key: "symbol",
    title: "Symbol",
    width: 88,
    cell: ({ symbol, isSuspected, expiry }) => (
      <span className="block leading-4">
        <span className="flex items-center gap-1.5 font-semibold uppercase">
          {symbol}
          {isSuspected && (
            <Tag tint={TONE_TINT.sell}>
              <TriangleAlert aria-hidden="true" className="size-2.5" />
              SUSPECTED
            </Tag>
          )}
        </span>
        <span className={SECOND_LINE}>{dateText(expiry, "DD-MMM")}</span>
      </span>
    ),
  },
  figure("Qty", ({ qty }) => text(qty)),
  figure("Open", ({ openRate }) => <span className="text-muted">{text(openRate)}</span>),
  figure("Rate", ({ rate }) => text(rate), 3),
  {
    key: "side",
    title: "B/S",
    width: 36,
    joins: 7,
    align: "center",
    cell: ({ side }) => <SideBadge buy={side === "buy"} />,
  },
  figure("Balance", ({ balance }) => fixed(balance)),
  figure("Volume", ({ volume }) => fixed(volume), 2),
  {
    key: "type",
    title: "Type",
    width: 44,
    align: "center",
    // Uses typeTone like TypeTag does in the compact row, so a type has the same tone in both
    // views.
    cell: (trade) => (
      <span className={cx("font-medium text-2xs uppercase", TONE_TEXT[typeTone(trade)])}>{trade.type}</span>
    ),
  },
  figure("Comm", ({ commission }) => <span className="text-sell">{plainAmount(commission)}</span>, 6),
  figure("P/L", ({ pnl }) => (
    <span className={cx("font-semibold", TONE_TEXT[toneOf(pnl)])}>{plainAmount(pnl)}</span>
  )),
  {
    key: "other",
    title: "Other",
    width: 56,
    joins: 4,
    align: "center",
    truncate: true,
    sortBy: false,
    // The raw remark is the value; the dash for an empty one exists in the cell alone. Since the
    // cell is cut short, the title attribute holds the whole text.
    value: ({ remark }) => remark,
    cell: ({ remark }) => (
      <span title={remark} className="text-muted">
        {remark || "-"}
      </span>
    ),
  },
  figure(
    "Date",
    ({ createdAt }) => (
      <span className="block leading-4">
        {dateText(createdAt, "HH:mm:ss")}
        <span className={SECOND_LINE}>{dateText(createdAt, "DD-MM-YYYY")}</span>
      </span>
    ),
    8,
  ),
];

interface TradesProps {
  trades: readonly Keyed<HomeTradeEntry>[];
  dashboard: Dashboard;
}

/** Goes by the width of the block, not the window: in a narrow column the table would show nothing but names. */
export function MarketOrders({ trades, dashboard }: TradesProps) {
  const frame = useRef<HTMLDivElement>(null);
  // Starts as wide; the layout effect corrects it before the browser paints, so a narrow panel
  // does not flash the table first.
  const [isNarrow, setNarrow] = useState(false);
  // Runs once per mount. The frame stays mounted while its content switches between table and
  // rows, so the observer keeps watching the same panel.
  useLayoutEffect(() => {
    // The panel, whose width does not depend on the list's scroll bar.
    const panel = frame.current?.closest("section");
    // Outside a section there is nothing to measure, and the table stays.
    if (!panel) return;
    // A panel exactly as wide as the breakpoint still gets the table. Setting an unchanged value
    // causes no new layout, so this may run on every change of size.
    const measure = () => setNarrow(panel.offsetWidth < BREAKPOINTS.sm);
    const observer = new ResizeObserver(measure);
    observer.observe(panel);
    measure();
    // Without this the observer would go on reporting to a component that has gone.
    return () => observer.disconnect();
  }, []);
  // With "contents" the frame makes no box, so the table or the rows take part directly in the
  // flex column of the list around them. For the same reason the frame has no width of its own to
  // measure.
  return (
    <div ref={frame} className="contents">
      {isNarrow ? (
        <Rows load={dashboard.load} entries={trades}>
          {(entry) => <CompactTradeRow entry={entry} />}
        </Rows>
      ) : (
        <MarketOrdersTable trades={trades} dashboard={dashboard} />
      )}
    </div>
  );
}

/**
 * A separate component, so that the columns are worked out just while the table is shown.
 */
function MarketOrdersTable({ trades, dashboard }: TradesProps) {
  const role = useSession((session) => session.role);
  // Keeps the same array until the role changes, rather than handing the table new columns on each
  // render.
  const columns = useMemo(() => columnsForRole(COLUMNS, role), [role]);
  return (
    <DataTable
      label="Market orders"
      columns={columns}
      rows={trades}
      rowKey={keyOf}
      load={dashboard.load}
      scrollKey={dashboard.filter}
      rowHeight={38}
      className="max-h-none flex-1"
    />
  );
}

/**
 * The client is already shown as a link, so its level is taken out of the upline tags; LEVEL.user
 * is compared by identity, not by key. Commission appears when it is above zero and is rounded to
 * whole units, unlike in the table, where it keeps up to six decimals.
 */
function CompactTradeRow({ entry: trade }: { entry: HomeTradeEntry }) {
  const role = useSession((session) => session.role);
  return (
    <div className={tradeRowClass(trade)}>
      <TradeHeadline trade={trade} detail={fillText(trade)} />
      <div className="flex min-w-0 flex-wrap items-center gap-1.5 text-2xs">
        <AccountLink account={trade.client} className="font-semibold" />
        <UplineTags row={trade} levels={levelsBelow(role).filter((level) => level !== LEVEL.user)} />
        <TypeTag trade={trade} />
        <span className="ml-auto text-muted">
          {trade.commission > 0 && `C: ${fixed(trade.commission, 0)} · `}
          {dateText(trade.createdAt, "HH:mm:ss")}
        </span>
      </div>
    </div>
  );
}
