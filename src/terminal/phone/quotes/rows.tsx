/*
 * Draws the rows of the phone's quote list and of the lists for editing it and adding to it. The
 * two live rows subscribe to a quote by the instrument's id, work out its decimals from instrument
 * and quote together, and pass both to the price formatters. In the table row the column
 * definitions turn that pair into text and colour, while the list row has a fixed layout. The edit
 * and result rows show no prices; they share one frame and report taps through their callbacks. No
 * row keeps state of its own.
 */
import { Check, Plus } from "lucide-react";
import { priceText } from "@/chart";
import { fixed } from "@/core/format/numbers";
import { dayChange, dayPercent } from "@/core/live/day-change";
import { DragHandle } from "@/core/table/reorder";
import { cx } from "@/core/ui/cx";
import { spreadPoints } from "../../model/contract";
import { toPoints } from "../../model/deals";
import { type Listing, quoteDigits } from "../../model/instruments";
import { moveClass } from "../../parts";
import { type LiveQuote, useLiveQuote } from "../../state/live";
import { BigPrice } from "../ui/BigPrice";

const MUTED = "text-muted";
/**
 * Cuts the last eight characters, so "2030-01-02 09:30:15" gives "09:30:15". Without a timestamp
 * the result is undefined, and each caller puts its own dashes there.
 */
const clockOf = ({ Timestamp }: LiveQuote): string | undefined => Timestamp?.slice(-8);

export interface QuoteColumn {
  key: string;
  title: string;
  /**
   * Gets the decimals as an argument, so a column needs no knowledge of the instrument. Leaving
   * out the class keeps the row's own text colour.
   */
  cell: (quote: LiveQuote, digits: number) => [text: string | number, className?: string];
}

/**
 * The keys must differ, because QuoteTableRow uses them as React keys.
 */
export const QUOTE_COLUMNS: readonly QuoteColumn[] = [
  {
    key: "bid",
    title: "Bid",
    cell: ({ Bid, bidDir }, digits) => [priceText(Bid, digits), moveClass(bidDir)],
  },
  {
    key: "ask",
    title: "Ask",
    cell: ({ Ask, askDir }, digits) => [priceText(Ask, digits), moveClass(askDir)],
  },
  {
    key: "day",
    title: "Day %",
    // Only a missing percentage becomes a muted dash; a day without change is still written as a
    // percentage.
    cell(quote) {
      const percent = dayPercent(quote);
      return percent === undefined ? ["-", MUTED] : [`${fixed(percent)}%`, moveClass(percent)];
    },
  },
  { key: "spread", title: "Spread", cell: (quote, digits) => [spreadPoints(quote, digits) ?? "-", MUTED] },
  { key: "high", title: "High", cell: ({ High }, digits) => [priceText(High, digits)] },
  { key: "low", title: "Low", cell: ({ Low }, digits) => [priceText(Low, digits)] },
  { key: "last", title: "Last", cell: ({ LTP }, digits) => [priceText(LTP, digits)] },
  { key: "time", title: "Time", cell: (quote) => [clockOf(quote) ?? "-", MUTED] },
];

/** The symbol stays in view while more columns than fit are scrolled sideways. */
export const NAME_CELL = "sticky left-0 w-29 grow bg-inherit pl-3.5 text-left";
/**
 * No shrinking here: when the columns need more than the screen's width, the row overflows and can
 * be scrolled. Digits of equal width keep a changing price from shifting sideways.
 */
export const VALUE_CELL = "w-17 shrink-0 grow pr-2 text-right tabular-nums";

interface QuoteTableRowProps {
  instrument: Listing;
  columns: readonly QuoteColumn[];
  onTap: () => void;
}

/**
 * The button needs its solid background: the sticky name cell inherits it and so covers the values
 * that scroll beneath it.
 */
