import { Component, type ReactNode } from "react";
import { Button } from "@/core/ui/Button";

/** A view that fails leaves the rest of the application going, with a plain message and a way on. */
export class CrashBoundary extends Component<{ children: ReactNode }, { failed: boolean }> {
  override state = { failed: false };

  static getDerivedStateFromError() {
    return { failed: true };
  }

  override componentDidCatch(failure: Error) {
    console.error("A view failed:", failure.message);
  }

  override render() {
    if (!this.state.failed) return this.props.children;
    return (
      <div role="alert" className="flex h-full flex-col items-center justify-center gap-4 p-6 text-center">
        <div>
          <h1 className="font-semibold text-lg">Something went wrong here</h1>
          <p className="mt-1 text-muted text-sm">Your account is not affected. Reload to go on.</p>
        </div>
        <Button onClick={() => window.location.reload()}>Reload</Button>
      </div>
    );
  }
}
