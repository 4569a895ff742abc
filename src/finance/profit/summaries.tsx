/*
 * Shows the totals of a profit screen as summary cards, as a phone header and as a phone footer.
 * The components pass the live book down instead of reading totals themselves, so a new quote need
 * not render a whole card row or section again. `Mark` subscribes to the book on its own and picks
 * its arrow from the total's sign.
 */
import { Activity, ArrowDown, ArrowUp, ChartPie, Scale, Wallet } from "lucide-react";
import { useSyncExternalStore } from "react";
import { type AmountRule, amountTone } from "@/core/format/numbers";
import { Badge } from "@/core/ui/display/Badge";
import { SummaryCards } from "@/core/ui/page/SummaryCards";
import { Amount, type PlView } from "./cells";
import { SIGNED } from "./descriptors";
import type { PlFigures } from "./figures";
import type { LiveBook } from "./useLiveBook";

/**
 * `of` picks the figure from the book's totals, and `rule` decides how its sign and tone are
 * shown.
 */
interface TotalProps {
  book: LiveBook;
  of: keyof PlFigures;
  rule: AmountRule;
}

/** Renders only when the total changes its sign. */
function Mark({ book, of, rule }: TotalProps) {
  // The snapshot is just -1, 0 or 1. A total going from 120 to 340 gives 1 both times, so React
  // sees no change and skips the render.
  const sign = useSyncExternalStore(book.subscribe, () => Math.sign(book.totals()[of]));
  if (sign === 0) return null;
  // The arrow follows the rule's tone and not the bare sign, so it agrees with the colour that the
  // same rule gives.
  return amountTone(sign, rule) === "buy" ? (
    <ArrowUp aria-hidden="true" className="size-3.5 text-buy" />
  ) : (
    <ArrowDown aria-hidden="true" className="size-3.5 text-sell" />
  );
}

/**
 * `as const` keeps each `of` as a literal; widened to string it would no longer fit `keyof
 * PlFigures`.
 */
const CARDS = [
  { of: "live", label: "Profit / Loss (Live)", icon: <Activity /> },
  { of: "net", label: "Profit / Loss (Net)", icon: <Scale /> },
  { of: "booked", label: "Realized (Booked)", icon: <Wallet /> },
  { of: "self", label: "Self Share", icon: <ChartPie /> },
] as const;

export function PlSummaryCards({ screen, book, isKnown }: PlView & { isKnown: boolean }) {
  const figures = CARDS.map(({ of, ...card }) => {
    // The viewer's share follows the screen's own rule, since screens differ in how they write it.
    // The other three totals use the common one.
    const total = { book, of, rule: of === "self" ? screen.rules.totalSelf : SIGNED };
    const value = (
      <span className="flex items-center gap-1">
        <Amount {...total} />
        <Mark {...total} />
      </span>
    );
    return { ...card, value };
  });
  return <SummaryCards figures={figures} isKnown={isKnown} />;
}

/**
 * Shared by the phone header and footer, which show the same three totals under longer and shorter
 * names.
 */
const RESULTS = [
  { of: "booked", tile: "Booked", short: "Booked" },
  { of: "live", tile: "Live P/L", short: "Live" },
  { of: "net", tile: "Net P/L", short: "Net" },
] as const;

/** `count` is undefined until the list has loaded. */
export function PhoneSummary({ screen, book, count }: PlView & { count: number | undefined }) {
  // Compares with undefined, so a loaded list of 0 accounts shows real totals and "--" is kept for
  // a list still to come.
  const total = (of: keyof PlFigures, rule: AmountRule) =>
    count === undefined ? "--" : <Amount book={book} of={of} rule={rule} />;
  return (
    <section className="grid shrink-0 gap-2 bg-card px-3 pt-3 text-muted text-xs">
      <dl className="flex flex-wrap gap-2 text-center">
        {RESULTS.map(({ of, tile }) => (
          <div key={of} className="flex-1 whitespace-nowrap rounded-lg bg-well px-1.5 py-2">
            <dt className="font-semibold text-2xs uppercase tracking-wide">{tile}</dt>
            <dd className="text-sm">{total(of, SIGNED)}</dd>
          </div>
        ))}
      </dl>
      <p className="flex justify-between gap-3">
        <span>
          {screen.level.word}s: <strong className="font-semibold text-ink">{count ?? "--"}</strong>
        </span>
        <span>Self Share: {total("self", screen.rules.totalSelf)}</span>
      </p>
    </section>
  );
}

/**
 * `count` arrives here as finished text, and the totals have no "--" state as in `PhoneSummary`.
 */
export const PhoneTotals = ({ book, count }: { book: LiveBook; count: string }) => (
  <footer className="sticky bottom-0 mt-auto grid shrink-0 gap-1 border-line border-t bg-card px-3 py-2 text-xs">
    <p className="flex items-center gap-2 font-semibold">
      Summary <Badge tone="brand">{count}</Badge>
    </p>
    <p className="flex flex-wrap justify-between gap-x-2 text-muted max-[359px]:text-2xs">
      {RESULTS.map(({ of, short }) => (
        <span key={of}>
          {short}: <Amount book={book} of={of} rule={SIGNED} />
        </span>
      ))}
    </p>
  </footer>
);
