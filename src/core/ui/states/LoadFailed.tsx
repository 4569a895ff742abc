import { RotateCw, TriangleAlert } from "lucide-react";
import type { ReactNode } from "react";
import { Button } from "../controls/Button";
import { EmptyState } from "./EmptyState";

interface LoadFailedProps {
  /** Why, in words for the user. */
  message?: ReactNode;
  busy?: boolean;
  onRetry: () => void;
}

export function LoadFailed({ message, busy, onRetry }: LoadFailedProps) {
  return (
    <div role="alert">
      <EmptyState
        icon={<TriangleAlert />}
        title="This could not be loaded"
        sub={message}
        action={
          <Button icon={<RotateCw className="size-4" />} busy={busy} onClick={onRetry}>
            Try again
          </Button>
        }
      />
    </div>
  );
}
