/*
 * Gives a sharing broker a page of their own: whose sharing they take part in, the running week's
 * result and the weeks before it. `readOwnShare` turns the answer into plain text and numbers, and
 * `Share` splits its weeks into the current one and the past ones. Nothing is calculated here; the
 * amounts come ready from the backend.
 */
import { LogOut, TrendingDown, TrendingUp } from "lucide-react";
import type { AnswerOf } from "@/core/api/contract";
import { useLoad } from "@/core/api/useLoad";
import { useBrandConfig } from "@/core/brand/brand";
import { grouped } from "@/core/format/numbers";
import { num, record, records, text } from "@/core/read";
import { logOut } from "@/core/session/logout";
import { useSession } from "@/core/session/session";
import { Button } from "@/core/ui/controls/Button";
import { cx } from "@/core/ui/cx";
import { Card } from "@/core/ui/display/Card";
import { Loading } from "@/core/ui/states/Loading";
import { signClass } from "@/core/ui/tones";
import { FailureCard, FigureCard } from "./parts";

interface OwnShare {
  name: string;
  /**
   * In whole percent, so 5 means 5%. It is only printed, never multiplied with `pl` here.
   */
  percent: number;
  /**
   * The account whose P/L is shared. The login's own name is the separate `name` above.
   */
  owner: { username: string; role: string };
  /** Newest first, starting with the running week. */
  weeks: { key: string; label: string; pl: number; amount: number }[];
}

/**
 * The week serves as the React key of its row. Where it reads as empty text the position is used
 * instead, so that several weeks without one don't share the same empty key.
 */
function readOwnShare(answer: AnswerOf<"sharing_broker_me">): OwnShare {
  const [me, owner] = [record(answer.me), record(answer.owner)];
  return {
    name: text(me.name),
    percent: num(me.percent),
    owner: { username: text(owner.username), role: text(owner.role) },
    weeks: records(answer.weeks).map(({ week, label, pl, amount }, index) => ({
      key: text(week) || String(index),
      label: text(label),
      pl: num(pl),
      amount: num(amount),
    })),
  };
}

/** All that a sharing broker's login sees. */
export default function SharingBrokerHome() {
  const { APP_NAME } = useBrandConfig();
  // Heads the page until the answer is there, and afterwards too if the answer's `name` is empty.
  const username = useSession((session) => session.username);
  // `every` repeats the load while the page is open, which is what lets the running week's card
  // say that it updates as trades happen. `isFirst` limits the loading sign to the first load, and
  // a failure is shown above the data without replacing it.
  const { data, failure, isFirst } = useLoad("sharing_broker_me", {}, { read: readOwnShare, every: 30_000 });
  return (
    <div className="min-h-full bg-page pt-[max(1rem,env(safe-area-inset-top))] pr-[max(1rem,env(safe-area-inset-right))] pb-[max(1.5rem,env(safe-area-inset-bottom))] pl-[max(1rem,env(safe-area-inset-left))] text-ink">
      <div className="mx-auto grid max-w-xl grid-cols-1 gap-4 sm:pt-6">
        <header className="flex items-center justify-between gap-3">
          <div className="min-w-0">
            <p className="text-muted text-xs">{APP_NAME}</p>
            <h1 className="truncate font-semibold text-lg">{data?.name || username}</h1>
          </div>
          <Button icon={<LogOut className="size-4" />} onClick={logOut}>
            Log out
          </Button>
        </header>
        {isFirst && <Loading />}
        <FailureCard failure={failure} fallback="Could not load your share" />
        {data && <Share {...data} />}
      </div>
    </div>
  );
}

/**
 * Taking the first week as the current one relies on the newest-first order of `weeks`; in any
 * other order an old week would be shown as the running one. With no weeks, `current` is undefined
 * and `past` is empty, so both the cards and the list are left out.
 */
function Share({ percent, owner, weeks: [current, ...past] }: OwnShare) {
  // The P/L is printed from the clients' side but coloured by its negative, while the amount
  // already has the broker's sign. With 10%, a P/L of -2000 goes with an amount of 200: both cards
  // take the colour of a gain and the second gets the upward arrow. An amount of 0 gets no arrow.
  return (
    <>
      <p className="wrap-anywhere text-muted text-sm *:font-semibold *:text-ink">
        Sharing broker of <strong>{owner.username}</strong> ({owner.role}) · your share{" "}
        <strong>{percent}%</strong>
      </p>
      {current && (
        <div className="grid grid-cols-2 gap-3">
          <FigureCard caption="This week P/L" sign={-current.pl} note={current.label}>
            {grouped(current.pl)}
          </FigureCard>
          <FigureCard caption={`Your ${percent}%`} sign={current.amount} note="Updates as trades happen">
            <span className="flex flex-wrap items-center gap-x-1.5 *:size-4">
              {current.amount > 0 && <TrendingUp aria-hidden="true" />}
              {current.amount < 0 && <TrendingDown aria-hidden="true" />}
              {grouped(current.amount)}
            </span>
          </FigureCard>
        </div>
      )}
      <h2 className="-mb-2 font-semibold text-muted text-xs uppercase tracking-wide">Past weeks</h2>
      {past.length > 0 && (
        <Card flush>
          <ul className="divide-y divide-line text-sm max-[359px]:text-xs">
            {past.map(({ key, label, amount }) => (
              <li key={key} className="flex items-center justify-between gap-3 px-4 py-3">
                {label}
                <span className={cx("shrink-0 font-semibold tabular-nums", signClass(amount))}>
                  {grouped(amount)}
                </span>
              </li>
            ))}
          </ul>
        </Card>
      )}
      <p className="wrap-anywhere text-muted text-xs">
        Your amount = your {percent}% of the P/L of everything under {owner.username}. Positive means you
        receive, negative means you pay.
      </p>
    </>
  );
}
