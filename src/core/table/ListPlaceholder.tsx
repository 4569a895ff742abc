import type { ReactNode } from "react";
import type { Load } from "../api/useLoad";
import { EmptyState } from "../ui/states/EmptyState";
import { LoadFailed } from "../ui/states/LoadFailed";
import { SkeletonRows } from "../ui/states/Skeleton";

export interface PlaceholderOptions {
  /** From `useLoad`: decides whether a list without rows is loading, failed or empty. */
  load?: Pick<Load<unknown>, "isFirst" | "isLoading" | "failure" | "problem" | "reload"> &
    Partial<Pick<Load<unknown>, "asked" | "receivedAt" | "isOther">>;
  /** The screen's own content for each of the three states. */
  loading?: ReactNode;
  failed?: ReactNode;
  empty?: ReactNode;
}

/** What a list shows while it has no rows. */
export function ListPlaceholder({ load, loading, failed, empty }: PlaceholderOptions) {
  if (load?.isFirst || (load?.isOther && load.isLoading)) return loading ?? <SkeletonRows />;
  if (load?.failure)
    return failed ?? <LoadFailed message={load.problem} busy={load.isLoading} onRetry={load.reload} />;
  return empty ?? <EmptyState title="Nothing to show" />;
}
