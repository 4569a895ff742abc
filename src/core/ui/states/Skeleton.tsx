import { cx } from "../cx";

/** A placeholder for a text or figure that is loading; give it the size of the final content. */
export function Skeleton({ className }: { className?: string }) {
  return <span aria-hidden="true" className={cx("block h-4 animate-pulse rounded bg-well", className)} />;
}

/** Placeholder rows for a list that is loading. */
export function SkeletonRows({ rows = 6 }: { rows?: number }) {
  return (
    <div role="status" aria-label="Loading" className="grid gap-3 p-4">
      {Array.from({ length: rows }, (_, index) => (
        <Skeleton key={index} className={index % 3 === 2 ? "w-2/3" : undefined} />
      ))}
    </div>
  );
}
