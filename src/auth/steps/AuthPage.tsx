import type { ReactNode } from "react";
import { Link } from "react-router";
import { useBrandColours } from "../ui/brand";

interface AuthPageProps {
  /** The brand logo at the left of the header; links to the sign-in screen. */
  mark: ReactNode;
  /** Shown at the right of the header. */
  action: ReactNode;
  /** Shown left of the card, on wide windows only. */
  aside: ReactNode;
  footer: ReactNode;
  /** Makes room for two fields side by side. */
  wide: boolean;
  /** The card. */
  children: ReactNode;
}

/** The layout of the logged-out pages: header, centred card, footer. It scrolls as a whole in small windows. */
export function AuthPage({ mark, action, aside, footer, wide, children }: AuthPageProps) {
  return (
    <div
      style={useBrandColours()}
      className="flex h-full flex-col overflow-y-auto bg-page pt-[env(safe-area-inset-top)] pb-[env(safe-area-inset-bottom)] text-ink"
    >
      <header className="flex h-16 shrink-0 items-center justify-between gap-4 px-4 sm:px-8">
        <Link
          to="/"
          className="flex min-w-0 items-center gap-3 rounded-lg outline-offset-4 focus-visible:outline-2 focus-visible:outline-brand"
        >
          {mark}
        </Link>
        {action}
      </header>
      <main className="mx-auto flex w-full max-w-6xl flex-1 items-center justify-center gap-16 px-4 py-6 sm:px-8">
        {aside && <aside className="hidden max-w-md flex-1 lg:block">{aside}</aside>}
        <div className={`w-full ${wide ? "max-w-lg" : "max-w-md"}`}>{children}</div>
      </main>
      <footer className="flex min-h-12 shrink-0 items-center justify-center gap-2 px-4 py-3 text-center text-muted text-xs">
        {footer}
      </footer>
    </div>
  );
}

/** The card that holds the form; it slides in when the page opens. */
export function AuthCard({ children }: { children: ReactNode }) {
  return (
    <div className="relative rounded-2xl border border-line bg-surface p-5 shadow-card transition-[opacity,translate] duration-300 sm:p-8 starting:translate-y-4 starting:opacity-0">
      {children}
    </div>
  );
}
