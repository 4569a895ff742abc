import { TriangleAlert } from "lucide-react";
import { useLayoutEffect, useRef } from "react";
import type { Load } from "../../api/useLoad";
import { markAsMoved } from "../../device/press-lock";
import { Button } from "../controls/Button";

interface StaleNoticeProps {
  title?: string;
  load: Pick<Load<unknown>, "problem" | "isLoading" | "reload">;
}

/** A banner above a list whose reload failed, so its rows may be out of date. */
export const StaleNotice = (props: StaleNoticeProps) => props.load.problem && <Banner {...props} />;

function Banner({ title = "Not up to date", load: { problem, isLoading, reload } }: StaleNoticeProps) {
  const banner = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => {
    // It comes and goes by itself, and moves the list each time.
    const moved = [banner.current?.parentElement ?? document.body];
    markAsMoved(moved);
    return () => markAsMoved(moved);
  }, []);
  return (
    <div
      ref={banner}
      role="alert"
      className="flex shrink-0 items-center gap-3 bg-sell/10 px-4 py-1.5 text-sm text-sell"
    >
      <TriangleAlert aria-hidden="true" className="size-4 shrink-0" />
      <p className="min-w-0 flex-1">
        <strong className="font-semibold">{title}.</strong> {problem}
      </p>
      <Button size="small" busy={isLoading} onClick={reload}>
        Try again
      </Button>
    </div>
  );
}
