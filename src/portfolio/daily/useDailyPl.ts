import { explain } from "@/core/api/request";
import { useLoad } from "@/core/api/useLoad";
import { type DailyPlDay, readDailyPl } from "./days";

const NO_DAYS: readonly DailyPlDay[] = [];
const FAILED = "Could not load daily P&L";

/** The signed-in account's daily results of the last months, oldest first. A failure is returned, not toasted. */
export function useDailyPl(months = 12) {
  const load = useLoad("daily_pl", { months }, { read: readDailyPl, keep: ["months"] });
  const loading = load.isFirst || load.isLoading;
  return {
    days: load.data ?? NO_DAYS,
    /** Whether `days` comes from a response. */
    isLoaded: load.data !== undefined,
    loading,
    error: load.failure && !loading ? explain(load.failure, { refused: FAILED, network: FAILED }) : "",
    reload: load.reload,
  };
}
