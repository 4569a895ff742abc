import type { LevelKey, UplineKey } from "../accounts/levels";
import type { Fields, List, Nested } from "../read";
import type { SegmentKey } from "../segments";

/** The records in requests and responses. Their names are checked; their values go through the readers of `core/read`. */

// Accounts

type ChainName = `${UplineKey}_${"id" | "username" | "name"}`;
/** The accounts above an account, or above the owner of a record. */
export type ChainFields = Fields<ChainName>;

type FigureName =
  | "deposit_total"
  | "deposit_current"
  | "profit_loss"
  | "net_profit_loss"
  | "commission"
  | "net_commission"
  | "limit_blocked";
export type LimitName =
  `${"user" | "super" | "master" | "broker"}_limit` | "deposit_limit" | "deposit_limit_total";
/** `b_` is the account's brokerage, `bb_` its broker's part of it. */
export type TermName =
  | SegmentKey
  | `${"b" | "bb" | "margin"}_${SegmentKey}`
  | `margin_${SegmentKey}_carry`
  | `${SegmentKey}_${"limit" | "mid_limit"}`
  | "b_mcx_lot"
  | "b_mcx_volume"
  | "lot_volume";
export type SwitchName =
  | "auto_sq"
  | "intraday_sq"
  | "only_sq"
  | "trade"
  | "mtrade"
  | "alert"
  | "watch"
  | "fresh_limit"
  | "options_sell"
  | "commission_show"
  | "ledger_view"
  | "khatabook"
  | "block_symbol_allow"
  | `${UplineKey}_notification`;
export type RuleName =
  | "auto_sq_percentage"
  | "sq_time"
  | "limit_p"
  | "profit_limit"
  | "loss_limit"
  | "standing_limit"
  | "min_rate"
  | "max_lot"
  | "hold_trade"
  | "fatak_alert";

/** An account. Lists hold only some of its fields, and a staff account has fewer than a client. */
export type AccountFields = Fields<
  | "id"
  | "user_id"
  | "username"
  | "user_username"
  | "name"
  | "type"
  | "user_type"
  | "status"
  | "server"
  | "demo"
  | "tpassword"
  | "date_created"
  | "date"
  | "sharing"
  | "bb_sharing"
  | "dollar_rate"
  | "deposit_interest"
  | "deposit_interest_rate"
  // What some client lists call `deposit_total` and `deposit_current`.
  | "deposit"
  | "current"
  | ChainName
  | FigureName
  | LimitName
  | TermName
  | SwitchName
  | RuleName
>;

/** The own account, as the shell keeps it on the device. */
export type ProfileFields = AccountFields &
  Fields<
    | "full_name"
    | "mobile"
    | "phone"
    | "contact"
    | "email"
    | "city"
    | "group_name"
    | "group"
    | "credit"
    | "interest"
    | "interest_amount"
    | "meta_theme"
    | "trade_mode"
    | "fcm_token"
  >;

/** A row of a pick-list may name its account by the fields of its level only, such as `super_id`. */
export type PickListFields = Fields<"id" | "user_id" | "username" | "name" | ChainName>;

export type MapFields = AccountFields & Fields<"last_login_date" | "device"> & { children?: List<MapFields> };
export type MapStatsFields =
  Fields<`total_${"admins" | "supers" | "masters" | "brokers" | "clients" | "balance"}`>;

/** What a new account is created with. `user_id` is its parent. */
export type NewAccount<Level extends LevelKey> = Fields<
  `${Level}_${"username" | "name" | "password"}` | `${UplineKey}_id`
>;
type AppName = "app_name" | "domain" | "theme_color";
export type NewAppFields = Fields<
  AppName | "api_url" | "socket_url" | "build" | "logo" | "logo192" | "logo512" | "ico"
>;
export type AppBrandFields = Fields<
  AppName | "id" | "server" | "version" | "build_status" | "apk" | "exe" | "dmg" | "dmg_intel" | "php"
>;

// Trading

/** An amount in dollars is multiplied by `dollar_rate` when `rupee_dollar` is 0. */
type DollarName = "dollar_rate" | "rupee_dollar";
type ContractName = "symbol_id" | "symbol" | "symbol_name" | "type" | "expiry_date" | "lot_size";
type OwnerName = "user_id" | "username" | "name" | ChainName;

