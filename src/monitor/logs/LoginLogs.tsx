/*
 * Shows the login log of a chosen account, with one layout for wide screens and another for narrow
 * ones. LoginLogs owns the target, the load and the searchable list, and passes them down, so
 * switching layouts keeps the chosen account and the loaded entries. Picking an account changes
 * target.id, which feeds useLoginLog. The wide layout puts a LogList in the shared audit header;
 * the narrow one builds its own page with a search field and cards.
 */
import { ScrollText } from "lucide-react";
import { AccountPicker } from "@/core/accounts/AccountPicker";
import type { ListedAccount } from "@/core/accounts/directory";
import type { Load } from "@/core/api/useLoad";
import { type Keyed, keyOf } from "@/core/table/keyed";
import { ListSearch } from "@/core/table/ListSearch";
import { ResponsiveList } from "@/core/table/ResponsiveList";
import { type List, useList } from "@/core/table/useList";
import { useIsNarrow } from "@/core/ui/breakpoints";
import { RefreshButton } from "@/core/ui/controls/RefreshButton";
import { Avatar } from "@/core/ui/display/Avatar";
import { Badge } from "@/core/ui/display/Badge";
import { CardFields } from "@/core/ui/display/CardFields";
import { Page, Toolbar } from "@/core/ui/page/Page";
import { EmptyState } from "@/core/ui/states/EmptyState";
import { MarketDataLoader } from "@/core/ui/states/MarketDataLoader";
import { AuditLogHeader } from "./AuditLogHeader";
import { type LoginLogEntry, NO_ENTRIES, timestampOf } from "./entries";
import { LogList } from "./LogList";
import { OutcomeBadge, outcomeOf, SessionTimes, useLoginColumns, useLoginLog } from "./login-log";
import { type AuditTarget, useAuditTarget, withAccountsLoading } from "./useAuditTarget";

const NO_RECORDS = "No Access Records Found";
/**
 * The narrow layout draws cards, so its list needs no columns; a constant keeps the reference the
 * same between renders.
 */
const NO_COLUMNS: never[] = [];

/**
 * Adds the outcome to the texts read from the row, so that typing a status finds entries too.
 */
const searchTextsOf = (entry: LoginLogEntry) => [...entry.searchTexts, outcomeOf(entry)];

/**
 * What both layouts share; the narrow one also receives the list.
 */
interface LayoutProps {
  target: AuditTarget;
  load: Load<Keyed<LoginLogEntry>[]>;
}

export default function LoginLogs() {
  const target = useAuditTarget({ startsOnViewer: true });
  // The target must be read first, since its id decides whose log is loaded. The result also takes
  // the target into account, so both layouts work from this one load.
  const load = withAccountsLoading(useLoginLog(target.id), target);
  // Held here, so that the phone's search survives turning a tablet.
  const list = useList(load.data ?? NO_ENTRIES, NO_COLUMNS, { search: searchTextsOf });
  return useIsNarrow() ? (
    <LoginLogsMobile target={target} load={load} list={list} />
  ) : (
    <LoginLogsDesktop target={target} load={load} />
  );
}

/**
 * Gets no list from its parent, because LogList makes its own from the load with the real columns.
 * It passes no card either.
 */
function LoginLogsDesktop({ target, load }: LayoutProps) {
  // The dialog is rendered beside the list and not in a row, as the columns only trigger it.
  const { columns, mapDialog } = useLoginColumns();
  return (
    <AuditLogHeader target={target}>
      <LogList
        texts={{
          heading: `${target.active?.name} Authentication Logs`,
          status: "ACCESS AUDIT STREAM",
          empty: NO_RECORDS,
          emptyDetail:
            "This profile context contains no historical session data or tracked network footprint records.",
        }}
        load={load}
        columns={columns}
        loading={<MarketDataLoader title="AUDIT LOGS" subtitle="Querying Audit Data..." />}
      />
      {mapDialog}
    </AuditLogHeader>
  );
}

/**
 * Search field and cards use the same list object, which is how typing narrows the cards. The
 * empty notice depends on the query: with one it says that nothing matched, without one that there
 * are no records. The account sheet is left out while there are no accounts to choose from.
 */
function LoginLogsMobile({ target, load, list }: LayoutProps & { list: List<Keyed<LoginLogEntry>> }) {
  return (
    <Page
      title="Login Logs"
      actions={
        <>
          <RefreshButton load={load} />
          <Badge tone="brand">
            <span className="max-w-20 truncate sm:max-w-60">{target.active?.name}</span>
          </Badge>
        </>
      }
    >
      <Toolbar>
        {target.accounts.length > 0 && <AccountSheet target={target} />}
        <ListSearch list={list} placeholder="Search IP, device, status..." />
      </Toolbar>
      <ResponsiveList
        label="Login Logs"
        list={list}
        rowKey={keyOf}
        load={load}
        cardsBelow="lg"
        card={LoginCard}
        loading={<MarketDataLoader compact title="AUDIT LOGS" subtitle="Querying audit logs..." />}
        empty={
          <EmptyState icon={<ScrollText />} title={list.query ? "No Matching Login Logs" : NO_RECORDS} />
        }
      />
    </Page>
  );
}

const initialOf = ({ username }: ListedAccount) => <Avatar name={username} className="size-7!" />;

/**
 * Offers the accounts with their number in the title and in the badge, both counting the full list
 * and not the matches of a search.
 */
function AccountSheet({ target: { id, accounts, isLoadingAccounts, pick } }: { target: AuditTarget }) {
  // Undefined when the id is not among the accounts, and then no display text is passed. A match
  // with username "sam" and id "42" reads "sam (#42)".
  const chosen = accounts.find((account) => account.id === id);
  return (
    <div className="flex w-full items-center gap-2">
      <AccountPicker
        label="Account"
        labelHidden
        className="flex-1"
        sheetTitle={`Select User Account (${accounts.length})`}
        accounts={accounts}
        busy={isLoadingAccounts}
        value={id}
        onChange={pick}
        placeholder="-- Select User Account --"
        display={chosen && `${chosen.username} (#${chosen.id})`}
        lead={initialOf}
        keepsSearch
        searchAlso="id"
        searchLabel="Search by username or user ID..."
        emptyText={(search) => `No users matching "${search}"`}
      />
      <Badge>{accounts.length} USERS</Badge>
    </div>
  );
}

/**
 * Takes the entry itself, not a props object, so it is handed over as a function and not written
 * as an element. Unlike the card in LoginLogPanel it shows the outcome for successful logins as
 * well, and it tries the user agent before falling back to a fixed device text.
 */
const LoginCard = (entry: LoginLogEntry) => (
  <div className="space-y-2">
    <div className="flex items-center justify-between gap-2">
      <OutcomeBadge entry={entry} />
      <b className="text-dense">{timestampOf(entry, "—")}</b>
    </div>
    <CardFields
      perRow={2}
      fields={[
        { label: "IP Address", value: entry.ip },
        {
          label: "Device",
          value: (
            <span className="line-clamp-2">{entry.device || entry.userAgent || "Web Portal Session"}</span>
          ),
        },
      ]}
    />
    <SessionTimes entry={entry} />
  </div>
);
