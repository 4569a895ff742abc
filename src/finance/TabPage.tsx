import type { ReactNode } from "react";

export interface TabPageProps {
  title: string;
  subtitle?: string;
  actions?: ReactNode;
  children: ReactNode;
}

/** What `Page` is to a screen, for a tab of the account workspace: no back button, and the header scrolls along. */
export const TabPage = ({ title, subtitle, actions, children }: TabPageProps) => (
  <div className="flex h-full min-h-0 flex-col overflow-y-auto">
    <header className="flex shrink-0 items-center justify-between gap-2 bg-card px-3 pt-3 sm:px-5">
      <div>
        <h2 className="font-semibold text-md">{title}</h2>
        {subtitle && <p className="wrap-anywhere text-muted text-xs">{subtitle}</p>}
      </div>
      {actions}
    </header>
    {children}
  </div>
);