/** What positions, pending orders and trades have in common. Some responses use another of the names for a value. */
export type DealFields = Fields<
  | "id"
  | "buy_sell"
  | "buy_sell_type"
  | "order_type"
  | "date_created"
  | "created_at"
  | "date"
  | "digit"
  | ContractName
  | "token"
  | "trading_symbol"
  | "tradingsymbol"
  | "instrument"
  | "expiry"
  | "lotSize"
  | OwnerName
  | UplineKey
  | `${UplineKey}_user_id`
  | `${UplineKey}Id`
  | "user"
  | "user_name"
  | "userId"
  | `client_${"id" | "username" | "name"}`
>;

export type PositionFields = DealFields &
  Fields<
    | "qty"
    | "quantity"
    | "qty_order"
    | "rate"
    | "price"
    | "standing_id"
    | "position_id"
    | "order_id"
    | "lot"
    | "entry_rate"
    | "avg_rate"
    | "admin_sharing"
    | "limit_block"
    | "intraday_sq"
    | "comment"
    | "ltp"
    | "current_rate"
    | "market_rate"
    | "profit_loss"
    | "pl"
    | "mtm"
    | `self_${"pl" | "profit_loss" | "mtm"}`
    | "ltt"
    | "lut"
    | "order_time"
    | DollarName
  >;

export type OrderFields = DealFields &
  Fields<
    | "qty"
    | "quantity"
    | "qty_order"
    | "price"
    | "rate"
    | "limit_sl"
    | "variety"
    | "status"
    | "msg"
    | "time_buy"
    | "date_cancel"
    | "symbol_display"
  >;

export type TradeFields = DealFields &
  Fields<
    | "qty"
    | "quantity"
    | "qty_order"
    | "rate"
    | "price"
    | "trade_id"
    | "status"
    | "standing_id"
    | "standing_rate"
    | "profit_loss"
    | "pl"
    | "brokerage_user_amt"
    | "comm"
    | "brokerage"
    | "trade_duration_minutes"
    | "new_deposit"
    | "amount"
    | "other"
  >;

type HoldingSegment = "nse" | "nsecash" | "mcx" | "options" | "comex" | "crypto" | "forex";
export type HoldingFields = Fields<
  | ContractName
  | DollarName
  | "qty"
  | "buyqty"
  | "sellqty"
  | "buyqtySharing"
  | "sellqtySharing"
  | "netqtySharing"
  | "buyavg"
  | "sellavg"
>;
export type HoldingAnswer = Fields<"buy" | "sell" | `${HoldingSegment}${"buy" | "sell" | "active"}`> & {
  holding?: List<HoldingFields>;
};

/**
 * A symbol, with what its lists and its position say of it. The backend takes these records back whole, so they are kept
 * as received.
 */
export type SymbolFields = Fields<
  | "id"
  | "symbol_id"
  | "symbol"
  | "symbol_display"
  | "name"
  | "trading_symbol"
  | "symbol_name"
  | "description"
  | "type"
  | "symbol_type"
  | "expiry_date"
  | "expiry"
  | "digit"
  | "tick_size"
  | "lotSize"
  | "max_qty"
  | "qty_order"
  | "allow_trade"
  | "bid"
  | "ask"
  | "LTP"
  | "ltp"
  | "price"
  | "Previous_Close"
  | "previous_close"
  | "close"
  | "Close"
  | "Open"
  | "High"
  | "Low"
  | "TotalVolume"
  | "volume"
  | "Timestamp"
  | RuleTermName
> & {
  /** The own open position in it. */
  standing?: Nested<PositionFields>;
  /** Never there: without it the compiler would take an `Instrument`, which was read, for such a record. */
  symbolId?: never;
};
export type SegmentFlags = Fields<SegmentKey>;
export type WatchlistAnswer = { watchlist?: List<SymbolFields> };

/** The terms on which an account trades a symbol. */
export type RuleTermName =
  | "min_qty"
  | "qty_per_order"
  | "total_quantity"
  | "lot_size"
  | "margin"
  | "margin_buy"
  | "margin_sell"
  | "block"
  | "allow"
  | "brokerage"
  | "status"
  | "only_sq"
  | "only_sq_day";
/** It applies to one segment where it has the `type` or `exchange` that it was saved with, else to all. */
export type SymbolRuleFields = Fields<"id" | "symbol" | "type" | "exchange" | RuleTermName>;

export type TopSymbolFields = Fields<"slot" | "symbol_id" | "symbol" | "type" | "expiry_date">;
export type CardFields = TopSymbolFields & Fields<"symbol_display" | "live">;
export type SellMarginFields = Fields<
  "type" | "underlying" | "symbol_id" | "margin" | "symbol" | "expiry_date"
