import { RotateCw, TriangleAlert } from "lucide-react";
import type { ReactNode } from "react";
import { Button } from "../controls/Button";
import { EmptyState } from "./EmptyState";

interface LoadFailedProps {
  title?: string;
  /** The reason, in words for the user. */
  message?: ReactNode;
  retryLabel?: string;
  busy?: boolean;
  onRetry: () => void;
}

/** The failure panel: shown in place of content that could not be loaded. */
export function LoadFailed({
  title = "This could not be loaded",
  message,
  retryLabel = "Try again",
  busy,
  onRetry,
}: LoadFailedProps) {
  return (
    <div role="alert">
      <EmptyState
        icon={<TriangleAlert />}
        title={title}
        sub={message}
        action={
          <Button icon={<RotateCw className="size-4" />} busy={busy} onClick={onRetry}>
            {retryLabel}
          </Button>
        }
      />
    </div>
  );
}
