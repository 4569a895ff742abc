import { ArrowDownLeft, ArrowUpRight, StickyNote } from "lucide-react";
import { type ReactNode, useMemo } from "react";
import type { Load } from "@/core/api/useLoad";
import { formatTime } from "@/core/format/dates";
import { type AmountFormat, fixed } from "@/core/format/numbers";
import type { Column } from "@/core/table/columns";
import { keyOf } from "@/core/table/keyed";
import { ResponsiveList } from "@/core/table/ResponsiveList";
import { useList } from "@/core/table/useList";
import type { Breakpoint } from "@/core/ui/breakpoints";
import { cx } from "@/core/ui/cx";
import { Badge } from "@/core/ui/display/Badge";
import { EmptyState } from "@/core/ui/states/EmptyState";
import { Loading } from "@/core/ui/states/Loading";
import { TONE_TEXT } from "@/core/ui/tones";
import { amountOf, type BookEntry, type EntryKind, isInflow, kindOf } from "./entries";
import { bookAmount, entryTone } from "./figures";

/** How one view writes its entries. */
export interface EntryStyle {
  heads: readonly [date: string, remarks: string, comment: string, kind: string, amount: string];
  datePattern: string;
  timePattern: string;
  kinds: Record<EntryKind, string>;
  amountSign: AmountFormat["sign"];
  noRemarks: { row: string; card: string };
  /** Remarks keep to one line instead of two. */
  oneLineRemarks?: boolean;
  noComment: string;
  tintsSettlements: boolean;
  /** A card has its amount beside the remarks instead of on a line of its own. */
  shortCards?: boolean;
  cardsBelow: Breakpoint;
  loading: string;
  /** The loading text replaces the entries in every load, except when a failed one is repeated. */
  hidesWhileReloading?: boolean;
  empty: { title: string; sub: string };
}

export function FlowIcon({ isIn }: { isIn: boolean }) {
  const Icon = isIn ? ArrowDownLeft : ArrowUpRight;
  return <Icon aria-hidden="true" className="size-4 shrink-0" />;
}

interface CellProps {
  entry: BookEntry;
  style: EntryStyle;
}

function KindBadge({ entry, style }: CellProps) {
  const kind = kindOf(entry);
  return (
    // The badge is translucent, and on a tinted row its text would lose contrast.
    <span className="inline-flex rounded bg-card">
      <Badge tone={kind === "none" ? "neutral" : entryTone(entry)}>{style.kinds[kind]}</Badge>
    </span>
  );
}

const Amount = ({ entry, style }: CellProps) => (
  <span
    className={cx(
      "inline-flex shrink-0 items-center gap-1 font-semibold tabular-nums",
      TONE_TEXT[entryTone(entry)],
    )}
  >
    <FlowIcon isIn={isInflow(entry)} />
    {bookAmount(amountOf(entry), style.amountSign)}
  </span>
);

const Remarks = ({ entry, style, fallback }: CellProps & { fallback: string }) => (
  <>
    <div
      title={entry.remarks}
      className={cx(
        style.oneLineRemarks ? "truncate" : "wrap-anywhere line-clamp-2 whitespace-normal",
        entry.remarks ? "font-medium uppercase" : "text-muted",
      )}
    >
      {entry.remarks || fallback}
    </div>
    {kindOf(entry) === "cashDeposit" && entry.interestRate !== 0 && (
      <Badge tone="buy">Interest: {fixed(entry.interestRate)}%</Badge>
    )}
  </>
);

/** The minimum widths are small enough for the table to fit beside the form. */
function columnsOf(style: EntryStyle): Column<BookEntry>[] {
  const [date, remarks, comment, kind, amount] = style.heads;
  return [
    {
      key: "date",
      title: date,
      width: 68,
      share: 18,
      cell: ({ time }) => (
        <div className="py-1.5 tabular-nums">
          {formatTime(time, style.datePattern) || "--"}
          <div className="text-2xs text-muted">{formatTime(time, style.timePattern)}</div>
        </div>
      ),
    },
    {
      key: "remarks",
      title: remarks,
      width: 122,
      share: 32,
      truncate: true,
      cell: (entry) => <Remarks entry={entry} style={style} fallback={style.noRemarks.row} />,
    },
    {
      key: "comment",
      title: comment,
      width: 76,
      share: 20,
      truncate: true,
      cell: (entry) => (
        <span
          title={entry.comment}
          className="wrap-anywhere line-clamp-2 whitespace-normal text-balance text-muted text-xs"
        >
          {entry.comment || style.noComment}
        </span>
      ),
    },
    {
      key: "kind",
      title: kind,
      width: 57,
      share: 15,
      align: "center",
      cell: (entry) => <KindBadge entry={entry} style={style} />,
    },
    {
      key: "amount",
      title: amount,
      width: 57,
      share: 15,
      align: "right",
      // Stays in view when a narrow window makes the table scroll sideways.
      actions: true,
      cell: (entry) => <Amount entry={entry} style={style} />,
    },
  ];
}

const EntryCard = ({ entry, style }: CellProps) => (
  <div className="grid grid-cols-1 gap-1.5 text-dense">
    <div className="flex items-center justify-between gap-2">
      <span className="flex items-center gap-1 text-muted text-xs tabular-nums">
        {!style.shortCards && <FlowIcon isIn={isInflow(entry)} />}
        {formatTime(entry.time, `${style.datePattern} | ${style.timePattern}`) || "--"}
      </span>
      <KindBadge entry={entry} style={style} />
    </div>
    <div className={cx("flex", style.shortCards ? "items-center gap-3" : "flex-col gap-1.5")}>
      <div className="min-w-0 flex-1">
        <Remarks entry={entry} style={style} fallback={style.noRemarks.card} />
        {entry.comment && (
          <p className="wrap-anywhere flex gap-1 text-muted text-xs">
            {style.shortCards && <StickyNote aria-hidden="true" className="mt-0.5 size-3 shrink-0" />}
            {entry.comment}
          </p>
        )}
      </div>
      <div className="flex items-center justify-between gap-2 text-sm">
        {!style.shortCards && <span className="text-muted text-xs">Amount</span>}
        <Amount entry={entry} style={style} />
      </div>
    </div>
  </div>
);

const tintOf = ({ settlement }: BookEntry) => (settlement === 0 ? undefined : "brand");

interface EntryListProps {
  entries: readonly BookEntry[];
  load: Load<unknown>;
  style: EntryStyle;
  /** Replaces the standard card. */
  card?: (entry: BookEntry) => ReactNode;
}

/** The entries in the order of the response. */
export function EntryList({ entries, load, style, card }: EntryListProps) {
  const columns = useMemo(() => columnsOf(style), [style]);
  const list = useList(entries, columns);
  const loading = <Loading text={style.loading} />;
  if (style.hidesWhileReloading && load.isLoading && !load.failure) return loading;
  return (
    <ResponsiveList
      label="Entries"
      list={list}
      rowKey={keyOf}
      rowHeight={48}
      tint={style.tintsSettlements ? tintOf : undefined}
      cardsBelow={style.cardsBelow}
      card={card ?? ((entry) => <EntryCard entry={entry} style={style} />)}
      cardHeight={card || style.shortCards ? 76 : 112}
      // There is nothing to press in a row, and the running week is another entry each time: no row holds still.
      load={{ ...load, receivedAt: undefined }}
      // While other entries load, the frame covers the list with this text.
      loading={load.isFirst && loading}
      empty={<EmptyState {...style.empty} />}
    />
  );
}
