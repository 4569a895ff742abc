/*
 * Turns the answer of the IP check into display-ready groups, one per address, and picks which of
 * them a list shows. Data enters at readIpCheck, which runs readGroup on each row; that in turn
 * reads the accounts and recent logins, so later code meets filled-in texts and numbers instead of
 * raw fields. shownGroups then filters and sorts the groups without another request. Sharing and
 * risk both rest on userCount, the count sent by the server, not on the length of accounts.
 */
import type { AnswerOf } from "@/core/api/contract";
import type { IpFields, IpLoginFields, IpStatsFields, IpUserFields } from "@/core/api/records";
import { formatTime, readTime } from "@/core/format/dates";
import { firstOf, isRecord, num, record, records, text } from "@/core/read";

export interface IpCheckAccount {
  /** Its position in the group, from 1. */
  number: number;
  id: string;
  username: string;
  name: string;
  master: string;
  broker: string;
  isActive: boolean;
  balance: number;
  deposit: number;
  profitLoss: number;
  logins: number;
  lastLogin: string;
  devices: string[];
}

export interface IpLoginLogEntry {
  index: number;
  username: string;
  name: string;
  device: string;
  deviceId: string;
  time: string;
}

/** An IP address with the accounts that logged in from it. */
export interface IpCheckGroup {
  /** Its position in the response, which keys its row even when addresses are missing. */
  index: number;
  ip: string;
  /** City and country, where known. */
  location: string;
  userCount: number;
  logins: number;
  lastLogin: string;
  /**
   * The sortable twin of lastLogin; 0 when the date cannot be read, so such a group sorts as the
   * oldest.
   */
  lastLoginTime: number;
  accounts: IpCheckAccount[];
  recentLogins: IpLoginLogEntry[];
  /** Lower-cased. */
  searchText: string;
}

export interface IpCheckStats {
  sharedIps: number;
  flaggedUsers: number;
  uniqueIps: number;
  mostUsersOnOneIp: number;
}

/** An unreadable date is shown as received. */
const formatIpDateTime = (value: unknown): string =>
  formatTime(readTime(value), "DD MMM YYYY, hh:mm:ss a") || text(value) || "-";

/**
 * Devices are deduplicated after conversion to text and empty ones dropped, so "A", "A", "" leaves
 * just "A". A status other than 1 counts as not active.
 */
const readAccount = (row: IpUserFields, index: number): IpCheckAccount => ({
  number: index + 1,
  id: text(row.id),
  username: text(row.username),
  name: text(row.name),
  master: text(row.master_username),
  broker: text(row.broker_username),
  isActive: num(row.status) === 1,
  balance: num(row.deposit_current),
  deposit: num(row.deposit_total),
  profitLoss: num(row.profit_loss),
  logins: num(row.login_count),
  lastLogin: formatIpDateTime(row.last_login_from_ip),
  devices: Array.isArray(row.devices) ? [...new Set(row.devices.map(text))].filter(Boolean) : [],
});

const readLogin = (row: IpLoginFields, index: number): IpLoginLogEntry => ({
  index,
  username: text(row.username),
  name: text(row.name),
  device: text(firstOf(row, "devicename", "device", "devicetype")),
  deviceId: text(row.deviceid),
  time: formatIpDateTime(row.login_date),
});

/**
 * The search text joins its parts with line breaks, so a typed word cannot match across the end of
 * one name and the start of the next. Master and broker names are included, which lets a search
 * for a master find the addresses of that master's accounts.
 */
function readGroup(row: IpFields, index: number): IpCheckGroup {
  const ip = text(row.ip);
  const place = [text(row.city), text(row.country)].filter(Boolean);
  const accounts = records(row.users).map(readAccount);
  const names = accounts.flatMap(({ username, name, master, broker }) => [username, name, master, broker]);
  return {
    index,
    ip,
    location: place.join(", "),
    userCount: num(row.user_count),
    logins: num(row.total_logins),
    lastLogin: formatIpDateTime(row.last_login),
    lastLoginTime: readTime(row.last_login) ?? 0,
    accounts,
    recentLogins: records(row.recent_logs).map(readLogin),
    searchText: [ip, ...place, ...names].join("\n").toLowerCase(),
  };
}

const readStats = (stats: IpStatsFields): IpCheckStats => ({
  sharedIps: num(stats.multi_user_ips),
  flaggedUsers: num(stats.total_flagged_users),
  uniqueIps: num(stats.total_unique_ips),
  mostUsersOnOneIp: num(stats.max_users_on_single_ip),
});

/**
 * Stats stay undefined when the answer has none, rather than becoming zeros, so that useIpCheck
 * can tell this case and keep the earlier figures.
 */
export function readIpCheck({ data }: AnswerOf<"ip_check">) {
  const { ips, stats } = record(data);
  return { groups: records(ips).map(readGroup), stats: isRecord(stats) ? readStats(stats) : undefined };
}

export const isShared = ({ userCount }: IpCheckGroup): boolean => userCount > 1;

/**
 * Counts of 0 and 1 both fall through to Normal. The tones also select the icon in rows.tsx.
 */
export function ipRiskLevel({ userCount }: IpCheckGroup) {
  if (userCount >= 3) return { label: "High (3+)", tone: "sell" } as const;
  return userCount === 2
    ? ({ label: "Medium (2)", tone: "warning" } as const)
    : ({ label: "Normal", tone: "buy" } as const);
}

export const statusText = ({ isActive }: IpCheckAccount): string => (isActive ? "Active" : "Suspended");

/** What the list shows of the loaded groups, and in which order. */
export interface GroupView {
  search: string;
  onlyShared: boolean;
  /**
   * Limited to numeric fields, because shownGroups subtracts them.
   */
  sortBy: "userCount" | "logins" | "lastLoginTime";
  isAscending: boolean;
}

export function shownGroups(
  groups: readonly IpCheckGroup[],
  { search, onlyShared, sortBy, isAscending }: GroupView,
): IpCheckGroup[] {
  // Lower-cased to match searchText; an empty search is contained in every text and so hides
  // nothing.
  const wanted = search.trim().toLowerCase();
  // The filter yields a new array, so the sort leaves the caller's groups untouched. Descending
  // with counts 5 and 2 gives (5 - 2) * -1 = -3, which puts 5 first; equal values keep the
  // server's order.
  return groups
    .filter((group) => group.searchText.includes(wanted) && (!onlyShared || isShared(group)))
    .sort((a, b) => (a[sortBy] - b[sortBy]) * (isAscending ? 1 : -1));
}
