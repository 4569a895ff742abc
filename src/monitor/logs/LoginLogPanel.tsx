import { MapPin } from "lucide-react";
import { useMemo, useState } from "react";
import { useLoad } from "@/core/api/useLoad";
import { UserRole } from "@/core/roles";
import { useSession } from "@/core/session/session";
import type { Column } from "@/core/table/columns";
import { Button } from "@/core/ui/controls/Button";
import { IconButton } from "@/core/ui/controls/IconButton";
import { CardFields } from "@/core/ui/display/CardFields";
import { clockText, type Location, type LoginLogEntry, readLoginLog, timestampOf } from "./entries";
import { LoginLocationDialog } from "./LoginLocationDialog";
import { LogTab } from "./LogTab";

const TEXTS = {
  heading: "Terminal Session History Ledger",
  status: "ACCESS AUDIT STREAM",
  loading: "Querying Audit Data...",
  empty: "No Access Profile Logged",
  emptyDetail:
    "This profile account node currently contains no recorded session updates or network footprint logs inside the database registry.",
  refused: "Failed to load authentication logs",
  network: "Network error: Could not fetch security metadata",
};
const MAP_HINT = "View GPS Track on Map";

/** Undefined for a viewer who may not see locations. */
type ShowMap = ((location: Location | undefined) => void) | undefined;

const columnsOf = (showMap: ShowMap): Column<LoginLogEntry>[] => [
  {
    key: "time",
    title: "Timestamp",
    width: showMap ? 210 : 170,
    cell: (entry) => (
      <span className="flex items-center gap-1">
        {showMap && entry.location && (
          <IconButton label={MAP_HINT} className="-my-2" onClick={() => showMap(entry.location)}>
            <MapPin />
          </IconButton>
        )}
        {timestampOf(entry)}
      </span>
    ),
  },
  { key: "ip", title: "Network IP", width: 120, cell: ({ ip }) => ip },
  {
    key: "deviceId",
    title: "Device Id",
    width: 130,
    truncate: true,
    cell: ({ deviceId }) => <span title={deviceId}>{deviceId || "--"}</span>,
  },
  {
    key: "device",
    title: "Client Platform Agent",
    width: 220,
    truncate: true,
    cell: ({ device, userAgent }) => (
      <span title={device || userAgent}>{device || "Web Portal Session"}</span>
    ),
  },
  { key: "loggedIn", title: "Login Time", width: 96, cell: ({ loggedIn }) => clockText(loggedIn) },
  { key: "loggedOut", title: "Logout Time", width: 104, cell: ({ loggedOut }) => clockText(loggedOut) },
];

const LoginLogCard = ({ entry, showMap }: { entry: LoginLogEntry; showMap: ShowMap }) => (
  <div className="space-y-2">
    <div className="flex items-center justify-between gap-2">
      <b className="text-sm">{timestampOf(entry)}</b>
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
    <div className="flex justify-between gap-2 text-2xs text-muted">
      <span>Login: {clockText(entry.loggedIn)}</span>
      <span>Logout: {clockText(entry.loggedOut)}</span>
    </div>
  </div>
);

/** The logins of an account. Only the owner sees where they took place. */
export default function LoginLogPanel({ user_id }: { user_id: string }) {
  const load = useLoad("login_logs", { user_id }, { read: readLoginLog, when: user_id !== "", texts: TEXTS });
  const [location, setLocation] = useState<Location>();
  const isOwner = useSession(({ role }) => role === UserRole.owner);
  const showMap = isOwner ? setLocation : undefined;
  const columns = useMemo(() => columnsOf(showMap), [showMap]);
  return (
    <>
      <LogTab
        texts={TEXTS}
        load={load}
        columns={columns}
        card={(entry) => <LoginLogCard entry={entry} showMap={showMap} />}
      />
      {location && <LoginLocationDialog location={location} onClose={() => setLocation(undefined)} />}
    </>
  );
}
