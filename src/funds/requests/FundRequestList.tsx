/*
 * Shows the fund requests of one kind for a period, as a table or as cards, with filters, a total
 * and decisions. useRequests loads the book and marks decided rows in it; the component then
 * narrows the rows by upline and status, and useList applies the search. Choosing an upline also
 * changes what is asked of the backend, whereas the status tab and the search work only on loaded
 * rows. Operation, reader, columns, cards and texts all come from the kind.
 */
import { ReceiptText } from "lucide-react";
import { useCallback, useMemo, useState } from "react";
import { hasLevelChoice, type LevelChoices } from "@/core/accounts/filter/model";
import { useFollowedLoad } from "@/core/channel/useReloadOnEvent";
import { formatTransfer } from "@/core/format/numbers";
import { pastSevenDays } from "@/core/format/periods";
import { PeriodInputs } from "@/core/period/PeriodInputs";
import { usePeriodLoad } from "@/core/period/usePeriodLoad";
import { UserRole } from "@/core/roles";
import { useSession } from "@/core/session/session";
import { ListSearch } from "@/core/table/ListSearch";
import { ResponsiveList } from "@/core/table/ResponsiveList";
import { useList } from "@/core/table/useList";
import { useIsNarrow } from "@/core/ui/breakpoints";
import { Button } from "@/core/ui/controls/Button";
import { RefreshButton } from "@/core/ui/controls/RefreshButton";
import { SegmentedControl } from "@/core/ui/controls/SegmentedControl";
import { Badge } from "@/core/ui/display/Badge";
import { Page, Toolbar } from "@/core/ui/page/Page";
import { EmptyState } from "@/core/ui/states/EmptyState";
import { LoadFailed } from "@/core/ui/states/LoadFailed";
import { MarketDataLoader } from "@/core/ui/states/MarketDataLoader";
import { TONE_TEXT } from "@/core/ui/tones";
import { CONNECTION_ERROR } from "../texts";
import { UplineFilterBar } from "../uplines/UplineFilterBar";
import { deepestChoice, isUnder } from "../uplines/uplines";
import type { FundRequest, PaymentStatus } from "./fund-request";
import type { OnDecided, RequestKind } from "./kind";

const TABS = (["all", "success", "pending", "rejected"] as const).map((value) => ({
  value,
  label: value.toUpperCase(),
}));

const rowKey = ({ key }: FundRequest) => key;

function useRequests<Row extends FundRequest>(
  { operation, read, texts }: RequestKind<Row>,
  choices: LevelChoices,
) {
  const ownId = useSession((session) => session.id);
  const isClient = useSession(({ role }) => role === UserRole.client);
  // With no level chosen, the request is made for the session's own account, and the three level
  // ids go out as null. Reloading on notices is turned off here because useFollowedLoad decides on
  // it below.
  const requests = usePeriodLoad(operation, deepestChoice(choices) ?? ownId, {
    read,
    texts: { refused: texts.loadRefused, network: CONNECTION_ERROR },
    fields: {
      admin_id: choices.admin?.id ?? null,
      super_id: choices.super?.id ?? null,
      master_id: choices.master?.id ?? null,
    },
    initial: pastSevenDays,
    dateFields: ["start", "end"],
    loadOnEdit: true,
    reloadOnNotices: false,
  });
  // Deposits carry their pictures: only a client's own follow the notices, while one is pending.
  const isFollowed =
    operation === "load_withdrawal" ||
    (isClient && requests.data?.rows.some(({ status }) => status === "pending") === true);
  // Withdrawals are followed for every role. For deposits, a list that has not loaded yet counts
  // as having nothing pending.
  const load = useFollowedLoad(requests, isFollowed);
  // Taken out so that the callback depends on patch alone and not on the whole load; a new
  // onDecided would rebuild the columns below.
  const { patch } = load;
  // Shows a decision in the loaded rows at once, without waiting for a new answer.
  const onDecided: OnDecided = useCallback(
    ({ key }, verdict) => {
      const status = verdict === "approve" ? "success" : "rejected";
      // Only a row that is still pending changes, so a status that a reload has brought in the
      // meantime is not overwritten. The book's total is left as loaded.
      patch((book) => ({
        ...book,
        rows: book.rows.map((row) =>
          row.key === key && row.status === "pending" ? { ...row, status } : row,
        ),
      }));
    },
    [patch],
  );
  return { load, rows: load.data?.rows, onDecided };
}

