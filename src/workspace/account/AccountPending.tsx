/*
 * Shows a spinner, or a failure with a retry button, in the middle of the free space. The spinner
 * wins when a problem and a running load coincide, so an earlier failure is hidden while a retry
 * runs.
 */
import { LoadFailed } from "@/core/ui/states/LoadFailed";
import { Spinner } from "@/core/ui/states/Spinner";
import type { AccountLoad } from "./useAccount";

const TITLE = "Loading User Profile...";

/** Stands in for a tab while the account loads, or after that failed. */
export const AccountPending = ({ load: { isLoading, problem, reload } }: { load: AccountLoad }) => (
  <div className="grid h-full place-content-center">
    {problem && !isLoading ? (
      <LoadFailed title={problem} message={TITLE} retryLabel="Retry" onRetry={reload} />
    ) : (
      <p role="status" className="grid justify-items-center gap-3 text-muted text-sm">
        <Spinner className="size-6" />
        {TITLE}
      </p>
    )}
  </div>
);
