/*
 * Draws the search box, the role choice and the status choice for the map and keeps no state of
 * its own. Each control shows its own part of the given filters and reports a change as a whole
 * new object, with the other two parts copied from the current props. The parent therefore has to
 * store what it receives and pass it back down before the change takes effect.
 */
import type { Level } from "@/core/accounts/levels";
import { SegmentedControl } from "@/core/ui/controls/SegmentedControl";
import { SearchBox } from "@/core/ui/fields/SearchBox";
import { Select } from "@/core/ui/fields/Select";
import { Toolbar } from "@/core/ui/page/Page";
import type { MapFilters } from "./hierarchy";
import { ROLE_STYLES } from "./role-styles";

/**
 * `as const` keeps the values as literal types instead of plain strings, so that they match the
 * three statuses that MapFilters allows.
 */
const STATUSES = [
  { value: "all", label: "All Status" },
  { value: "active", label: "Active Only" },
  { value: "suspended", label: "Suspended Only" },
] as const;

interface MapFilterBarProps {
  /**
   * The role choices follow the order of this list, after the fixed "all" choice.
   */
  levels: readonly Level[];
  filters: MapFilters;
  onChange: (filters: MapFilters) => void;
}

export const MapFilterBar = ({ levels, filters, onChange }: MapFilterBarProps) => (
  <Toolbar>
    <SearchBox
      label="Search by username, name, admin, super, master, broker..."
      className="flex-[1_1_9rem]"
      value={filters.query}
      onChange={(query) => onChange({ ...filters, query })}
    />
    <div className="flex min-w-0 max-sm:order-last max-sm:w-full max-sm:*:w-full max-sm:[&_label]:px-1 max-sm:[&_label]:text-2xs">
      <SegmentedControl<MapFilters["level"]>
        label="Role"
        value={filters.level}
        onChange={(level) => onChange({ ...filters, level })}
        options={[
          { value: "all", label: "All Roles" },
          ...levels.map(({ key }) => ({ value: key, label: ROLE_STYLES[key].shortLabel })),
        ]}
      />
    </div>
    <Select
      label="Status"
      labelHidden
      className="w-34 sm:w-40"
      options={STATUSES}
      value={filters.status}
      onChange={(status) => onChange({ ...filters, status })}
    />
  </Toolbar>
);