>;
export type ScheduleFields = Fields<"id" | "day" | "start_time" | "end_time" | "status">;
export type ExchangeFields = Fields<"name"> & { schedule?: List<ScheduleFields> };

export type DayFields = Fields<"start_date" | "end_date">;

// Money

export type ShareholderFields = Fields<"id" | "name" | "username" | "percent" | "amount" | "last_login_date">;

export type ShareOwnerFields = Fields<"username" | "role" | "sharing">;

/** A row of a profit-and-loss screen: an account, its part of the result and its open positions. */
export type ProfitFields = Fields<
  | "id"
  | "booked"
  | "deposit_total"
  | "deposit_current"
  | "upper"
  | "self"
  | "lower"
  | `${"upper" | "self" | "lower"}_sharing`
  | OwnerName
> & { standing?: List<PositionFields>; sharing_brokers?: List<ShareholderFields> };
export type ProfitAnswer = { user?: List<ProfitFields>; broker?: List<ProfitFields> };

export type WeekFields = Fields<
  | "id"
  | "weekRange"
  | "week_range"
  | "date"
  | "start"
  | "start_date"
  | "startDate"
  | "from_date"
  | "end"
  | "end_date"
  | "endDate"
  | "to_date"
  | "profit_loss"
  | "commission"
  | "interest"
  | "sharing"
  | "sharing_amount"
  | "commission_return"
  | "net_profit_loss"
  | `interest_amount${"" | "_net" | "_amt"}`
> & { sharing_brokers?: List<ShareholderFields> };
/** An account with its weekly bills. */
export type BillFields = Fields<"id" | "user_id" | "user_name" | "user_username" | "nse_cash" | ChainName> & {
  weekly_bills?: List<WeekFields>;
};
export type BillCountName = "total_admins" | "total_supers" | "total_master" | "total_broker" | "total_user";
export type BillListName = `${UplineKey | "users"}_bills`;
export type BillAnswer = Fields<"note"> & {
  data?: Nested<Fields<BillCountName | "nse_cash"> & { [L in BillListName]?: List<BillFields> }>;
};

export type SettlementClientFields = Fields<
  | "user_id"
  | "username"
  | `user_${"booked" | "brokerage" | "interest"}`
  | "broker_brokerage"
  | "broker_net_amount"
  | "direct_brokerage_sharing"
  | "bb_sharing"
  | `${"mcx" | "nse" | "options"}_${"brokerage" | "return"}`
  | "mcx_sharing"
  | "nse_sharing"
  | `opt_${"brokerage" | "return"}`
>;

export type BookFields = Fields<
  | "id"
  | "date_created"
  | "deposit"
  | "withdraw"
  | `${"cash" | "khata"}_${"deposit" | "withdraw"}`
  | "weekly_amt"
  | "interest_rate"
  | "amount"
  | "remarks"
  | "comment"
>;
export type InterestFields = Fields<
  | "id"
  | "date_created"
  | "credit"
  | "balance"
  | "cash_deposit"
  | "credit_use"
  | "credit_diff"
  | "interest_amount"
  | "interest"
  | "int_amt"
  | "deposit_interest_amt"
  | "deposit_interest"
  | "dep_int_amt"
  | "rate"
  | "interest_rate_year"
>;

/** Banks and fund requests may name an upline's user name `admin`, `super` or `master`. */
type ShortChainName = ChainName | "admin" | "super" | "master";
export type BankFields = Fields<
  | "id"
  | "bank"
  | "type"
  | "account_number"
  | "account_name"
  | "account_ifsc"
  | "upi_id"
  | "qr_name"
  | "qr_code"
  | "status"
  | "total_deposit"
  | "total_withdrawal"
  | ShortChainName
>;
export type BankSummaryFields = Fields<
  `${"total_bank" | "active" | "inactive"}_accounts` | `total_${"deposits" | "withdrawals" | "net_balance"}`
>;
/** A deposit or a withdrawal. */
export type FundFields = Fields<
  | "id"
  | "payment_id"
  | "withdrawal_id"
  | "user_id"
  | "username"
  | "utr"
  | "bank"
  | "upi_id"
  | "upi"
  | "account_number"
  | "account_name"
  | "account_ifsc"
  | "ifsc"
  | "amount"
  | "status"
  | "msg"
  | "date_created"
  | "success_date"
  | "reject_date"
  | "base64"
  | ShortChainName
>;

