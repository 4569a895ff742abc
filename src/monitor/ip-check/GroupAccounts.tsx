/*
 * Shows the accounts behind one expanded address, as a table from the `md` breakpoint up and as a
 * list of cards below it. Both layouts draw on the same account records and share the status
 * badge, the device chips and the row key, so a change to one of these shows in both. Nothing is
 * loaded or kept here: the group arrives complete from the caller.
 */
import { Monitor, Smartphone } from "lucide-react";
import { formatMoney } from "@/core/format/numbers";
import type { Column } from "@/core/table/columns";
import { DataTable } from "@/core/table/DataTable";
import { VirtualList } from "@/core/table/VirtualList";
import { useBelow } from "@/core/ui/breakpoints";
import { Avatar } from "@/core/ui/display/Avatar";
import { Badge } from "@/core/ui/display/Badge";
import { CardFields } from "@/core/ui/display/CardFields";
import { Chip } from "@/core/ui/display/Chip";
import { type IpCheckAccount, type IpCheckGroup, statusText } from "./groups";

/**
 * Takes the whole account as its props, so the same function serves as a table cell and, with the
 * account spread, as a component in the card.
 */
const Status = (account: IpCheckAccount) => (
  <Badge tone={account.isActive ? "buy" : "sell"}>{statusText(account)}</Badge>
);

/**
 * The column definition calls this as a plain function and the card renders it as a component, so
 * it must not use hooks. The device text is also the React key, so it has to be distinct within an
 * account.
 */
const Devices = ({ devices }: IpCheckAccount) => (
  <span className="flex flex-wrap gap-1 py-1">
    {devices.map((device) => {
      // The match is on part of the text and ignores case: "iPhone 14" gets the phone icon through
      // "phone", while "Windows" and every text without a match get the monitor.
      const Icon = /phone|android|ios/i.test(device) ? Smartphone : Monitor;
      return (
        <Chip key={device}>
          <Icon aria-hidden="true" className="mr-1 size-3" />
          <span title={device} className="max-w-28 truncate @max-5xl:max-w-14">
            {device}
          </span>
        </Chip>
      );
    })}
  </span>
);

const COLUMNS: readonly Column<IpCheckAccount>[] = [
  { key: "number", title: "#", width: 32, cell: ({ number }) => number },
  {
    key: "username",
    title: "User ID / Username",
    width: 96,
    cell: ({ username }) => <b className="font-semibold @max-5xl:wrap-anywhere">{username}</b>,
  },
  {
    key: "name",
    title: "Client Name",
    width: 84,
    truncate: true,
    // The column cuts long names off, so the title keeps the full text within reach.
    cell: ({ name }) => (
      <span title={name} className="block truncate">
        {name || "-"}
      </span>
    ),
  },
  { key: "master", title: "Master", width: 60, cell: ({ master }) => master || "-" },
  { key: "broker", title: "Broker", width: 60, cell: ({ broker }) => broker || "-" },
  { key: "status", title: "Status", width: 64, cell: Status },
  {
    key: "balance",
    title: "Balance",
    width: 96,
    align: "right",
    cell: ({ balance }) => formatMoney(balance),
  },
  { key: "logins", title: "Logins on IP", width: 56, align: "center", cell: ({ logins }) => logins },
  { key: "lastLogin", title: "Last Login on IP", width: 100, cell: ({ lastLogin }) => lastLogin },
  {
    key: "devices",
    title: "Devices Used",
    width: 90,
    // Checked here because `Devices` would render an empty span for an account without devices.
    cell: (account) => (account.devices.length > 0 ? Devices(account) : "-"),
  },
];

/**
 * Identifies a row in both layouts, so it has to be unique within the group.
 */
const numberOf = ({ number }: IpCheckAccount) => number;

/** The accounts of an expanded address: a table, or cards in a narrow window. */
export function GroupAccounts({ group: { ip, accounts } }: { group: IpCheckGroup }) {
  // The hook runs in the condition itself, before either return, so it is called on every render.
  // Crossing the breakpoint replaces one layout with the other.
  if (!useBelow("md"))
    return (
      <DataTable
        label={`Accounts on ${ip}`}
        columns={COLUMNS}
        rows={accounts}
        rowKey={numberOf}
        rowHeight={36}
        className="max-h-96 rounded-lg border border-line text-xs @max-5xl:[&_:is(td,th)]:whitespace-normal"
      />
    );
  return (
    <div>
      <h3 className="mb-2 font-semibold text-muted text-xs">
        Accounts logged in from this IP ({accounts.length})
      </h3>
      <VirtualList items={accounts} itemKey={numberOf} height={200} className="-mb-2 *:pb-2">
        {(account) => <AccountCard account={account} />}
      </VirtualList>
    </div>
  );
}

function AccountCard({ account }: { account: IpCheckAccount }) {
  // Master and broker share one field below: "M1" with broker "B1" gives "M1 (B1)", an empty
  // master gives "- (B1)", and an empty broker adds nothing after the master.
  const { username, name, master, broker } = account;
  return (
    <div className="space-y-2 rounded-lg border border-line bg-card p-2.5">
      <div className="flex items-center gap-2">
        <Avatar name={username} />
        <div className="min-w-0 flex-1">
          <b className="block truncate text-sm">{username}</b>
          <span className="block truncate text-muted text-xs">{name}</span>
        </div>
        <Status {...account} />
      </div>
      <CardFields
        perRow={2}
        fields={[
          { label: "Master / Broker:", value: `${master || "-"}${broker && ` (${broker})`}` },
          { label: "Balance:", value: formatMoney(account.balance) },
          { label: "Logins on IP:", value: `${account.logins} logins` },
          { label: "Last IP Login:", value: account.lastLogin },
          ...(account.devices.length > 0 ? [{ label: "Devices:", value: <Devices {...account} /> }] : []),
        ]}
      />
    </div>
  );
}
