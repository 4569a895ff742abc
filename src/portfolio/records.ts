import { type AccountRef, type HierarchyChain, readAccountId } from "@/core/accounts/chain";
import type { UplineKey } from "@/core/accounts/levels";
import type { DealFields } from "@/core/api/records";
import type { SymbolId } from "@/core/channel/quotes";
import { dateText } from "@/core/format/periods";
import { dealText, type PlacedOrder } from "@/core/placed-order";
import { firstOf, optionalNum, readReceivedId, text } from "@/core/read";
import { UserRole } from "@/core/roles";
import { getSession } from "@/core/session/session";
import { type Instrument, readInstrument } from "@/core/symbols/instruments";
import type { RowKey } from "@/core/table/columns";
import { type Side, sideOf } from "@/core/valuation/positions";

/** What positions, pending orders and trades have in common. */
export interface Deal {
  /** As the backend sent it, since requests send it back. */
  id: RowKey;
  symbolId: SymbolId;
  symbol: string;
  /** The symbol type, such as "nse_cash". Trades do not name theirs. */
  segment: string;
  /** The contract's last day; may be empty or "0000-00-00". */
  expiry: string;
  lotSize: number | undefined;
  /** The decimals of the symbol's prices. */
  digits: number | undefined;
  side: Side;
  qty: number;
  createdAt: string;
  client: AccountRef;
  chain: HierarchyChain;
}

const ALIASES = {
  admin: [
    ["admin_id", "admin_user_id", "adminId"],
    ["admin_username", "admin", "admin_name"],
  ],
  super: [
    ["super_id", "super_user_id", "superId"],
    ["super_username", "super", "super_name"],
  ],
  master: [
    ["master_id", "master_user_id", "masterId"],
    ["master_username", "master", "master_name"],
  ],
  broker: [
    ["broker_id", "broker_user_id", "brokerId"],
    ["broker_username", "broker", "broker_name"],
  ],
  user: [
    ["user_id", "client_id", "userId"],
    ["username", "user", "client_username", "user_name", "client_name"],
  ],
} as const;

/** These lists name an account's id and user name in several ways, and write "0" for no account. */
function readAccount(row: DealFields, level: UplineKey | "user"): AccountRef {
  const [ids, usernames] = ALIASES[level];
  const username = text(firstOf(row, ...usernames)).trim();
  return {
    id: readAccountId(firstOf(row, ...ids)),
    username: username === "0" ? "" : username,
    name: text(level === "user" ? row.client_name : row[`${level}_name`]),
  };
}

/** A deal without its size, which each kind of record names for itself. */
export const readDeal = (row: DealFields, id: unknown): Omit<Deal, "qty"> => ({
  id: readReceivedId(id),
  symbolId: readReceivedId(firstOf(row, "symbol_id", "token")),
  symbol: text(
    firstOf(row, "symbol", "symbol_name", "name", "trading_symbol", "tradingsymbol", "instrument"),
  ),
  segment: text(row.type),
  expiry: text(firstOf(row, "expiry_date", "expiry")),
  lotSize: optionalNum(firstOf(row, "lot_size", "lotSize")),
  digits: optionalNum(row.digit),
  side: sideOf(firstOf(row, "buy_sell", "buy_sell_type", "order_type", "type")),
  createdAt: text(firstOf(row, "date_created", "created_at", "date")),
  client: readAccount(row, "user"),
  chain: {
    admin: readAccount(row, "admin"),
    super: readAccount(row, "super"),
    master: readAccount(row, "master"),
    broker: readAccount(row, "broker"),
  },
});

export const idOf = ({ id }: Deal): RowKey => id;

export const clientLabel = ({ client }: Deal): string =>
  client.username || (client.id ? `User ${client.id}` : "—");

/** " of asha", behind a deal in a text for staff; a client's texts are about his own. */
export function ofClient(deal: Deal): string {
  const isKnown = deal.client.username || deal.client.id;
  return isKnown && getSession().role !== UserRole.client ? ` of ${clientLabel(deal)}` : "";
}

/** A position and a trade have a rate, a pending order its kind and price. */
type AnyDeal = Deal & { rate?: number; kind?: PlacedOrder["kind"]; price?: number };

export const dealLabel = ({ price, rate, ...deal }: AnyDeal): string =>
  dealText({ ...deal, price: price ?? rate });

/** The expiry on phone cards; a cash equity has none. */
export const termOf = ({ segment, expiry }: Deal): string =>
  segment === "nse_cash" ? "Spot" : dateText(expiry, "DD-MMM");

/** The deal's symbol, as far as its record tells. */
export const symbolOf = (deal: Deal): Instrument =>
  readInstrument({
    symbol_id: deal.symbolId,
    symbol: deal.symbol,
    type: deal.segment,
    expiry_date: deal.expiry,
    lot_size: deal.lotSize,
    digit: deal.digits,
  });
