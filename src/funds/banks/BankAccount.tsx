/*
 * Shows the bank accounts under the session's user or under an account chosen in the upline
 * filter. The choice of levels sets whose accounts are requested; the loaded rows then pass the
 * level and status filter and after that the search, and what remains is drawn as cards. The
 * summary and the filter bar work on the loaded data, not on the remaining rows. All filter state
 * lives in the page component, so it survives while the loader or an error stands in for the list.
 */
import { Landmark, LayoutGrid, List, Plus } from "lucide-react";
import { useMemo, useState } from "react";
import { useNavigate } from "react-router";
import { hasLevelChoice, type LevelChoices } from "@/core/accounts/filter/model";
import { useLoad } from "@/core/api/useLoad";
import { useSession } from "@/core/session/session";
import { ListSearch } from "@/core/table/ListSearch";
import { useSearch } from "@/core/table/useSearch";
import { useIsNarrow } from "@/core/ui/breakpoints";
import { Button } from "@/core/ui/controls/Button";
import { IconButton } from "@/core/ui/controls/IconButton";
import { RefreshButton } from "@/core/ui/controls/RefreshButton";
import { SegmentedControl } from "@/core/ui/controls/SegmentedControl";
import { cx } from "@/core/ui/cx";
import { Page, PageBody, Toolbar, ToolbarEnd } from "@/core/ui/page/Page";
import { EmptyState } from "@/core/ui/states/EmptyState";
import { LoadFailed } from "@/core/ui/states/LoadFailed";
import { MarketDataLoader } from "@/core/ui/states/MarketDataLoader";
import { UplineFilterBar } from "../uplines/UplineFilterBar";
import { deepestChoice, isUnder, uplineUsernames } from "../uplines/uplines";
import { BankSummaryStrip } from "./BankSummaryStrip";
import { PaymentBankCard } from "./PaymentBankCard";
import { BANK_LOAD_TEXTS, type BankStatus, type PaymentBank, readBanks } from "./payment-bank";

/**
 * The values double as labels; the capital letter comes from the `capitalize` class around the
 * control.
 */
const STATUS_FILTERS = (["all", "active", "inactive"] as const).map((value) => ({ value, label: value }));

const VIEWS = [
  { view: "list", label: "List View", Icon: List },
  { view: "grid", label: "Grid View", Icon: LayoutGrid },
];

/**
 * The upline usernames are included, so a search for an account above the bank finds it too.
 */
const searchFields = (bank: PaymentBank) => [
  bank.bank,
  bank.accountName,
  bank.accountNumber,
  ...uplineUsernames(bank),
];

