/*
 * Loads an account's login log and defines how its entries are displayed: the outcome badge, the
 * pair of session times and the table columns. The columns depend on the viewer's role, since an
 * owner also gets a button that opens a login's location. useLoginColumns holds the chosen
 * location, passes its setter into the columns as the button's action and returns the dialog for
 * the caller to render.
 */
import { MapPin } from "lucide-react";
import { useMemo, useState } from "react";
import { useLoad } from "@/core/api/useLoad";
import { UserRole } from "@/core/roles";
import { useSession } from "@/core/session/session";
import type { Column } from "@/core/table/columns";
import { IconButton } from "@/core/ui/controls/IconButton";
import { cx } from "@/core/ui/cx";
import { Badge } from "@/core/ui/display/Badge";
import { clockText, type Location, type LoginLogEntry, readLoginLog, timestampOf } from "./entries";
import { LoginLocationDialog } from "./LoginLocationDialog";

const FAILURE_TEXTS = {
  refused: "Failed to load authentication logs",
  network: "Network error: Could not fetch security metadata",
};

/**
 * An empty id means that no account is chosen yet, so the condition holds the request back.
 */
export const useLoginLog = (user_id: string) =>
  useLoad("login_logs", { user_id }, { read: readLoginLog, when: user_id !== "", texts: FAILURE_TEXTS });

export const outcomeOf = ({ hasFailed }: LoginLogEntry): string => (hasFailed ? "FAILED" : "SUCCESS");

export const OutcomeBadge = ({ entry }: { entry: LoginLogEntry }) => (
  <Badge tone={entry.hasFailed ? "sell" : "buy"}>{outcomeOf(entry)}</Badge>
);

export const SessionTimes = ({ entry }: { entry: LoginLogEntry }) => (
  <div className="flex justify-between gap-2 text-2xs text-muted">
    <span>Login: {clockText(entry.loggedIn)}</span>
    <span>Logout: {clockText(entry.loggedOut)}</span>
  </div>
);

export const MAP_HINT = "View GPS Track on Map";

/** Undefined for a viewer who may not see locations. */
export type ShowMap = ((location: Location | undefined) => void) | undefined;

/**
 * The presence of showMap decides the layout as well as the button: the time column grows from 170
 * to 210 to make room for it.
 */
const columnsOf = (showMap: ShowMap): Column<LoginLogEntry>[] => [
  {
    key: "time",
    title: "Timestamp",
    width: showMap ? 210 : 170,
    // Where buttons can appear, an entry without a location gets left padding instead, which keeps
    // its time in line with the rows that have one.
    cell: (entry) => (
      <span className={cx("flex items-center gap-1", showMap && !entry.location && "pl-11 lg:pl-9")}>
        {showMap && entry.location && (
          <IconButton label={MAP_HINT} className="-my-2" onClick={() => showMap(entry.location)}>
            <MapPin />
          </IconButton>
        )}
        {timestampOf(entry)}
      </span>
    ),
  },
  {
    key: "ip",
    title: "Network IP",
    width: 136,
    cell: ({ ip }) => <span className="wrap-anywhere whitespace-normal">{ip}</span>,
  },
  {
    key: "deviceId",
    title: "Device Id",
    width: 88,
    truncate: true,
    cell: ({ deviceId }) => <span title={deviceId}>{deviceId || "--"}</span>,
  },
  {
    key: "device",
    title: "Client Platform Agent",
    width: 160,
    truncate: true,
    // The tooltip falls back to the user agent when the device is empty, while the cell itself
    // shows a fixed text.
    cell: ({ device, userAgent }) => (
      <span title={device || userAgent}>{device || "Web Portal Session"}</span>
    ),
  },
  {
    key: "loggedIn",
    title: "Login Time",
    width: 96,
    // Only a failure gets a badge; a successful login shows just its time.
    cell: (entry) => (
      <span className="flex flex-wrap items-center gap-x-2">
        {clockText(entry.loggedIn)}
        {entry.hasFailed && <OutcomeBadge entry={entry} />}
      </span>
    ),
  },
  {
    key: "loggedOut",
    title: "Logout Time",
    width: 104,
    joins: 1,
    cell: ({ loggedOut }) => clockText(loggedOut),
  },
];

/** The table's columns and the map that they open. Only the owner sees where a login took place. */
export function useLoginColumns() {
  // Undefined means that the dialog is closed; closing it sets this back to undefined.
  const [location, setLocation] = useState<Location>();
  const isOwner = useSession(({ role }) => role === UserRole.owner);
  // The state setter keeps its identity between renders, so the columns below are rebuilt only
  // when the viewer becomes or stops being an owner.
  const showMap = isOwner ? setLocation : undefined;
  const columns = useMemo(() => columnsOf(showMap), [showMap]);
  const mapDialog = location && (
    <LoginLocationDialog location={location} onClose={() => setLocation(undefined)} />
  );
  return { columns, showMap, mapDialog };
}
