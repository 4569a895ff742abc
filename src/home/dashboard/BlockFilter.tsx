/*
 * Chooses the filter buttons that belong to a dashboard block. It keeps no state: the trade filter
 * is read from and set on the dashboard object, while the fund filter and its setter come in as
 * separate props.
 */
import type { BlockKey } from "./blocks";
import { FilterButtons } from "./FilterButtons";
import type { FundKindFilter } from "./filters";
import type { Dashboard } from "./useDashboard";

/**
 * Both layouts offer the same five values, though in a different order, and a new one has to be
 * added to both. `as const` keeps the values as literal types, which the setter's type can be
 * checked against.
 */
const TRADE_FILTERS = {
  desk: (["ALL", "BUY", "SELL", "TOP LOSER", "TOP GAINER"] as const).map((value) => ({
    value,
    label: value,
  })),
  phone: [
    { value: "ALL", label: "All" },
    { value: "BUY", label: "Buy" },
    { value: "SELL", label: "Sell" },
    { value: "TOP GAINER", label: "Top gainers" },
    { value: "TOP LOSER", label: "Top losers" },
  ],
} as const;

const FUND_FILTERS = [
  { value: "all", label: "All" },
  { value: "deposit", label: "Deposits" },
  { value: "withdrawal", label: "Withdrawals" },
] as const;

interface BlockFilterProps {
  block: BlockKey;
  layout: "desk" | "phone";
  dashboard: Dashboard;
  fundFilter: FundKindFilter;
  onFundFilter: (filter: FundKindFilter) => void;
}

/** The filter buttons of the two blocks that have some. */
export function BlockFilter({ block, layout, dashboard, fundFilter, onFundFilter }: BlockFilterProps) {
  if (block === "TRADES")
    return (
      <FilterButtons
        label="Trade filter"
        options={TRADE_FILTERS[layout]}
        value={dashboard.filter}
        onChange={dashboard.setFilter}
      />
    );
  if (block === "TRANSACTIONS")
    return (
      <FilterButtons label="Fund filter" options={FUND_FILTERS} value={fundFilter} onChange={onFundFilter} />
    );
  // FSQ and MARGIN_CALLS end here and show no buttons.
  return null;
}
