import type { Socket as Client } from "socket.io-client";
import type { UplineKey } from "../accounts/levels";
import type { Fields, List, Nested } from "../read";

/** What the event channel carries. As in requests, names are checked and values go through the readers. */

type Side = "Bid" | "Ask";

/** A tick may carry any of these; feeds differ in the names of the symbol's id, the last price and the day's close. */
export type TickFields = Fields<
  | "symbol_id"
  | "symbol"
  | "id"
  | "LTP"
  | "Ltp"
  | "ltp"
  | "Open"
  | "High"
  | "Low"
  | "Previous_Close"
  | "previous_close"
  | "close"
  | "Timestamp"
  | "TotalVolume"
  | "TickVolume"
  | "ATP"
  | "UC"
  | "LC"
  | "Today_OI"
  | "HIGH52"
  | "LOW52"
  | Side
  | `${Side}${1 | 2 | 3 | 4}`
  | `${Side}Qty${"" | 1 | 2 | 3 | 4}`
>;

/** Names the accounts whose data changed; a client is `id`. */
export type ReloadNotice = Fields<UplineKey | "id" | "subbroker" | "sub_broker" | "ssub_broker">;
export type NewAccountNotice = Fields<`${UplineKey}_id` | "user_id" | "parent_id">;
export type PresenceNotice = Fields<"server" | "admin_id">;

/** A trade below the account that is named by its level's field; without one, it is for the whole level. */
export type TradeNotice = Fields<
  | UplineKey
  | "sub_broker"
  | "username"
  | "name"
  | "type"
  | "buy_sell"
  | "title"
  | "body"
  | "server"
  | "symbol"
  | "qty"
  | "rate"
>;
export type ClientNotice = Fields<"id" | "category" | "type" | "title" | "body" | "image">;

export type CandleFields = Fields<"time" | "open" | "high" | "low" | "close" | "volume" | "vol">;
export type ChartFields = Fields<"symbol_id" | "timeframe">;

type Listener<Payload> = (payload?: Nested<Payload>) => void;

export type ReceivedEvents = {
  /** `trade` and the symbol's id: one symbol's quotes, after `giverate`. */
  [quotes: `trade${string}`]: Listener<TickFields>;
  reload: Listener<ReloadNotice>;
  add_user: Listener<NewAccountNotice>;
  candle_update: Listener<ChartFields & { candle?: Nested<CandleFields> }>;
  client: Listener<ClientNotice>;
  global_alert: Listener<Fields<"id">>;
  global_alert_toggle: Listener<Fields<"alert_id">>;
  broadcast_alert: Listener<object>;
} & { [Event in "online_user" | "userreload"]: Listener<PresenceNotice> } & {
  [Event in UplineKey | "subbroker"]: Listener<TradeNotice>;
};

type SymbolId = string | number;
type PositionName = "latitude" | "longitude" | "accuracy" | "source" | "platform";

export interface SentEvents {
  giverate: (symbolId: SymbolId) => void;
  stoprate: (symbolId: SymbolId) => void;
  join_chart: (chart: ChartFields) => void;
  leave_chart: (chart: ChartFields) => void;
  get_candles: (
    chart: ChartFields & Fields<"limit">,
    answer: (history?: Nested<{ data?: List<CandleFields> }>) => void,
  ) => void;
  active: (login: Fields<"id" | "server" | "username" | "type" | PositionName>) => void;
  update_location: (place: Fields<"id" | "server" | "timestamp" | PositionName>) => void;
  global_alert: (alert: Fields<"id">) => void;
  global_alert_toggle: (alert: Fields<"alert_id">) => void;
  global_alert_ack: (alert: Fields<"alert_id" | "user_id" | "server">) => void;
}

export type Socket = Client<ReceivedEvents, SentEvents>;