export default function BankAccount() {
  const navigate = useNavigate();
  const isNarrow = useIsNarrow();
  const ownId = useSession((session) => session.id);
  const viewOnly = useSession((session) => session.viewOnly);
  const [choices, setChoices] = useState<LevelChoices>({});
  const [status, setStatus] = useState<BankStatus | "all">("all");
  // "grid" adds a second column from the md breakpoint up; on narrower screens the cards are laid
  // out the same in both views.
  const [view, setView] = useState("list");
  // The deepest chosen level decides whose banks are requested; with no choice it is the user's
  // own id.
  const load = useLoad(
    "load_bank_account",
    { user_id: deepestChoice(choices) ?? ownId },
    { read: readBanks, texts: BANK_LOAD_TEXTS },
  );
  const { data } = load;
  // The levels are applied here as well as in the request, so rows still held from a wider load
  // already follow a new choice.
  const filtered = useMemo(
    () =>
      (data?.banks ?? []).filter(
        (bank) => isUnder(bank, choices) && (status === "all" || bank.status === status),
      ),
    [data, choices, status],
  );
  // Searches the filtered rows, so `search.rows` has passed every filter.
  const search = useSearch(filtered, searchFields);
  // Decides whether clearing is offered, both in the filter bar and in the empty state.
  const isFiltered = hasLevelChoice(choices) || search.query !== "" || status !== "all";

  // Clears the filters and also brings fresh data. Dropping the level choices changes the
  // request's user_id, which asks for a new load by itself. With no levels chosen the request
  // stays the same, so it has to be reloaded explicitly.
  const clear = () => {
    search.setQuery("");
    setStatus("all");
    if (hasLevelChoice(choices)) setChoices({});
    else void load.reload();
  };
  /** The banks stay where they are while they are loaded again. */
  const isWaiting = load.isLoading && (!data || load.failure !== null);

  // The failure is tested first, because a failed load can leave no rows and would otherwise read
  // as "No accounts found".
  function renderBanks() {
    if (load.failure) return <LoadFailed message={load.problem} retryLabel="Retry" onRetry={load.reload} />;
    if (search.rows.length === 0) return <NoBanks onClear={isFiltered ? clear : undefined} />;
    return (
      <PageBody className={cx("items-start", view === "grid" && "md:grid-cols-2")}>
        {search.rows.map((bank) => (
          <PaymentBankCard key={bank.id} bank={bank} />
        ))}
      </PageBody>
    );
  }

  // A view-only session keeps Refresh but gets no Add.
  const actions = (
    <>
      {!viewOnly && (
        <Button
          variant="primary"
          size="small"
          icon={<Plus className="size-4" />}
          onClick={() => navigate("/AddBankAccount")}
        >
          Add
        </Button>
      )}
      <RefreshButton label="Refresh Bank Accounts" load={load} />
    </>
  );

  // The loader replaces the filters too, while a failed load or an empty result leaves them in
  // place, so the user can still change them.
  return (
    <Page title="Bank Accounts" actions={isNarrow && actions}>
      {isWaiting ? (
        <MarketDataLoader title="BANK ACCOUNTS" subtitle="Synchronizing Bank Records..." className="flex-1" />
      ) : (
        <>
          {data?.summary && <BankSummaryStrip summary={data.summary} />}
          <UplineFilterBar
            rows={data?.banks}
            choices={choices}
            onChange={setChoices}
            onClear={isFiltered ? clear : undefined}
          />
          <Toolbar className="*:first:max-sm:basis-full *:first:sm:max-w-96">
            <ListSearch list={search} placeholder="Search bank name, A/C number, holder..." />
            <div className="capitalize">
              <SegmentedControl label="Status" options={STATUS_FILTERS} value={status} onChange={setStatus} />
            </div>
            <ToolbarEnd>
              {VIEWS.map(({ view: option, label, Icon }) => (
                <IconButton
                  key={option}
                  label={label}
                  aria-pressed={option === view}
                  className="aria-pressed:bg-brand/10 aria-pressed:text-brand"
                  onClick={() => setView(option)}
                >
                  <Icon />
                </IconButton>
              ))}
            </ToolbarEnd>
          </Toolbar>
          {renderBanks()}
          {data && search.rows.length > 0 && <Footer visible={search.rows.length} banks={data.banks} />}
        </>
      )}
    </Page>
  );
}

/**
 * `onClear` is given only when a filter is set. It switches both the hint and the button, so an
 * account that simply has no banks is not told to clear filters.
 */
const NoBanks = ({ onClear }: { onClear: (() => void) | undefined }) => (
  <EmptyState
    icon={<Landmark />}
    title="No accounts found"
    sub={onClear ? "Try clearing or adjusting search/hierarchy filters" : "No linked bank accounts available"}
    action={onClear && <Button onClick={onClear}>Clear Filters</Button>}
  />
);

/**
 * Mixes two scopes: `visible` counts the rows left by the filters, the other figures count all
 * loaded banks. With 5 banks, 3 of them active, and the filter on inactive, it reads "Showing 2 of
 * 5 Accounts", "3 Active", "2 Inactive".
 */
function Footer({ visible, banks }: { visible: number; banks: readonly PaymentBank[] }) {
  const active = banks.filter(({ status }) => status === "active").length;
  return (
    <footer className="mt-auto flex shrink-0 gap-3 border-t border-line bg-card px-3 py-2 text-xs text-muted sm:px-5">
      <span className="flex-1">
        Showing {visible} of {banks.length} Accounts
      </span>
      <span className="font-semibold text-buy">{active} Active</span>
      <span className="font-semibold text-sell">{banks.length - active} Inactive</span>
    </footer>
  );
}