/** A trade on the home screen. `watch` marks a suspected one. */
export type HomeTradeFields = TradeFields & Fields<"watch">;
/** A line of the home screen's list of fund movements. */
export type HomeFundFields = Fields<
  | "transaction_type"
  | "amount"
  | "status"
  | "date_created"
  | "base64"
  | "payment_id"
  | "withdrawal_id"
  | "username"
  | "source"
  | "ledger_id"
  | "ledger_kind"
  | "remarks"
  | "comment"
>;
export type SquareOffFields = Fields<"profit_loss" | "date_created" | OwnerName>;
export type MarginCallFields = Fields<
  | "id"
  | "title"
  | "body"
  | "status"
  | "date_created"
  | "deposit_total"
  | "deposit_current"
  | "margin_used"
  | "margin_level"
  | OwnerName
>;

// Notices, support and monitoring

type NewAlertName =
  | "title"
  | "message"
  | "severity"
  | "target_roles"
  | "target_servers"
  | "created_by"
  | "created_by_name"
  | "admin_id"
  | "admin_username";
export type NewAlertFields = Fields<NewAlertName>;
/** Some responses call the id `alert_id`, the message `text` and the count `read_count`. */
export type AlertFields = Fields<
  | NewAlertName
  | "id"
  | "alert_id"
  | "text"
  | "is_active"
  | "is_expired"
  | "created_at"
  | "valid_until"
  | "created_by_server"
  | "from_role"
  | "acknowledged_count"
  | "read_count"
>;
export type TradingRuleFields = Fields<"id" | "msg" | "server" | "date_created" | "description">;
export type NotifyFields = Fields<
  "all" | "trade" | "pending" | "pass" | "cancel" | "fsq" | "market" | "move"
>;
type System = "android" | "windows" | "mac";
export type UpdateFields = Fields<
  | System
  | `${System}_version`
  | `${System | "apk" | "exe" | "dmg"}_link`
  | "android_store"
  | "website"
  | "change_log"
  | "notes"
  | "date_updated"
>;

export type ThreadFields = Fields<
  | "id"
  | "ticket_id"
  | "status"
  | "name"
  | "username"
  | "role"
  | "server"
  | "last_at"
  | "last_message"
  | "unread_staff"
>;
export type MessageFields = Fields<"id" | "sender" | "sender_name" | "text" | "image" | "created_at">;
export type ContactFields = Fields<"whatsapp" | "telegram" | "phone" | "allow_below" | "from_self">;

export type BotItemFields = Fields<"label" | "value" | "title" | "sub" | "right" | "tone">;
export type BotCardFields = Fields<"type"> & { items?: List<BotItemFields> };
export type BotFields = Fields<"text" | "note" | "chips" | "action"> & { card?: Nested<BotCardFields> };

export type OnlineFields = Fields<
  | "id"
  | "username"
  | "type"
  | "device"
  | "status"
  | "latitude"
  | "longitude"
  | `location_${"source" | "accuracy" | "address" | "at"}`
  | "city"
  | "country"
  | "ip"
  | "open_seconds"
  | "today_seconds"
>;
export type LoginFields = Fields<
  | "id"
  | "date_created"
  | "ip_address"
  | "ip"
  | "deviceid"
  | "device"
  | "user_agent"
  | "login_date"
  | "log_out_date"
  | "timestamp"
  | "status"
  | "location"
  | "remarks"
  | "latitude"
  | "longitude"
  | "username"
>;

/** An order event. Its last four names stand for `date_created`, `symbol`, `qty` and `rate`. */
export type TradeLogFields = Fields<
  | "id"
  | "date_created"
  | "symbol"
  | "buy_sell"
  | "qty"
  | "rate"
  | "msg"
  | "timestamp"
  | "script"
  | "quantity"
  | "price"
>;

export type IpUserFields = AccountFields & Fields<"login_count" | "last_login_from_ip" | "devices">;
export type IpLoginFields = Fields<
  "username" | "name" | "devicename" | "device" | "devicetype" | "deviceid" | "login_date"
>;
export type IpFields = Fields<"ip" | "city" | "country" | "user_count" | "total_logins" | "last_login"> & {
  users?: List<IpUserFields>;
  recent_logs?: List<IpLoginFields>;
};
export type IpStatsFields = Fields<
  | `total_${"unique_ips" | "flagged_users" | "logs_analyzed"}`
  | `${"multi" | "single"}_user_ips`
  | "max_users_on_single_ip"
>;
