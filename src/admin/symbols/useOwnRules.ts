/*
 * Joins two loads for one user id into a single result, in which only the second load decides
 * whether there is a failure to show.
 */
import { useLoad } from "@/core/api/useLoad";
import { readEnabledSegments, readSymbolRules } from "./rows";

/** The viewer's symbol rules and enabled segments. The watchlist's segment flags take precedence over those of the rules. */
export function useOwnRules(id: string) {
  const watchlist = useLoad("watchlist", { user_id: id }, { read: readEnabledSegments, success: {} });
  const rules = useLoad("user_symbols", { user_id: id }, { read: readSymbolRules });
  // When only the watchlist fails, its earlier data is passed over and the segments of the rules
  // are used. When both fail, the watchlist's data still comes first.
  const isWatchlistStale = watchlist.failure !== null && rules.failure === null;
  const isFirst = watchlist.isFirst || rules.isFirst;
  const segments = (isWatchlistStale ? undefined : watchlist.data) ?? rules.data?.segments;
  return {
    segments,
    rules: rules.data?.rules,
    load: {
      isFirst,
      isLoading: isFirst || watchlist.isLoading || rules.isLoading,
      failure: rules.failure,
      problem: rules.failure ? rules.problem || "Failed to connect to market server" : "",
      reload: async () => void (await Promise.all([watchlist.reload(), rules.reload()])),
    },
  };
}
