/*
 * Shows the logins of one account, named by user_id, as a table or cards. useLoginLog supplies the
 * entries, and useLoginColumns supplies the columns together with the map opener and its dialog.
 * The panel joins these in LogList and adds its own card.
 */
import { Button } from "@/core/ui/controls/Button";
import { CardFields } from "@/core/ui/display/CardFields";
import { Loading } from "@/core/ui/states/Loading";
import { type LoginLogEntry, timestampOf } from "./entries";
import { LogList } from "./LogList";
import {
  MAP_HINT,
  OutcomeBadge,
  SessionTimes,
  type ShowMap,
  useLoginColumns,
  useLoginLog,
} from "./login-log";

const TEXTS = {
  heading: "Terminal Session History Ledger",
  status: "ACCESS AUDIT STREAM",
  empty: "No Access Profile Logged",
  emptyDetail:
    "This profile account node currently contains no recorded session updates or network footprint logs inside the database registry.",
};

/**
 * The outcome badge appears for failed logins alone, so a card without one means the login was not
 * marked as failed. The map button needs both an opener and a known location.
 */
const LoginLogCard = ({ entry, showMap }: { entry: LoginLogEntry; showMap: ShowMap }) => (
  <div className="space-y-2">
    <div className="flex items-center justify-between gap-2">
      <b className="mr-auto text-sm">{timestampOf(entry)}</b>
      {entry.hasFailed && <OutcomeBadge entry={entry} />}
      {showMap && entry.location && (
        <Button size="small" title={MAP_HINT} onClick={() => showMap(entry.location)}>
          Map
        </Button>
      )}
    </div>
    <CardFields
      perRow={2}
      fields={[
        { label: "Network IP", value: entry.ip },
        { label: "Platform Agent", value: entry.device || "Web Portal" },
      ]}
    />
    <SessionTimes entry={entry} />
  </div>
);

/** The logins of an account. */
export default function LoginLogPanel({ user_id }: { user_id: string }) {
  const load = useLoginLog(user_id);
  // Take all three from a single call: a second call of the hook would have its own state, and a
  // press on Map might not reach the dialog rendered below.
  const { columns, showMap, mapDialog } = useLoginColumns();
  return (
    <>
      <LogList
        loading={<Loading text="Querying Audit Data..." />}
        texts={TEXTS}
        load={load}
        columns={columns}
        card={(entry) => <LoginLogCard entry={entry} showMap={showMap} />}
      />
      {mapDialog}
    </>
  );
}
