/*
 * Lists a broker's clients with their rates and exports that list. Two loads run independently:
 * the broker's own record, whose switches decide the segments and so the columns, and the clients.
 * The broker passed in is used until the fresh record arrives, so the columns need not wait for
 * it. The table and both exports draw on the same useList result.
 */
import { type ReactNode, useMemo } from "react";
import { type LoadOptions, useLoad } from "@/core/api/useLoad";
import { ExportButton } from "@/core/documents/ExportButtons";
import { ListSearch } from "@/core/table/ListSearch";
import { ResponsiveList } from "@/core/table/ResponsiveList";
import { useList } from "@/core/table/useList";
import { RefreshButton } from "@/core/ui/controls/RefreshButton";
import { cx } from "@/core/ui/cx";
import { Toolbar, ToolbarEnd } from "@/core/ui/page/Page";
import { EmptyState } from "@/core/ui/states/EmptyState";
import { Loading } from "@/core/ui/states/Loading";
import { type AccountDetail, readAccountRecords } from "../account/detail";
import { BROKERAGE_SEGMENTS, type BrokerClient, percentText, readClients } from "./clients";
import { BROKER_RATE_CLASS, clientColumns, USER_RATE_CLASS } from "./columns";
import { exportPdf, exportWorkbook } from "./statements";

/**
 * Being defined outside the component, these options are the same object at each render. The same
 * holds for searchFields and rowKey.
 */
const CLIENTS_LOAD: LoadOptions<BrokerClient[], "load_users"> = {
  read: readClients,
  success: { status: true, carries: ["data"] },
  texts: { refused: "Failed to load broker users", network: "Network error while fetching broker users" },
};

const searchFields = ({ name, username, id }: BrokerClient) => [name, username, id];
const rowKey = ({ id }: BrokerClient) => id;

const Fact = ({ label, className, children }: { label: string; className?: string; children: ReactNode }) => (
  <p className={cx("text-muted text-xs", className)}>
    {label} <b className="font-semibold text-ink">{children}</b>
  </p>
);

/** A broker's clients with their own and the broker's commission rate in every segment. */
export default function BrokerUserBrokeragePanel({ broker: known }: { broker: AccountDetail }) {
  const { id } = known;
  const fresh = useLoad(
    "single_user",
    { user_id: id },
    { read: readAccountRecords, success: { carries: ["data"] } },
  );
  // The fresh record replaces the known one as a whole. If its load fails without data, the panel
  // goes on with the known one.
  const broker = fresh.data?.account ?? known;
  const load = useLoad("load_users", { user: "1", broker_id: id, user_id: undefined }, CLIENTS_LOAD);
  // The answer is filtered once more by broker, so clients of another broker reach neither the
  // table, the count nor the exports. Both ids are text, which the strict comparison needs. Before
  // the first answer the list is empty.
  const clients = useMemo(() => load.data?.filter(({ brokerId }) => brokerId === id) ?? [], [load.data, id]);
  // Only the broker's own switches decide which segments appear. A segment that is on for a client
  // but off for the broker gets no column.
  const segments = useMemo(() => BROKERAGE_SEGMENTS.filter(({ flag }) => broker[flag]), [broker]);
  // The columns hang on the segments and those on the broker record, so they are rebuilt when that
  // record changes and not at each keystroke in the search.
  const columns = useMemo(() => clientColumns(segments), [segments]);
  const list = useList(clients, columns, { search: searchFields });
  // A broker's own record usually holds 0 here: the percentage is set on his clients.
  const sharing = percentText(
    broker.bb_sharing || known.bb_sharing || clients.find((client) => client.sharing)?.sharing,
  );
  // The sharing above is the first value that is neither 0 nor undefined. With 0 in both broker
  // records and clients at 0 and 30, the first client is passed over and the result is 30%. If no
  // client has one either, percentText falls back to its default of 0. The rows come from the
  // list, not from clients, so an export matches the table.
  const statement = { broker, sharing, segments, rows: list.rows };
  // The user count shows a dash until there is data, so that a pending load does not look like a
  // broker without users, and the exports stay disabled for as long. The notice about missing
  // exchanges waits until the client load is past its first stage; until then the list shows its
  // loading state.
  return (
    <div className="flex h-full min-h-0 flex-col overflow-y-auto">
      <Toolbar className="gap-x-4 max-sm:*:first:basis-full">
        <ListSearch list={list} placeholder="Search user, name, ID..." />
        <Fact label="Users:">{load.data ? clients.length : "-"}</Fact>
        <Fact label="Broker Sharing:">{sharing}</Fact>
        <p className="font-semibold text-muted text-xs max-lg:hidden">
          <span className={USER_RATE_CLASS}>User Brok</span> /{" "}
          <span className={BROKER_RATE_CLASS}>Broker Brok</span>
        </p>
        <ToolbarEnd>
          <ExportButton
            kind="Excel"
            title="Export to Excel"
            disabled={!load.data}
            onExport={() => exportWorkbook(statement)}
          />
          <ExportButton
            kind="PDF"
            title="Export to PDF"
            disabled={!load.data}
            onExport={() => exportPdf(statement)}
          />
          <RefreshButton label="Reload users" load={load} disabledWhileLoading />
        </ToolbarEnd>
        <Fact label="Active:" className="w-full max-md:hidden">
          {segments.map(({ shortName }) => shortName).join(", ") || "None"}
        </Fact>
      </Toolbar>
      {segments.length === 0 && !load.isFirst ? (
        <EmptyState
          title="No active exchanges found"
          sub="There are no active exchanges enabled for this broker account"
        />
      ) : (
        <ResponsiveList
          label="Broker users"
          list={list}
          rowKey={rowKey}
          load={load}
          rowHeight={48}
          loading={<Loading text="Loading broker users..." />}
          empty={
            <EmptyState
              title="No broker users found"
              sub={
                list.query
                  ? "Try refining your search keyword"
                  : "No user accounts registered under this broker"
              }
            />
          }
        />
      )}
    </div>
  );
}
