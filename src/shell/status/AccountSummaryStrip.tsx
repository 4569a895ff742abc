/*
 * Shows an account record as a row of labelled amounts, with the booked figure held at the right
 * edge while the rest scrolls beneath it. ITEMS drives the row: each entry names a field of the
 * record and a function that picks the colour from its raw value. Client entries depend on the
 * record's own type, so they are absent until it has loaded.
 */
import { type Fields, readAmount } from "@/core/read";
import { UserRole } from "@/core/roles";
import { formatStripAmount } from "./strip-amount";

// The strip keeps its own dark background and colours in every theme.
const GREEN = "text-[#22c55e]";
const RED = "text-[#ef4444]";
const BLUE = "text-[#3b82f6]";

/**
 * Zero counts as a gain and is green.
 */
const bySign = (value: number): string => (value >= 0 ? GREEN : RED);

interface Item {
  label: string;
  field: string;
  colour: (value: unknown) => string;
  clientsOnly?: boolean;
}

/**
 * A value that readAmount gives as null or undefined is treated as -1 and comes out red.
 */
const result = (value: unknown) => bySign(readAmount(value) ?? -1);

/**
 * Labels double as React keys and must stay unique.
 */
const ITEMS: Item[] = [
  { label: "Credit Limit", field: "deposit_total", colour: () => GREEN, clientsOnly: true },
  { label: "Current Balance", field: "deposit_current", colour: () => BLUE, clientsOnly: true },
  { label: "Weekly P/L", field: "profit_loss", colour: result },
  { label: "Lifetime P/L", field: "net_profit_loss", colour: result },
  { label: "Commission", field: "commission", colour: () => RED },
  { label: "Net Commission", field: "net_commission", colour: () => RED },
];

/** The figures of the account in the workspace; 0 until its record has loaded. */
export function AccountSummaryStrip({ user = {} }: { user?: Fields }) {
  // Entries without the clientsOnly mark are shown for every type of account.
  const items = ITEMS.filter(({ clientsOnly }) => !clientsOnly || user.type === UserRole.client);
  return (
    <dl
      data-figures=""
      className="no-scrollbar flex h-10 shrink-0 items-center gap-5 overflow-x-auto whitespace-nowrap bg-[#0f172a] pl-4 font-semibold text-white/70 text-xs uppercase"
    >
      {items.map(({ label, field, colour }) => (
        <div key={label} className="flex gap-1.5">
          <dt>{label}:</dt>
          <dd className={colour(user[field])}>{formatStripAmount(user[field])}</dd>
        </div>
      ))}
      <div className="sticky right-0 ml-auto flex h-full items-center gap-1.5 bg-[#0f172a] px-4 shadow-[-12px_0_12px_#0f172a]">
        <dt>BOOKED :</dt>
        <dd className={bySign(readAmount(user.profit_loss) || 0)}>{formatStripAmount(user.profit_loss)}</dd>
      </div>
    </dl>
  );
}
