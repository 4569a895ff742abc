/*
 * Edits the filters of the address check without holding them: each control reports only the
 * fields it changes through `onChange`, and the parent merges them and passes the result back. The
 * search and the shared-only switch are always there, while the range and sort fields appear on
 * request. The range can be set by preset or by two date inputs, both of which write the same
 * start and end.
 */
import { ArrowDownWideNarrow, ArrowUpNarrowWide, ShieldAlert } from "lucide-react";
import { useState } from "react";
import { lastDays, week } from "@/core/format/periods";
import { Button } from "@/core/ui/controls/Button";
import { IconButton } from "@/core/ui/controls/IconButton";
import { SegmentedControl } from "@/core/ui/controls/SegmentedControl";
import { cx } from "@/core/ui/cx";
import { inputBox } from "@/core/ui/fields/Field";
import { SearchBox } from "@/core/ui/fields/SearchBox";
import { Select } from "@/core/ui/fields/Select";
import { Toolbar } from "@/core/ui/page/Page";
import type { IpFilters } from "./useIpCheck";

/**
 * `as const` keeps the values as literal types, which lets the chosen one be passed on as `sortBy`
 * without a cast.
 */
const SORTS = [
  { value: "userCount", label: "Users Count" },
  { value: "logins", label: "Total Logins" },
  { value: "lastLoginTime", label: "Last Activity" },
] as const;

/**
 * A function, since the periods depend on the current day. "All" is the pair of empty strings,
 * which is also what two cleared date inputs give.
 */
const ranges = () => [
  { value: "week", label: "This Week", period: week() },
  { value: "today", label: "Today", period: lastDays(0) },
  { value: "all", label: "All", period: { start: "", end: "" } },
];

const GROUP = "flex items-center gap-2 font-medium text-muted text-xs";

interface FilterProps {
  filters: IpFilters;
  onChange: (changes: Partial<IpFilters>) => void;
}

/**
 * Hiding the range unmounts its fields but loses no choice, as the values live in `filters`.
 */
export function IpFilterBar({ filters, onChange, showsRange }: FilterProps & { showsRange: boolean }) {
  const { search, onlyShared } = filters;
  return (
    <Toolbar>
      <div className="flex w-full gap-2">
        <SearchBox
          label="Search IP, username, name, master, broker..."
          className="sm:max-w-md"
          value={search}
          onChange={(typed) => onChange({ search: typed })}
        />
        <Button
          aria-pressed={onlyShared}
          icon={<ShieldAlert aria-hidden="true" className="size-4 max-sm:hidden" />}
          className={cx("px-3!", onlyShared && "border-sell/40! bg-sell/10! text-sell!")}
          onClick={() => onChange({ onlyShared: !onlyShared })}
        >
          <span className="max-sm:hidden">{"Only Shared (>1)"}</span>
          <span className="sm:hidden">{">1 Only"}</span>
        </Button>
      </div>
      {showsRange && (
        <>
          <RangeFields filters={filters} onChange={onChange} />
          <SortFields filters={filters} onChange={onChange} />
        </>
      )}
    </Toolbar>
  );
}

function RangeFields({ filters, onChange }: FilterProps) {
  // Computed once per mount, so a preset chosen before midnight still equals its option afterwards
  // and stays marked.
  const [options] = useState(ranges);
  // The preset is derived from the dates, not stored. Typing today's date into both inputs marks
  // "Today", while an empty start with a filled end matches none and leaves the control without a
  // choice.
  const chosen = options.find(({ period }) => period.start === filters.start && period.end === filters.end);
  // The week runs to Saturday, which is usually in the future.
  const dayInput = (name: "start" | "end", label: string) => (
    <input
      type="date"
      aria-label={label}
      data-allow-future
      value={filters[name]}
      onChange={(event) => onChange({ [name]: event.target.value })}
      className={cx(
        inputBox,
        "font-normal outline-none max-sm:px-1.5! max-[359px]:text-sm! sm:w-40! lg:w-36!",
      )}
    />
  );
  // A preset sends start and end in one call. The page merges changes into the filters of its last
  // render, so two calls in one event would lose the first.
  return (
    <>
      <div className={GROUP}>
        Range:
        <SegmentedControl
          label="Range"
          options={options}
          value={chosen?.value ?? ""}
          onChange={(range) => onChange({ ...options.find(({ value }) => value === range)?.period })}
        />
      </div>
      <div className={cx(GROUP, "max-sm:w-full")}>
        {dayInput("start", "Start date")}-{dayInput("end", "End date")}
      </div>
    </>
  );
}

/**
 * The label and icon name the order in force, not the one a click leads to.
 */
const SortFields = ({ filters: { sortBy, isAscending }, onChange }: FilterProps) => (
  <div className={GROUP}>
    Sort:
    <Select
      label="Sort"
      labelHidden
      options={SORTS}
      value={sortBy}
      onChange={(key) => onChange({ sortBy: key })}
    />
    <IconButton
      label={isAscending ? "Ascending" : "Descending"}
      onClick={() => onChange({ isAscending: !isAscending })}
    >
      {isAscending ? <ArrowUpNarrowWide /> : <ArrowDownWideNarrow />}
    </IconButton>
  </div>
);
