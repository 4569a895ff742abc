import type { LucideIcon } from "lucide-react";

/** A dialog's title with an icon before it. */
export const IconTitle = ({ icon: Icon, children }: { icon: LucideIcon; children: string }) => (
  <span className="flex items-center gap-2">
    <Icon aria-hidden="true" className="size-4.5 shrink-0 text-brand" />
    {children}
  </span>
);
