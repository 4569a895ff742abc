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
  const isClient = useSession(({ role }) => role === UserRole.client);
  return (
    <footer className="nav-fixed-size flex h-[40px] shrink-0 border-line border-t bg-surface text-2xs text-ink">
      {/* What does not fit wraps into a hidden second line. */}
      <div className="hidden h-full min-w-0 flex-1 flex-wrap items-center gap-x-2 overflow-hidden px-2 before:h-full lg:flex">
        <FooterClock />
        {!isClient && <MarketHoursBadge />}
        <div className="min-w-0 flex-1 basis-32">
          <NoticeMarquee />
        </div>
      </div>
      <div className="no-scrollbar flex min-w-0 flex-1 justify-center-safe overflow-x-auto lg:flex-initial">
        <FooterPnlSummary />
      </div>
      <div className="hidden shrink-0 items-center gap-2 px-2 lg:flex xl:gap-3 xl:px-3">
        <LatencyMeter />
        <span className="flex items-center gap-1 rounded bg-buy/10 px-1.5 py-0.5 font-semibold text-buy">
          <ShieldCheck aria-hidden="true" className="size-3" />
          Secure
        </span>
        <span className="text-muted">v{version}</span>
        <WordMark className="text-xs" />
      </div>
    </footer>
  );
}
