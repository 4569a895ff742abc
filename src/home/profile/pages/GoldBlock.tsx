/*
 * Draws the head of a profile page: a name row, a tinted balance card, a row of shortcuts and, for
 * clients with daily results, a heatmap. One useDailyPl call at the top feeds both the balance
 * card and the heatmap, so the curve, today's line and the coloured cells come from the same days.
 * The shortcuts need no daily data, just the account and the demo check. Whether the headline
 * balance is covered is kept inside the balance card and is not saved.
 */
import { BookOpen, CalendarDays, History, MessagesSquare, Scale } from "lucide-react";
import { useState } from "react";
import { Link } from "react-router";
import { mayOpen } from "@/core/destinations";
import { LazyBoundary } from "@/core/lazy";
import { isDemoAccount } from "@/core/session/session";
import { useIsDark } from "@/core/theme/ThemeProvider";
import { cx } from "@/core/ui/cx";
import { TONE_TEXT } from "@/core/ui/tones";
import { DailyPlHeatmap, useDailyPl } from "@/portfolio";
import type { ProfileAccount } from "../account";
import { sparklinePoints, todayLine } from "./daily";
import { type AccountBlockProps, BalanceValue, Identity, ProfileIdLine, ProfileMoneyButtons } from "./parts";

/**
 * Taken from the hook itself, so the props of the cards below follow whatever useDailyPl returns.
 */
type Daily = ReturnType<typeof useDailyPl>;

const CARD = "rounded-2xl border border-line bg-card";

export function GoldBlock({ account, onSwitch }: AccountBlockProps) {
  // A hook may not be called conditionally, so accounts that are not clients load days too, with 1
  // in place of 4. Their days still feed the curve; today's line and the heatmap are left to
  // clients.
  const daily = useDailyPl(account.isClient ? 4 : 1);
  return (
    <div className="grid gap-3 *:min-w-0">
      <Identity
        account={account}
        avatarClass="ring-2 ring-brand"
        detail={<ProfileIdLine account={account} spaced />}
      >
        <button
          type="button"
          aria-label="Switch account"
          onClick={onSwitch}
          className="h-10 rounded-full border border-brand/60 px-3 font-semibold text-2xs text-brand tracking-widest hover:bg-hover lg:h-8"
        >
          SWITCH
        </button>
      </Identity>
      <BalanceCard account={account} daily={daily} />
      <Shortcuts account={account} />
      {account.isClient && daily.days.length > 0 && <DailyCard days={daily.days} />}
    </div>
  );
}

function BalanceCard({ account, daily }: { account: ProfileAccount; daily: Daily }) {
  // While true, the first balance is drawn as dots from an object without a tone, so its colour
  // does not give away a gain or loss either. Each mount starts with the balance shown.
  const [isHidden, setHidden] = useState(false);
  // Both entries are read without a check, so an account has to bring at least two balances.
  const [first, second] = account.balances;
  // Empty for fewer than two days, which leaves the curve out. Joining relies on each pair turning
  // into "x,y": [[1, 6], [119, 54]] becomes "1,6 119,54", the form a polyline expects.
  const points = sparklinePoints(daily.days);
  // Without a response, "No trades today" would be a guess.
  const today = daily.isLoaded ? todayLine(daily.days) : { text: daily.error, tone: "neutral" as const };
  return (
    <div className="rounded-2xl border border-brand/40 bg-brand/6 p-4">
      <div className="flex items-start justify-between gap-2">
        <div>
          <button
            type="button"
            aria-pressed={isHidden}
            title={isHidden ? "Show balance" : "Hide balance"}
            onClick={() => setHidden(!isHidden)}
            className="-my-2 py-2 text-2xs text-muted uppercase tracking-widest"
          >
            {first.label} {isHidden ? "◉" : "👁"}
          </button>
          <p className="text-2xl">
            <BalanceValue balance={isHidden ? { label: first.label, value: "••••••" } : first} />
          </p>
        </div>
        {points.length > 0 && (
          <svg aria-hidden="true" viewBox="0 0 120 56" className="w-30 min-w-0 fill-none stroke-brand">
            <polyline points={points.join(" ")} strokeWidth={1.5} strokeLinejoin="round" />
          </svg>
        )}
      </div>
      {account.isClient && (
        <p className={cx("min-h-5 font-medium text-sm", TONE_TEXT[today.tone])}>{today.text}</p>
      )}
      <p className="mt-1 text-muted text-sm">
        {second.label} <BalanceValue balance={second} />
      </p>
      <ProfileMoneyButtons account={account} className="mt-4" />
    </div>
  );
}

function Shortcuts({ account }: { account: ProfileAccount }) {
  // Each "to" serves as the name mayOpen checks, the path and the React key, so it must be unique.
  // The row lays out however many entries pass the filter in equal columns.
  const shortcuts = [
    { to: "Ledger", label: "Ledger", Icon: BookOpen },
    { to: "Settlement", label: "Settlement", Icon: Scale },
    account.isClient
      ? { to: "DailyPl", label: "Daily P&L", Icon: CalendarDays }
      : { to: "TradeLogs", label: "Trade logs", Icon: History },
    ...(isDemoAccount() ? [] : [{ to: "Support", label: "Support", Icon: MessagesSquare }]),
  ].filter(({ to }) => mayOpen(to, account));
  return (
    <nav aria-label="Shortcuts" className="grid auto-cols-fr grid-flow-col gap-1.5">
      {shortcuts.map(({ to, label, Icon }) => (
        <Link
          key={to}
          to={`/${to}`}
          className={cx(CARD, "grid justify-items-center gap-1.5 py-3 text-2xs hover:border-brand/60")}
        >
          <Icon aria-hidden="true" className="size-5 text-brand" strokeWidth={1.5} />
          {label}
        </Link>
      ))}
    </nav>
  );
}

function DailyCard({ days }: Pick<Daily, "days">) {
  // The heatmap takes the theme as a prop, so the card reads it here and redraws when it changes.
  // The minimum height around the boundary keeps the card from collapsing while the heatmap is not
  // there yet.
  const isDark = useIsDark();
  return (
    <Link to="/DailyPl" className={cx(CARD, "grid gap-3 p-3 hover:border-brand/60")}>
      <span className="flex items-baseline justify-between font-semibold text-sm">
        Daily P&L <span className="text-brand text-xs">View all ›</span>
      </span>
      <div className="flex min-h-33 min-w-0 justify-center overflow-hidden">
        <LazyBoundary>
          <DailyPlHeatmap
            days={days}
            weeks={14}
            cell={15}
            gap={4}
            showMonths={false}
            showDays={false}
            dark={isDark}
            empty="var(--border)"
          />
        </LazyBoundary>
      </div>
      <span className="flex justify-between text-2xs text-muted">
        <span className="text-sell">Loss</span>
        Last 14 weeks
        <span className="text-buy">Profit</span>
      </span>
    </Link>
  );
}
