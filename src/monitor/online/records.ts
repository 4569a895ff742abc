/*
 * Turns the backend's answer about connected accounts into typed records and supplies the words
 * that the table and cards show for them. Rows pass through readOnlineUser once, which fills in
 * defaults, so later code can rely on a lower-cased device and a status that is never empty.
 * Labels, device shares and open times are then worked out from those records without any shared
 * state that changes.
 */
import { levelOf, roleLabel } from "@/core/accounts/levels";
import type { AnswerOf } from "@/core/api/contract";
import type { OnlineFields } from "@/core/api/records";
import { readTime } from "@/core/format/dates";
import { num, optionalNum, records, text } from "@/core/read";
import { UserRole } from "@/core/roles";
import { withKeys } from "@/core/table/keyed";
import { type Coordinates, readCoordinates } from "../map";

/** An account whose application is connected. */
export interface OnlineUserRecord extends Coordinates {
  id: string;
  /** The id where there is none. */
  username: string;
  role: number | undefined;
  /** Lower-cased. */
  device: string;
  status: string;
  /**
   * False for every source but "gps", in any case; such a position is shown as approximate.
   */
  isGps: boolean;
  /** Metres. */
  accuracy: number;
  /**
   * Trimmed, and empty where there is none; the location texts prefer it to city and coordinates.
   */
  address: string;
  locatedAt: number | undefined;
  city: string;
  country: string;
  ip: string;
  openSeconds: number;
  todaySeconds: number;
}

export const readOnlineUser = (row: OnlineFields): OnlineUserRecord => ({
  id: text(row.id),
  username: text(row.username) || text(row.id),
  role: optionalNum(row.type),
  device: text(row.device).toLowerCase() || "web",
  status: text(row.status) || "Active",
  ...readCoordinates(row),
  isGps: text(row.location_source).toLowerCase() === "gps",
  accuracy: num(row.location_accuracy),
  address: text(row.location_address).trim(),
  locatedAt: readTime(row.location_at),
  city: text(row.city).trim(),
  country: text(row.country),
  ip: text(row.ip),
  openSeconds: num(row.open_seconds),
  todaySeconds: num(row.today_seconds),
});

/**
 * The key joins id and device, so an account connected from a phone and a desktop gives two
 * distinct rows. The average arrives in minutes and is kept in seconds: 2.5 becomes 150.
 */
export const readOnlineUsers = (answer: AnswerOf<"online_user">) => ({
  users: withKeys(records(answer.data).map(readOnlineUser), ({ id, device }) => `${id} ${device}`),
  total: num(answer.total_users),
  active: num(answer.active_users),
  verified: num(answer.verified_users),
  averageSeconds: num(answer.avg_session_minutes) * 60,
});

/** Undefined for a role outside the account tree. */
export const onlineRoleLabel = (role: number | undefined): string | undefined =>
  role === UserRole.owner ? roleLabel(role) : levelOf(role)?.word;

/**
 * Keys must be lower case, as the records are. "web" needs no entry, since it gets the fallback
 * label.
 */
const DEVICE_LABELS = new Map([
  ["ios", "iPhone app"],
  ["android", "Android app"],
  ["desktop", "Desktop app"],
  ["mobile-web", "Phone browser"],
]);

export const deviceLabel = (device: string): string => DEVICE_LABELS.get(device) ?? "Web browser";

/**
 * The order here is the order of the shares that deviceShares returns.
 */
const FAMILY_LABELS = { desktop: "Desktop App", web: "Web Browser", android: "Android App", ios: "iOS App" };

/**
 * Checks own keys only: a device called "constructor" would otherwise pass as a family.
 * "mobile-web" has no entry, so it counts as web, although deviceLabel names it a phone browser.
 */
const deviceFamily = (device: string): string => (Object.hasOwn(FAMILY_LABELS, device) ? device : "web");

export interface DeviceShare {
  label: string;
  count: number;
  percent: number;
}

export const deviceShares = (users: readonly OnlineUserRecord[]): DeviceShare[] =>
  Object.entries(FAMILY_LABELS).map(([family, label]) => {
    const count = users.filter(({ device }) => deviceFamily(device) === family).length;
    // With no users the count is 0 and is returned as it is, which avoids 0 / 0 giving NaN. One
    // user of four gives 25; the figure is not rounded.
    return { label, count, percent: count && (count / users.length) * 100 };
  });

/** "0m", "<1m", "59m", "1h 1m" */
export function formatOpenTime(seconds: number): string {
  if (seconds < 60) return seconds >= 1 ? "<1m" : "0m";
  // Hours are not split into days, so 90000 seconds read "25h 0m".
  const hours = Math.floor(seconds / 3600);
  const minutes = Math.floor((seconds % 3600) / 60);
  return hours > 0 ? `${hours}h ${minutes}m` : `${minutes}m`;
}
