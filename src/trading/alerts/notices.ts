import { LEVEL, UPLINE_KEYS, type UplineKey } from "@/core/accounts/levels";
import type { ClientNotice, TradeNotice } from "@/core/channel/events";
import { num, text } from "@/core/read";
import { UserRole } from "@/core/roles";
import type { Session } from "@/core/session/session";
import { type Side, sideOf } from "@/core/valuation/positions";

/** The roles that are notified of the trades below them, each by the event `key`. */
export const UPLINES: readonly {
  role: UserRole;
  key: UplineKey | "subbroker";
  noticeField: keyof TradeNotice;
}[] = [
  ...UPLINE_KEYS.map((key) => ({ role: LEVEL[key].role, key, noticeField: key })),
  { role: UserRole.sharingBroker, key: "subbroker", noticeField: "sub_broker" },
];

/** A trade that was done below the viewer, as the card shows it. */
export interface TradeAlert {
  username: string;
  title: string;
  type: string;
  server: string;
  side: Side;
  body: string;
  symbol: string;
  qty: string;
  rate: string;
  /** The time of day at which it arrived. */
  timestamp: string;
}

/** 0 and false count as empty. */
const filled = (value: unknown): string => (value === false || num(value, 1) === 0 ? "" : text(value));

/** Whether a trade notice of a level is for this login; one that names no account is for all of the level. */
export function isForMe(notice: TradeNotice, role: number, { token, id, role: own }: Session): boolean {
  const upline = UPLINES.find((one) => one.role === role);
  const addressee = filled(upline && notice[upline.noticeField]);
  return token !== "" && own === role && (addressee === "" || addressee === id);
}

export function readTradeAlert(notice: TradeNotice): TradeAlert {
  const username = text(notice.username) || text(notice.name) || "Client";
  const side = sideOf(notice.buy_sell);
  const [symbol, qty, rate] = [filled(notice.symbol), filled(notice.qty), filled(notice.rate)] as const;
  return {
    username,
    title: text(notice.title) || "ADDED",
    type: text(notice.type) || "TRADE ALERT",
    server: text(notice.server) || "VELMORA",
    side,
    body: text(notice.body) || `${username} ${side.toUpperCase()} ${symbol} QTY: ${qty} @ ${rate}`,
    symbol,
    qty,
    rate,
    timestamp: new Date().toLocaleTimeString(),
  };
}

const NOTIFIED = ["trade", "pending", "pass", "cancel", "fsq", "market", "move", "test"];

/** Whether a `client` notice reports changed settings, should become a notification, or is ignored. */
export function clientNoticeKind(
  notice: ClientNotice,
  { token, id, role }: Session,
): "settings" | "notification" | undefined {
  if (!token || role !== UserRole.client || text(notice.id) !== id) return undefined;
  const category = text(notice.category);
  if (category === "settings") return "settings";
  return NOTIFIED.includes(category) ? "notification" : undefined;
}
