import { Component, type ReactNode } from "react";
import { reloadUnasked } from "@/core/api/busy";
import { toast } from "@/core/toast";
import { Button } from "@/core/ui/controls/Button";

const TITLE = "Something went wrong here";

interface CrashBoundaryProps {
  children: ReactNode;
  /** For overlays: a crash renders nothing and shows a toast. */
  overPage?: boolean;
}

/** An error boundary: the rest of the application keeps working, and the user is offered a reload. */
export class CrashBoundary extends Component<CrashBoundaryProps, { failed: boolean }> {
  override state = { failed: false };

  static getDerivedStateFromError() {
    return { failed: true };
  }

  override componentDidCatch(failure: Error) {
    console.error("A view failed:", failure.message);
    if (this.props.overPage) toast.error(`${TITLE}. Reload to go on.`);
  }

  override render() {
    if (!this.state.failed) return this.props.children;
    if (this.props.overPage) return null;
    return (
      <div
        role="alert"
        className="flex h-full min-h-80 flex-col items-center justify-center gap-4 p-6 text-center"
      >
        <div>
          <h1 className="font-semibold text-lg">{TITLE}</h1>
          <p className="mt-1 text-muted text-sm">Your account is not affected. Reload to go on.</p>
        </div>
        <Button onClick={reloadUnasked}>Reload</Button>
      </div>
    );
  }
}
