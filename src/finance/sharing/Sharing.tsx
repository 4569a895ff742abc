/*
 * Shows the logged-in account one week of its sharing brokers: four summary figures, a table of
 * brokers and how the base figure is made up. The selected week is a count that goes into the
 * load, and `readSharingReport` turns the answer into the report that `Report` draws and passes on
 * to `BrokerTable`. The figures mix two points of view, the clients' and the account's, so signs
 * are flipped in places.
 */
import { ChevronLeft, ChevronRight } from "lucide-react";
import { useState } from "react";
import { useLoad } from "@/core/api/useLoad";
import { useFollowedLoad } from "@/core/channel/useReloadOnEvent";
import { grouped } from "@/core/format/numbers";
import { useBelow } from "@/core/ui/breakpoints";
import { IconButton } from "@/core/ui/controls/IconButton";
import { cx } from "@/core/ui/cx";
import { Card } from "@/core/ui/display/Card";
import { Page, PageBody, Toolbar } from "@/core/ui/page/Page";
import { Loading } from "@/core/ui/states/Loading";
import { signClass } from "@/core/ui/tones";
import { FailureCard, FigureCard } from "./parts";
import { keptAmount, readSharingReport, type SharingReport } from "./report";
import type { SharingBroker } from "./sharing-broker";

/**
 * The limit is held by `Math.min` in the click handler, not by disabling the button: at 52 another
 * press sets 52 again, so the state doesn't change.
 */
const MOST_WEEKS_BACK = 52;

/** The weekly report of the logged-in account's own sharing brokers. */
export default function Sharing() {
  // Decides where the one `switcher` goes, the toolbar on narrow screens or the page's actions
  // otherwise, so it is never drawn twice.
  const isCompact = useBelow("md");
  // Counts weeks backwards: 0 is the running week and 1 the one before, so "Previous" adds and
  // "Next" subtracts. "Next" is disabled at 0, which keeps the count from going negative.
  const [week, setWeek] = useState(0);
  const { data, asked, failure, isFirst, isLoading } = useFollowedLoad(
    useLoad("sharing_broker_report", { week }, { read: readSharingReport, keep: ["week"] }),
  );
  // The label comes from the answer, with "…" until there is one. The "(this week)" suffix goes by
  // the week that was asked for, and by the selected one only while `asked` has none.
  const switcher = (
    <>
      <IconButton label="Previous week" onClick={() => setWeek(Math.min(week + 1, MOST_WEEKS_BACK))}>
        <ChevronLeft />
      </IconButton>
      <span aria-live="polite" className="flex-1 text-center font-medium text-dense md:min-w-64">
        {data?.week ?? "…"}
        {(asked?.week ?? week) === 0 && " (this week)"}
      </span>
      <IconButton label="Next week" disabled={week === 0} onClick={() => setWeek(week - 1)}>
        <ChevronRight />
      </IconButton>
    </>
  );
  return (
    <Page
      title="Sharing"
      subtitle={<span className="whitespace-normal">Your sharing brokers and their part of the P/L</span>}
      actions={!isCompact && switcher}
    >
      {isCompact && <Toolbar>{switcher}</Toolbar>}
      <PageBody className="mx-auto w-full max-w-5xl">
        <FailureCard failure={failure} fallback="Could not load" />
        {isFirst && <Loading />}
        {data && <Report report={data} isLoading={isLoading} />}
      </PageBody>
    </Page>
  );
}

function Report({ report, isLoading }: { report: SharingReport; isLoading: boolean }) {
  const { base, keptPercent, totalAmount } = report;
  // `base` is the clients' result, so the account's part has the opposite sign: a base of -1000
  // with 30% kept gives 300. For the same reason the first card shows `base` as it is but is
  // coloured by `-base`.
  const kept = keptAmount(base, keptPercent);
  return (
    <>
      <div className="grid grid-cols-2 gap-3 md:grid-cols-4">
        <FigureCard caption="P/L under you" sign={-base}>
          {grouped(base)}
        </FigureCard>
        <FigureCard caption="Your sharing">{report.sharing}%</FigureCard>
        <FigureCard caption="Sharing brokers" sign={totalAmount}>
          {report.totalPercent}% · {grouped(totalAmount)}
        </FigureCard>
        <FigureCard caption={`You keep ${keptPercent}%`} sign={kept}>
          {grouped(kept)}
        </FigureCard>
      </div>
      <Card flush aria-busy={isLoading} className={cx("transition-opacity", isLoading && "opacity-60")}>
        <BrokerTable brokers={report.brokers} />
      </Card>
      <p className="text-muted text-xs">
        P/L under you = booked P/L {grouped(report.booked)} + user commission {grouped(report.commission)} −
        your brokerage {grouped(report.brokerage)}. Positive amount = they receive, negative = they pay.
        Changing a %, changes every week shown here.
      </p>
    </>
  );
}

/**
 * Amounts are printed with the sign they arrive with, positive meaning that the broker receives.
 * The row for an empty list spans 3 columns and must follow the number of headings.
 */
const BrokerTable = ({ brokers }: { brokers: readonly SharingBroker[] }) => (
  <table className="w-full text-right text-sm tabular-nums [&_:is(td,th)]:px-3 [&_:is(td,th)]:py-2.5 sm:[&_:is(td,th)]:px-4">
    <thead className="text-2xs text-muted uppercase tracking-wide">
      <tr className="*:font-semibold">
        <th className="text-left">Sharing broker</th>
        <th>Share</th>
        <th>Amount</th>
      </tr>
    </thead>
    <tbody className="*:border-line *:border-t">
      {brokers.map(({ id, name, username, percent, amount }) => (
        <tr key={id}>
          <td className="wrap-anywhere text-left">
            <p className="font-semibold">{name}</p>
            <p className="text-muted text-xs">{username}</p>
          </td>
          <td>{percent}%</td>
          <td className={cx("whitespace-nowrap font-semibold", signClass(amount))}>{grouped(amount)}</td>
        </tr>
      ))}
      {brokers.length === 0 && (
        <tr>
          <td colSpan={3} className="h-20 text-center text-muted">
            You have no sharing brokers. Your upline adds them in Edit User.
          </td>
        </tr>
      )}
    </tbody>
  </table>
);
