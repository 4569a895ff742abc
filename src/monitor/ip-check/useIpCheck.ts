import { useState } from "react";
import { useLoad } from "@/core/api/useLoad";
import type { Period } from "@/core/format/periods";
import { useDebouncedSearch } from "@/core/ui/fields/useDebouncedSearch";
import { type GroupView, type IpCheckStats, readIpCheck } from "./groups";

/** An empty day sets no limit. */
export interface IpFilters extends GroupView, Period {}

const TEXTS = {
  refused: "Failed to load IP check logs",
  network: "Failed to connect to IP check service",
};

/** Loads the addresses for these filters; the search text is sent once the typing pauses. */
export function useIpCheck({ search: typed, onlyShared, start, end }: IpFilters) {
  const search = typed.trim();
  const sentSearch = useDebouncedSearch(search);
  const load = useLoad(
    "ip_check",
    {
      search: sentSearch,
      only_multiple: onlyShared,
      start_date: start || undefined,
      end_date: end || undefined,
    },
    {
      read: readIpCheck,
      keep: ["search", "only_multiple", "start_date", "end_date"],
      texts: TEXTS,
    },
  );
  // A response may come without stats: the previous ones then stay.
  const [lastStats, setLastStats] = useState<IpCheckStats>();
  const stats = load.data?.stats ?? lastStats;
  if (stats !== lastStats) setLastStats(stats);
  const isSearching = search !== sentSearch || (load.isLoading && (load.asked?.search ?? search) !== search);
  return { load, stats, isSearching };
}
