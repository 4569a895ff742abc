/*
 * Draws IP check groups in two forms: table columns for wide layouts and a card for narrow ones.
 * Both are built from the same small parts for the address, the risk badge and the account names,
 * so a change to one of these shows in both. Neither form holds state; a press on Logs hands the
 * group to the showLogs callback of the caller.
 */
import { MapPin, ShieldAlert, ShieldCheck, TriangleAlert } from "lucide-react";
import { counted } from "@/core/format/text";
import type { Column } from "@/core/table/columns";
import { Button } from "@/core/ui/controls/Button";
import { CopyButton } from "@/core/ui/controls/CopyButton";
import { Badge } from "@/core/ui/display/Badge";
import { Chip } from "@/core/ui/display/Chip";
import { type IpCheckGroup, ipRiskLevel } from "./groups";

/**
 * Gets the whole group, so the receiver already has its recentLogins and needs no lookup by
 * address, which may be empty.
 */
type ShowLogs = (group: IpCheckGroup) => void;

/**
 * Keyed by the tones that ipRiskLevel returns; a new tone there needs an icon here.
 */
const RISK_ICONS = { sell: ShieldAlert, warning: TriangleAlert, buy: ShieldCheck };

/**
 * Takes just the tone from the risk level and shows the user count in place of its label. The
 * plural is passed in because the table has room for a longer wording than the card.
 */
function RiskBadge({ group, plural }: { group: IpCheckGroup; plural: string }) {
  const { tone } = ipRiskLevel(group);
  const Icon = RISK_ICONS[tone];
  return (
    <Badge tone={tone}>
      <Icon aria-hidden="true" className="size-3.5" />
      {counted(group.userCount, "User", plural)}
    </Badge>
  );
}

/**
 * A missing address shows a dash and gets no copy button, as there would be nothing to copy.
 */
const Address = ({ ip }: { ip: string }) => (
  <span className="flex min-w-0 items-center">
    <b className="font-semibold text-sm @max-5xl:whitespace-normal @max-5xl:wrap-anywhere max-md:wrap-anywhere tabular-nums">
      {ip || "-"}
    </b>
    {ip && <CopyButton value={ip} label="Copy IP" successText={`Copied: ${ip}`} className="-my-2" />}
  </span>
);

/** The first names as chips, and how many follow. */
const Names = ({ names, limit }: { names: readonly string[]; limit: number }) => (
  <span className="flex min-w-0 flex-1 flex-wrap items-center gap-1 py-1.5 *:max-w-full">
    {[...names.slice(0, limit).entries()].map(([position, name]) => (
      <Chip key={position}>
        <span className="truncate text-ink">{name}</span>
      </Chip>
    ))}
    {names.length > limit && <span className="text-2xs text-muted">+{names.length - limit} more</span>}
  </span>
);

/**
 * A function rather than a constant, since the last column's button needs the caller's showLogs.
 */
export const groupColumns = (showLogs: ShowLogs): Column<IpCheckGroup>[] => [
  {
    key: "address",
    title: "IP Address & Location",
    width: 150,
    cell: ({ ip, location }) => (
      <span className="flex items-center gap-1 py-1.5 @max-5xl:flex-col @max-5xl:items-start">
        <Address ip={ip} />
        {location && <Chip>{location}</Chip>}
      </span>
    ),
  },
  {
    key: "risk",
    title: "Accounts / Risk",
    width: 130,
    cell: (group) => <RiskBadge group={group} plural="Users (Shared)" />,
  },
  {
    key: "accounts",
    title: "User Accounts on this IP",
    width: 160,
    truncate: true,
    // An account "sam" under master "M1" reads "sam (M1)"; without a master the username stands
    // alone. With six accounts and a limit of 4, four chips are followed by "+2 more". Chips are
    // keyed by position because nothing here guarantees that names are distinct.
    cell: ({ accounts }) => (
      <Names
        names={accounts.map(({ username, master }) => (master ? `${username} (${master})` : username))}
        limit={4}
      />
    ),
  },
  { key: "logins", title: "Logins", width: 60, align: "right", cell: ({ logins }) => logins },
  {
    key: "last",
    title: "Last Activity / Action",
    width: 170,
    align: "right",
    cell: (group) => (
      <span className="flex items-center justify-end gap-x-3 gap-y-1 py-1.5 @max-5xl:flex-col @max-5xl:items-end">
        <span className="@max-5xl:text-xs">{group.lastLogin}</span>
        <Button size="small" title="View Log History" onClick={() => showLogs(group)}>
          Logs
        </Button>
      </span>
    ),
  },
];

/**
 * Names are shown without their masters and limited to 3, to suit the narrower space. A group
 * without city and country reads "Unknown Location", where the table leaves the chip out.
 */
export const IpGroupCard = ({ group, showLogs }: { group: IpCheckGroup; showLogs: ShowLogs }) => (
  <div className="space-y-2">
    <div className="flex items-center justify-between gap-1">
      <Address ip={group.ip} />
      <RiskBadge group={group} plural="Users" />
    </div>
    <div className="flex flex-wrap items-center gap-x-3 gap-y-0.5 text-muted text-xs">
      <span className="flex items-center gap-1">
        <MapPin aria-hidden="true" className="size-3 shrink-0" />
        {group.location || "Unknown Location"}
      </span>
      <span>{group.logins} Logins</span>
      <span>{group.lastLogin}</span>
    </div>
    {/* Reaches under the list's chevron. */}
    <div className="-mr-9 flex items-center gap-2">
      <Names names={group.accounts.map(({ username }) => username)} limit={3} />
      <Button size="small" onClick={() => showLogs(group)}>
        Logs
      </Button>
    </div>
  </div>
);