export function FundRequestList<Row extends FundRequest>({ kind }: { kind: RequestKind<Row> }) {
  const { texts } = kind;
  const isNarrow = useIsNarrow();
  const viewOnly = useSession((session) => session.viewOnly);
  const [choices, setChoices] = useState<LevelChoices>({});
  const [tab, setTab] = useState<PaymentStatus | "all">("all");
  const { load, rows, onDecided } = useRequests(kind, choices);
  // The upline is checked here as well as by the request, so rows already on hand are narrowed at
  // once. The empty fallback sits inside the memo, since a new array on each render would defeat
  // it.
  const filtered = useMemo(
    () => (rows ?? []).filter((row) => isUnder(row, choices) && (tab === "all" || row.status === tab)),
    [rows, choices, tab],
  );
  // A failed reload leaves the figures in place, unless they are another period's.
  const book = load.failure && load.isOther ? undefined : load.data;
  // Rebuilt only when the kind, the callback or the view-only flag changes, so that useList is not
  // given new columns on each render.
  const columns = useMemo(() => kind.columns(onDecided, viewOnly), [kind, onDecided, viewOnly]);
  const list = useList(filtered, columns, { search: kind.searchFields });

  const clear = () => {
    list.setQuery("");
    setTab("all");
    // Dropping the choices changes the request itself. Without any, the request would stay the
    // same, so the reload has to be asked for.
    if (hasLevelChoice(choices)) setChoices({});
    else void load.reload();
  };
  // Undefined tells the filter bar and the empty state that nothing is set. The period does not
  // count as a filter and is not reset by clearing.
  const onClear = hasLevelChoice(choices) || tab !== "all" || list.query ? clear : undefined;

  function renderBody() {
    // Rows on hand stay visible during a reload; the loader appears only when there is nothing to
    // show.
    if (load.isLoading && !rows?.length)
      return (
        <MarketDataLoader
          title={texts.phoneTitle.toUpperCase()}
          subtitle={texts.loading}
          className="flex-1"
        />
      );
    // Reached without a book when nothing has ever loaded or when what is there belongs to another
    // period. After a failed reload of the same period the old rows are shown instead.
    if (load.failure && !book)
      return (
        <LoadFailed
          title={texts.loadFailedTitle}
          message={load.problem}
          retryLabel="Retry Connection"
          onRetry={load.reload}
        />
      );
    return (
      <ResponsiveList
        label={texts.title}
        list={list}
        load={load}
        rowKey={rowKey}
        rowHeight={52}
        card={(row) => kind.card(row, onDecided)}
        cardHeight={240}
        empty={<NoRequests onClear={onClear} />}
      />
    );
  }

  // The count follows every filter, the total does not: if the search leaves 3 of 40 rows, it says
  // "3 Txns" beside the unchanged total of the book. Without a book there is no count, and the
  // total is "--".
  const count = book && `${list.rows.length} Txns`;
  const total = (
    <>
      {texts.total}
      <strong className={TONE_TEXT[kind.tone]}>{book ? formatTransfer(book.total) : "--"}</strong>
    </>
  );
  // On a narrow screen the header has room only for the short title and the refresh button; count
  // and total move into the toolbar below.
  const header = isNarrow
    ? { title: texts.phoneTitle, actions: <RefreshButton label={texts.refresh} load={load} /> }
    : { title: texts.title, count, subtitle: total };

  return (
    <Page {...header}>
      <Toolbar>
        {isNarrow && (
          <div className="basis-full">
            <h2 className="flex items-center gap-2 text-sm font-semibold">
              {texts.title} {count && <Badge tone="brand">{count}</Badge>}
            </h2>
            <p className="text-xs text-muted">{total}</p>
          </div>
        )}
        <ListSearch list={list} placeholder={texts.search} />
        <RefreshButton label="Reload records" load={load} className="max-sm:hidden" />
      </Toolbar>
      <UplineFilterBar rows={rows} choices={choices} onChange={setChoices} onClear={onClear} />
      <Toolbar className="justify-between">
        <div className="flex items-center gap-2 max-sm:basis-full max-sm:[&_input]:px-2 max-sm:[&_input]:text-sm [&>label]:min-w-0 max-sm:[&>label]:flex-auto text-xs">
          <PeriodInputs labelsHidden separator="to" value={load.period} onChange={load.setPeriod} />
        </div>
        <div className="grid max-sm:basis-full max-sm:[&_label]:px-1.5 [&_label]:text-xs">
          <SegmentedControl label="Status" options={TABS} value={tab} onChange={setTab} />
        </div>
      </Toolbar>
      {renderBody()}
    </Page>
  );
}

/**
 * When no filter is set there is nothing to clear, so the button is left out and only the notice
 * remains.
 */
const NoRequests = ({ onClear }: { onClear: (() => void) | undefined }) => (
  <EmptyState
    icon={<ReceiptText />}
    title="No matching transactions mapped"
    action={
      onClear && (
        <Button variant="quiet" onClick={onClear}>
          Clear all filters
        </Button>
      )
    }
  />
);
