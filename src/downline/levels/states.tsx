import { MousePointerClick } from "lucide-react";
import type { ReactNode } from "react";
import { explain } from "@/core/api/request";
import type { Load } from "@/core/api/useLoad";
import type { PlaceholderOptions } from "@/core/table/ListPlaceholder";
import { EmptyState } from "@/core/ui/states/EmptyState";
import { LoadFailed } from "@/core/ui/states/LoadFailed";
import { Loading } from "@/core/ui/states/Loading";

/** Fills the work area while no account is chosen. */
export const Standby = () => (
  <div className="m-3 grid flex-1 place-content-center rounded-xl border border-dashed border-line sm:m-5">
    <EmptyState
      icon={<MousePointerClick />}
      title="Standby Workspace Node"
      sub="Pick an active matching account segment directory line from the index map context."
    />
  </div>
);

export interface ListStateOptions {
  /** The failure text for a refusal without a message. */
  refused?: string;
  /** The failure text when no response came. */
  network?: string;
  onRetry: () => void;
  empty: ReactNode;
}

/** The loading, failed and empty states of the chosen account's list. Failures show in place and are not toasted. */
export function listStates(
  load: Pick<Load<unknown>, "isFirst" | "isLoading" | "failure" | "reload">,
  {
    refused = "Failed to load matching engine parameters",
    network = "Engine Error: Disconnected from position clearing registers.",
    onRetry,
    empty,
  }: ListStateOptions,
): PlaceholderOptions {
  const problem = load.failure ? explain(load.failure, { refused, network }) : "";
  return {
    load: { ...load, problem },
    loading: <Loading text="Streaming..." />,
    failed: (
      <LoadFailed
        title="Telemetry Broken"
        message={problem}
        retryLabel="Reconnect"
        busy={load.isLoading}
        onRetry={onRetry}
      />
    ),
    empty,
  };
}
