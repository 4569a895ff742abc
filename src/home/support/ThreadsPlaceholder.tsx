import type { ReactNode } from "react";
import type { Load } from "@/core/api/useLoad";
import { LoadFailed } from "@/core/ui/states/LoadFailed";
import { Spinner } from "@/core/ui/states/Spinner";
import { isNotReady } from "./actions";

interface ThreadsPlaceholderProps {
  load: Load<unknown>;
  isLoaded: boolean;
  /** The empty state. A backend without support endpoints shows it too. */
  children: ReactNode;
}

/** Stands in for chats that are loading, failed to load or do not exist. */
export function ThreadsPlaceholder({ load, isLoaded, children }: ThreadsPlaceholderProps) {
  let content = <Spinner label="Loading chats" className="mx-auto size-6 text-muted" />;
  if (isLoaded || isNotReady(load.failure)) content = <div>{children}</div>;
  else if (load.failure)
    content = <LoadFailed message={load.problem} busy={load.isLoading} onRetry={load.reload} />;
  return <div className="grid min-h-0 flex-1 items-center overflow-y-auto">{content}</div>;
}
