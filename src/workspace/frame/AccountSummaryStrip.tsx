/*
 * Shows the main figures of an account in a single strip. ITEMS holds a label, a field and a
 * colour rule for each figure, and the component filters and renders that list. The booked amount
 * stands outside the list because it stays fixed at the right edge while the others scroll beneath
 * it.
 */
import { formatTrimmed } from "@/core/format/numbers";
import { type AccountDetail, type FigureField, isClient } from "../account/detail";

// The strip keeps its own dark background and colours in every theme.
const GREEN = "text-[#22c55e]";
const RED = "text-[#ef4444]";
const BLUE = "text-[#3b82f6]";

/**
 * Zero counts as a gain and is green.
 */
const bySign = (value: number): string => (value >= 0 ? GREEN : RED);

/**
 * The colour rule gets the value as it was read, so it can tell a missing figure from a zero,
 * which look the same once written.
 */
interface Item {
  label: string;
  field: FigureField;
  colour: (value: number | undefined) => string;
  clientsOnly?: boolean;
}

/**
 * The default only chooses a colour: a missing result is coloured like -1 and is red, while a real
 * 0 is green. amountText writes both as 0.
 */
const result = (value = -1) => bySign(value);
const amountText = (value = 0) => formatTrimmed(value);

/**
 * The order here is the order on screen. Labels also serve as React keys, so they must differ.
 */
const ITEMS: Item[] = [
  { label: "Credit Limit", field: "deposit_total", colour: () => GREEN, clientsOnly: true },
  { label: "Current Balance", field: "deposit_current", colour: () => BLUE, clientsOnly: true },
  { label: "Weekly P/L", field: "profit_loss", colour: result },
  { label: "Lifetime P/L", field: "net_profit_loss", colour: result },
  { label: "Commission", field: "commission", colour: () => RED },
  { label: "Net Commission", field: "net_commission", colour: () => RED },
];

/** The figures of the account in the workspace. On phones they scroll sideways. */
export function AccountSummaryStrip({ account }: { account: AccountDetail }) {
  // An item without clientsOnly is kept for every account. The credit limit and the balance are
  // dropped unless the account is a client.
  const items = ITEMS.filter(({ clientsOnly }) => !clientsOnly || isClient(account));
  return (
    <dl
      tabIndex={0}
      className="no-scrollbar flex min-h-10 shrink-0 items-center gap-x-3 overflow-x-auto whitespace-nowrap bg-[#0f172a] pl-4 font-semibold text-2xs text-white/70 uppercase tabular-nums -outline-offset-2 sm:flex-wrap sm:py-1 sm:pr-4 xl:gap-x-5 xl:text-xs"
    >
      {items.map(({ label, field, colour }) => (
        <div key={label} className="flex gap-1.5">
          <dt>{label}:</dt>
          <dd className={colour(account[field])}>{amountText(account[field])}</dd>
        </div>
      ))}
      <div className="sticky right-0 ml-auto flex items-center gap-1.5 self-stretch bg-[#0f172a] max-sm:px-4 max-sm:shadow-[-12px_0_12px_#0f172a]">
        <dt>BOOKED :</dt>
        <dd className={bySign(account.profit_loss ?? 0)}>{amountText(account.profit_loss)}</dd>
      </div>
    </dl>
  );
}
