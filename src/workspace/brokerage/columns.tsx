/*
 * Builds the columns of the client table: fixed ones for user, sharing and creation date, and
 * between them one for each segment passed in. The segments are a parameter because they differ
 * from broker to broker. The two rate classes are exported so that the legend in the panel has the
 * same colours as the cells.
 */
import { formatTime } from "@/core/format/dates";
import type { Segment } from "@/core/segments";
import type { Column } from "@/core/table/columns";
import { type BrokerClient, percentText } from "./clients";

export const USER_RATE_CLASS = "text-brand";
export const BROKER_RATE_CLASS = "text-warning";

const ratesColumn = ({ flag, shortName }: Segment): Column<BrokerClient> => ({
  key: flag,
  title: shortName,
  width: 72,
  align: "center",
  // Rates are kept as text for display, so sorting needs this separate number; as text, "10" would
  // come before "9".
  sortBy: ({ rates }) => rates[flag].sortValue,
  cell({ rates }) {
    const { isOn, user, broker } = rates[flag];
    // A segment that is off for this client shows a dash instead of its stored rates, since the
    // column is there because of the broker's switch.
    if (!isOn) return "-";
    return (
      <span className="whitespace-nowrap font-semibold tabular-nums">
        <span title={`User Brokerage: ${user}`} className={USER_RATE_CLASS}>
          {user}
        </span>
        <span className="font-normal text-muted"> / </span>
        <span title={`Broker Sharing Brokerage: ${broker}`} className={BROKER_RATE_CLASS}>
          {broker}
        </span>
      </span>
    );
  },
});

/**
 * Only the first line falls back to a dash. An empty second line shows nothing.
 */
const twoLines = (first: string, second: string) => (
  <span className="block max-w-56 leading-tight">
    <span className="block truncate font-semibold">{first || "-"}</span>
    <span className="block truncate font-normal text-muted text-xs">{second}</span>
  </span>
);

export const clientColumns = (segments: readonly Segment[]): Column<BrokerClient>[] => [
  {
    key: "username",
    title: "User",
    width: 140,
    pinned: true,
    sortAs: "text",
    sortBy: ({ username }) => username,
    // The name "NoName" is treated as no name at all, which leaves the second line empty.
    cell: ({ username, name }) => twoLines(username.toUpperCase(), name === "NoName" ? "" : name),
  },
  {
    key: "sharing",
    title: "Sharing",
    width: 70,
    align: "center",
    value: ({ sharing }) => percentText(sharing),
    // A missing sharing sorts as 0, in line with what percentText writes for it.
    sortBy: ({ sharing }) => sharing ?? 0,
  },
  ...segments.map(ratesColumn),
  {
    key: "date",
    title: "Created",
    width: 96,
    // Clients without a creation time sort as 0 and so come together at one end.
    sortBy: ({ createdAt }) => createdAt ?? 0,
    cell: ({ createdAt }) => twoLines(formatTime(createdAt, "DD-MM-YYYY"), formatTime(createdAt, "HH:mm:ss")),
  },
];
