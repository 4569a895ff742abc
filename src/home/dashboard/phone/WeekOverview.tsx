/*
 * Shows the week as four tiles: the booked result, the live result, the viewer's net and the open
 * positions. The booked result and the count come straight from `week`, while the live result and
 * the net pass through `LiveSum` with the `summaryPl` tally. Nothing is loaded here; as long as
 * the parent has no figures to pass in, each tile shows dashes.
 */
import { ChevronRight } from "lucide-react";
import type { ReactNode } from "react";
import { Link } from "react-router";
import { levelOf } from "@/core/accounts/levels";
import { formatAmountShort, roundTo } from "@/core/format/numbers";
import { counted } from "@/core/format/text";
import { LiveSum } from "@/core/live/LiveSum";
import { useSession } from "@/core/session/session";
import { TONE_TEXT, toneOf } from "@/core/ui/tones";
import { summaryPl } from "@/core/valuation/tally";
import type { WeekFigures } from "./week";

/**
 * The sign follows the rounded amount, so a loss so small that it rounds to zero gets a plus and
 * not a minus in front of a zero.
 */
const signedShort = (amount: number): string => (roundTo(amount) < 0 ? "-" : "+") + formatAmountShort(amount);

const TILE = "block rounded-xl border border-line bg-card px-3 py-2.5";

/** Without `week` the figures are not known: they are loading, or could not be loaded. */
export function WeekOverview({ week }: { week: WeekFigures | undefined }) {
  // A role for which `levelOf` finds no level is shown as "Owner". In the tile "My net" the live
  // share is subtracted from the booked one: with a `sharing` of 500, a live `sharing_pf` of 120
  // gives 380, and one of -120 gives 620.
  const { role, username } = useSession((session) => session);
  return (
    <section aria-label="This week" className="px-3 pt-3">
      <header className="mb-2 flex items-center justify-between gap-3">
        <h2 className="shrink-0 font-bold text-title leading-tight">
          <span className="block font-semibold text-2xs text-muted uppercase tracking-wide">This week</span>
          Overview
        </h2>
        <span className="truncate rounded-full border border-line bg-card px-2.5 py-1 font-semibold text-brand text-xs">
          {levelOf(role)?.word ?? "Owner"} · {username}
        </span>
      </header>
      <div className="grid grid-cols-2 gap-2 *:min-w-0">
        <div className={TILE}>
          <WeekStat label="Booked P/L" hint="Clients, this week">
            {week && <span className={TONE_TEXT[toneOf(week.booked)]}>{signedShort(week.booked)}</span>}
          </WeekStat>
        </div>
        <div data-tour="live-pl" className={TILE}>
          <WeekStat label="Live P/L" hint="Open positions">
            {week && <LiveSum tally={summaryPl} format={signedShort} signed />}
          </WeekStat>
        </div>
        <div className={TILE}>
          <WeekStat label="My net" hint="After sharing">
            {week && (
              <LiveSum
                tally={summaryPl}
                of={(live) => roundTo(week.sharing - live.sharing_pf)}
                format={signedShort}
                signed
              />
            )}
          </WeekStat>
        </div>
        <Link to="/PositionAll" className={`${TILE} relative active:bg-hover`}>
          <WeekStat label="Open positions" hint={week && counted(week.clients, "client")}>
            {week?.positions}
          </WeekStat>
          <ChevronRight
            aria-hidden="true"
            className="absolute top-1/2 right-2 size-4 -translate-y-1/2 text-muted"
          />
        </Link>
      </div>
    </section>
  );
}

/**
 * The dashes replace only null and undefined, so a count of 0 open positions is still shown as 0.
 * This relies on a tile passing one single child: with several, `children` would be an array and
 * the dashes would not appear.
 */
const WeekStat = ({ label, hint, children }: { label: string; hint?: string; children: ReactNode }) => (
  <>
    <span className="block font-medium text-muted text-xs">{label}</span>
    <span className="block whitespace-nowrap font-bold text-lg tabular-nums">{children ?? "--"}</span>
    <span className="block text-2xs text-muted">{hint}</span>
  </>
);