export function QuoteTableRow({ instrument, columns, onTap }: QuoteTableRowProps) {
  const quote = useLiveQuote(instrument.id);
  const digits = quoteDigits(instrument, quote);
  return (
    <button
      type="button"
      onClick={onTap}
      className="flex h-11 w-full items-center border-line border-b bg-surface text-xs -outline-offset-2"
    >
      <span className={cx(NAME_CELL, "line-clamp-2 text-ellipsis font-bold tracking-tight")}>
        {instrument.name}
      </span>
      {columns.map(({ key, cell }) => {
        const [value, className] = cell(quote, digits);
        return (
          <span key={key} className={cx(VALUE_CELL, className)}>
            {value}
          </span>
        );
      })}
    </button>
  );
}

export function QuoteListRow({ instrument }: { instrument: Listing }) {
  const quote = useLiveQuote(instrument.id);
  const digits = quoteDigits(instrument, quote);
  // A missing change counts as 0, so this row shows zero points and 0 percent where the table
  // shows a dash.
  const change = dayChange(quote) ?? 0;
  // Builds the bid and the ask alike, with the same decimals. The day's low goes under the bid and
  // its high under the ask.
  const side = (price: number | undefined, move: number, extreme: string) => (
    <span className="grid min-w-[22%] shrink-0 justify-items-end">
      <BigPrice price={price} digits={digits} className={moveClass(move)} />
      <span className={MUTED}>{extreme}</span>
    </span>
  );
  return (
    <span className="flex h-15.75 items-center gap-2 px-3.5 text-2xs tabular-nums leading-tight">
      <span className="grid min-w-0 flex-1 *:truncate">
        <span className={moveClass(change)}>
          {toPoints(change, digits)} {fixed(dayPercent(quote) ?? 0)}%
        </span>
        <span className="font-bold text-md">{instrument.name}</span>
        <span className={MUTED}>
          {clockOf(quote) ?? "--:--:--"} · {spreadPoints(quote, digits) ?? "-"}
        </span>
      </span>
      {side(quote.Bid, quote.bidDir, `L: ${priceText(quote.Low, digits)}`)}
      {side(quote.Ask, quote.askDir, `H: ${priceText(quote.High, digits)}`)}
    </span>
  );
}

const ROW = "flex h-16 items-center border-line border-b bg-surface px-1.5";
/**
 * Sizes the icon from outside, so Check and Plus need no classes.
 */
const CIRCLE = "grid size-6 place-items-center rounded-full text-white [&_svg]:size-4";

/**
 * Without min-w-0 the block could not become narrower than its longest text, and nothing would be
 * truncated.
 */
const Names = ({ name, detail }: { name: string; detail: string }) => (
  <span className="grid min-w-0 flex-1 *:truncate">
    <span className="font-bold text-md">{name}</span>
    <span className="text-muted text-xs">{detail}</span>
  </span>
);

interface EditRowProps {
  instrument: Listing;
  isSelected: boolean;
  onToggle: () => void;
}

/**
 * The detail falls through empty texts as well as missing ones: description, then group, then
 * type.
 */
export const EditRow = ({
  instrument: { name, description, group, type },
  isSelected,
  onToggle,
}: EditRowProps) => (
  <div className={ROW}>
    <button
      type="button"
      aria-label={isSelected ? "Unselect" : "Select"}
      onClick={onToggle}
      className="p-2.5"
    >
      <span className={cx(CIRCLE, isSelected ? "bg-brand" : "border-2 border-muted/60")}>
        {isSelected && <Check />}
      </span>
    </button>
    <Names name={name} detail={description || group || type} />
    <DragHandle label="Drag to reorder" />
  </div>
);

/**
 * An empty lastDay adds no separator: "Gold" stays "Gold", but with "05 Feb" it reads "Gold · 05
 * Feb".
 */
export const ResultRow = ({
  instrument: { name, description, type, lastDay },
  onAdd,
}: {
  instrument: Listing;
  onAdd: () => void;
}) => (
  <div className={ROW}>
    <button type="button" aria-label={`Add ${name}`} onClick={onAdd} className="p-2.5">
      <span className={cx(CIRCLE, "bg-(--green-fill)")}>
        <Plus />
      </span>
    </button>
    <Names name={name} detail={(description || type) + (lastDay && ` · ${lastDay}`)} />
  </div>
);
