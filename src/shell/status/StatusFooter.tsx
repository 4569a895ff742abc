/*
 * Arranges self-contained parts in three groups: clock and notice, the account's figures, and
 * connection with version. Below the lg breakpoint only the figures are visible. The other groups
 * are hidden by CSS and stay mounted, so their hooks keep running there; LatencyMeter, for one,
 * goes on probing.
 */
import { ShieldCheck } from "lucide-react";
import { UserRole } from "@/core/roles";
import { useSession } from "@/core/session/session";
import { WordMark } from "@/core/ui/page/WordMark";
import { NoticeMarquee } from "@/market";
import { version } from "../../../package.json";
import { FooterClock } from "./FooterClock";
import { FooterPnlSummary } from "./funds/FooterPnlSummary";
import { MarketHoursBadge } from "./hours/MarketHoursBadge";
import { LatencyMeter } from "./LatencyMeter";

/** The bar below every screen. Narrow windows have room for the account's figures alone. */
export function StatusFooter() {
  // Every role but the client gets the market hours badge.
  const isClient = useSession(({ role }) => role === UserRole.client);
  // The right group never shrinks, so the left one and the figures share what remains. Safe
  // centring aligns figures that are too wide to the start, which keeps the first of them
  // reachable by scrolling.
  return (
    <footer className="nav-fixed-size flex h-[40px] shrink-0 border-line border-t bg-surface text-2xs text-ink">
      {/* The notice always keeps some room: the clock gives way first, then the figures scroll. */}
      <div className="@container hidden min-w-36 flex-1 items-center gap-2 pl-2 lg:flex">
        <FooterClock />
        {!isClient && <MarketHoursBadge />}
        <div className="min-w-0 flex-1">
          <NoticeMarquee />
        </div>
      </div>
      <div className="no-scrollbar flex min-w-0 flex-1 justify-center-safe overflow-x-auto max-sm:@container lg:flex-initial">
        <FooterPnlSummary />
      </div>
      <div className="hidden shrink-0 items-center gap-2 px-2 lg:flex 2xl:gap-3 2xl:px-3">
        <LatencyMeter />
        <span className="flex items-center gap-1 rounded bg-buy/10 px-1.5 py-0.5 font-semibold text-buy max-xl:hidden">
          <ShieldCheck aria-hidden="true" className="size-3" />
          Secure
        </span>
        <span className="text-muted max-xl:hidden">v{version}</span>
        <WordMark className="text-xs max-xl:hidden" />
      </div>
    </footer>
  );
}
