/*
 * Renders brokers that were already read as a line, a chip or a card, without state or requests of
 * its own. Each view disappears when the list is empty. The line and the card show amounts from
 * the side of the account that pays, while the chip's tooltip keeps the broker's side.
 */
import { formatTrimmed } from "@/core/format/numbers";
import { cx } from "@/core/ui/cx";
import { paidAmount, type SharingBroker, shortName, totalPercent } from "./sharing-broker";

interface LineProps {
  brokers: readonly SharingBroker[];
  className?: string;
}

const LINE = "block font-normal text-2xs text-muted normal-case";

const share = (broker: SharingBroker) => `${shortName(broker)} ${broker.percent}%`;

/** The line under a bill's week. */
export function SharingBrokersInline({ brokers, className }: LineProps) {
  if (brokers.length === 0) return null;
  // An amount of 1234.4 appears as "-1,234", because the account pays what the broker receives.
  const items = brokers.map((broker) => `${share(broker)} ${paidAmount(broker.amount)}`);
  return <span className={cx(LINE, className)}>Sharing brokers: {items.join(" · ")}</span>;
}

/**
 * Gives an empty string instead of "Sharing 0%:" when there are no brokers.
 */
export const sharesText = (brokers: readonly SharingBroker[]): string =>
  brokers.length === 0 ? "" : `Sharing ${totalPercent(brokers)}%: ${brokers.map(share).join(" · ")}`;

/** The line beside an account's name; its tooltip has the amounts. */
export function SharingBrokersChip({ brokers }: Pick<LineProps, "brokers">) {
  if (brokers.length === 0) return null;
  // The sign is not turned here and decimals are kept: 1234.4 gives "1,234.4".
  const lines = brokers.map(({ name, percent, amount }) => `${name} ${percent}%: ${formatTrimmed(amount)}`);
  return (
    <span title={lines.join("\n")} className={cx(LINE, "truncate")}>
      {sharesText(brokers)}
    </span>
  );
}

/**
 * The colour tests the broker's sign and the text shows the payer's: 50 is "-50" in the sell
 * colour, -50 is "+50" in the buy colour.
 */
const Paid = ({ amount }: { amount: number }) => (
  <span className={cx("shrink-0 font-semibold tabular-nums", amount > 0 ? "text-sell" : "text-buy")}>
    {paidAmount(amount)}
  </span>
);

interface BlockProps {
  brokers: readonly SharingBroker[];
  /** The totals as the response gives them. */
  percent: number;
  amount: number;
}

/** The card of a settlement. */
export function SharingBrokersBlock({ brokers, percent, amount }: BlockProps) {
  // Without brokers the given totals are not shown either.
  if (brokers.length === 0) return null;
  return (
    <section
      data-unbroken=""
      className="grid min-w-0 grid-cols-1 gap-2 rounded-xl border border-line bg-card px-4 py-3 text-sm"
    >
      <header className="flex items-center justify-between gap-3 border-line border-b pb-2">
        <h3 className="font-semibold text-muted text-xs uppercase tracking-wide">
          Sharing brokers · {percent}%
        </h3>
        <Paid amount={amount} />
      </header>
      {brokers.map((broker) => (
        <p key={broker.id} className="flex items-baseline gap-2">
          <strong className="truncate font-semibold">{broker.name}</strong>
          <span className="mr-auto text-muted text-xs">{broker.percent}%</span>
          <Paid amount={broker.amount} />
        </p>
      ))}
      <p className="text-2xs text-muted">Paid from this account's own share.</p>
    </section>
  );
}
