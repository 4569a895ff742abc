/*
 * Supplies the live amounts and the square-off button that table and card share. `Amount` picks a
 * figure from an entry or from the totals, `LiveAmount` adds a rule's format, and `LiveFigure`
 * receives the result as a `read` function along with the book's `subscribe`. The button weighs
 * the session, the entry and the submission's lock to decide whether it appears and whether it is
 * busy.
 */
import { useSubmit } from "@/core/api/submit";
import { type AmountRule, amountTone, formatAmount } from "@/core/format/numbers";
import { LiveFigure } from "@/core/live/LiveFigure";
import { useSession } from "@/core/session/session";
import { Button } from "@/core/ui/controls/Button";
import { cx } from "@/core/ui/cx";
import { hidesLoss, LIVE_LOSS_SIGN } from "@/core/ui/display/LossSign";
import { canSquareOff, squareOffAccount, squareOffLock } from "./actions";
import type { PlDescriptor } from "./descriptors";
import type { PlEntry } from "./entries";
import type { PlFigures } from "./figures";
import type { LiveBook } from "./useLiveBook";

/** What every part of the screen renders from. */
export interface PlView {
  screen: PlDescriptor;
  book: LiveBook;
}

interface LiveAmountProps {
  book: LiveBook;
  rule: AmountRule;
  /**
   * Must fetch its value from the book when called; returning a number captured at render would
   * freeze the display.
   */
  read: () => number;
}

export const LiveAmount = ({ book, rule, read }: LiveAmountProps) => (
  <LiveFigure
    subscribe={book.subscribe}
    read={read}
    format={(value) => formatAmount(value, rule)}
    signed={(value) => amountTone(value, rule) === "buy"}
    className={cx("font-semibold tabular-nums", hidesLoss(rule) && LIVE_LOSS_SIGN)}
  />
);

interface AmountProps extends Omit<LiveAmountProps, "read"> {
  of: keyof PlFigures;
  /** Without it, the screen's total. */
  entry?: PlEntry;
}

/**
 * The lookup stays inside `read` so that each call gets current figures. With `of="net"` and no
 * entry it takes `net` from the book's totals.
 */
export const Amount = ({ book, rule, of, entry }: AmountProps) => (
  <LiveAmount book={book} rule={rule} read={() => (entry ? book.figuresOf(entry) : book.totals())[of]} />
);

/** A client's self share, followed by its percentage. */
export const ShareWithPercent = ({ screen, book, entry }: PlView & { entry: PlEntry }) => (
  <>
    <Amount book={book} entry={entry} of="self" rule={screen.rules.rowSelf} />{" "}
    <span className="text-2xs text-muted">({entry.self.percent}%)</span>
  </>
);

interface SquareOffButtonProps {
  screen: PlDescriptor;
  entry: PlEntry;
  from: "table" | "card";
}

export function SquareOffButton({ screen, entry, from }: SquareOffButtonProps) {
  const isViewOnly = useSession(({ viewOnly }) => viewOnly);
  // Stays above the early return, because React needs the same hooks in the same order on each
  // render.
  const [, isSending] = useSubmit(squareOffLock(entry));
  // The table puts a dash where the button would be, while the card gets `false`, which React
  // renders as nothing.
  if (isViewOnly || !canSquareOff(entry)) return from === "table" && <span className="text-muted">—</span>;
  const count = entry.standing.length;
  return (
    <Button
      size="small"
      variant="danger"
      title={`Square off all ${count} position(s)`}
      busy={isSending}
      onClick={() => squareOffAccount(screen, entry, from)}
      className="min-w-22 text-xs! uppercase sm:h-7! sm:px-1.5!"
    >
      {!isSending && `${from === "table" ? "Sq Off" : "SQ OFF"} (${count})`}
    </Button>
  );
}
