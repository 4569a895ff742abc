import type { ReactNode } from "react";

interface EmptyStateProps {
  icon?: ReactNode;
  title: ReactNode;
  sub?: ReactNode;
  /** What the user can do about it. */
  action?: ReactNode;
}

/** Shown in place of an empty list or panel. */
export function EmptyState({ icon, title, sub, action }: EmptyStateProps) {
  return (
    <div className="grid min-h-40 place-content-center justify-items-center gap-1 px-6 py-10 text-center">
      {icon && (
        <span aria-hidden="true" className="mb-2 text-muted opacity-45 [&_svg]:size-9 [&_svg]:stroke-[1.5]">
          {icon}
        </span>
      )}
      <p className="text-sm font-semibold text-ink">{title}</p>
      {sub && <p className="max-w-sm text-sm text-muted">{sub}</p>}
      {action && <div className="mt-3">{action}</div>}
    </div>
  );
}
