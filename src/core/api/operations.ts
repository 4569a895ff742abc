/** Every operation of the backend. */
export type Operation =
  | "acknowledge_global_alert"
  | "add_deposit"
  | "add_live_symbol"
  | "add_marquee"
  | "add_new_server"
  | "add_rules"
  | "add_support_ticket"
  | "add_watchlist"
  | "add_withdrawal"
  | "admin_bill"
  | "admin_pl"
  | "app_brand_list"
  | "broker_bill"
  | "broker_pl"
  | "brokrage"
  | "buy_sell"
  | "cancel_pending"
  | "change_password"
  | "check_tpassword"
  | "close_only_symbol"
  | "closing_symbol"
  | "cpassword_send_otp"
  | "cpassword_update"
  | "cpassword_verify_otp"
  | "create_admin"
  | "create_bank_account"
  | "create_broker"
  | "create_global_alert"
  | "create_master"
  | "create_super"
  | "create_user"
  | "daily_pl"
  | "delete"
  | "delete_rules"
  | "delete_watchlist"
  | "demo"
  | "edit_market_time"
  | "edit_row_symbols"
  | "edit_symbols"
  | "edit_user"
  | "edit_user_broker"
  | "edit_user_broker_sharing"
  | "edit_user_exchange"
  | "edit_user_ledger"
  | "edit_user_limit"
  | "edit_user_symbols"
  | "edit_watchlist"
  | "festivals"
  | "generatepdf"
  | "get_global_alert"
  | "holding_admin"
  | "holding_broker"
  | "holding_master"
  | "holding_super"
  | "home"
  | "index"
  | "index_symbols_get"
  | "index_symbols_set"
  | "ip_check"
  | "load_admin_position"
  | "load_bank_account"
  | "load_broker_position"
  | "load_deposit"
  | "load_global_alerts_admin"
  | "load_interest"
  | "load_ledger"
  | "load_master_position"
  | "load_pending"
  | "load_position"
  | "load_settlement"
  | "load_sort_trade"
  | "load_super_position"
  | "load_support_tickets"
  | "load_symbol_position"
  | "load_trade"
  | "load_user_balance"
  | "load_user_report"
  | "load_users"
  | "load_withdrawal"
  | "lock_my_account"
  | "login"
  | "login_logs"
  | "login_send_otp"
  | "login_verify_otp"
  | "market_time"
  | "marquee"
  | "master_bill"
  | "master_pl"
  | "mtrade"
  | "notify_settings"
  | "notify_settings_save"
  | "online_user"
  | "option_sell_margin_get"
  | "option_sell_margin_set"
  | "option_sell_strikes"
  | "profile"
  | "profit_loss_net"
  | "reopen"
  | "reset_user_symbol"
  | "row_symbols"
  | "rules"
  | "search_watchlist"
  | "sharing_broker_delete"
  | "sharing_broker_list"
  | "sharing_broker_me"
  | "sharing_broker_report"
  | "sharing_broker_save"
  | "signup_register"
  | "signup_send_otp"
  | "single_user"
  | "sq_off"
  | "sq_off_all"
  | "sq_off_all_user"
  | "sq_single"
  | "super_bill"
  | "super_pl"
  | "support_bot"
  | "support_channel_get"
  | "support_channel_perm"
  | "support_channel_set"
  | "support_messages"
  | "support_send"
  | "support_status"
  | "support_threads"
  | "symbol_qty"
  | "symbol_status"
  | "symbols"
  | "toggle_global_alert_status"
  | "top_symbols_get"
  | "top_symbols_set"
  | "tpassword_reset"
  | "tpassword_set"
  | "tpassword_status"
  | "tpassword_verify"
  | "trade_logs"
  | "update"
  | "update_bank_account"
  | "update_deposit_status"
  | "update_fcm_token"
  | "update_ledger"
  | "update_rate"
  | "update_status"
  | "update_support_ticket"
  | "update_withdrawal_status"
  | "user_bill"
  | "user_clear"
  | "user_copy"
  | "user_map"
  | "user_permissions_get"
  | "user_permissions_set"
  | "user_pl"
  | "user_settle_balance"
  | "user_symbols"
  | "verify_password"
  | "watchlist";

/**
 * How operations differ. An operation that is not named here is a session operation: it sends the session headers,
 * fails when the connection does, and succeeds with `error` "False" or false.
 */

/** No session exists yet, or none is needed. */
const OPEN: readonly Operation[] = [
  "login",
  "demo",
  "login_send_otp",
  "login_verify_otp",
  "signup_send_otp",
  "signup_register",
  "cpassword_send_otp",
  "cpassword_verify_otp",
  "cpassword_update",
  "update",
  "update_fcm_token",
];

const SUPPORT_TICKETS: readonly Operation[] = [
  "add_support_ticket",
  "load_support_tickets",
  "update_support_ticket",
];

/** Operations named by a prefix and an action word, such as `tpassword_status`. */
const FAMILIES = [
  "tpassword_",
  "sharing_broker_",
  "user_permissions_",
  "support_channel_",
  "index_symbols_",
  "top_symbols_",
  "app_brand_",
  "support_",
];

/** A lost connection reaches the caller as an ordinary refusal with the failure's own text. */
const ANSWERING: readonly Operation[] = [
  ...SUPPORT_TICKETS,
  "lock_my_account",
  "closing_symbol",
  "update_rate",
  "update_ledger",
  "daily_pl",
  "get_global_alert",
  "create_global_alert",
  "acknowledge_global_alert",
  "load_global_alerts_admin",
  "toggle_global_alert_status",
];

/**
 * Loads that count only the text "False" as success, not the value false. What places, changes or closes an order,
 * a position or money never stands here: a trade that went through must not read as failed.
 */
const STRICT: readonly Operation[] = [
  "signup_send_otp",
  "signup_register",
  "cpassword_send_otp",
  "cpassword_verify_otp",
  "cpassword_update",
  "check_tpassword",
  "tpassword_status",
  "tpassword_verify",
  "tpassword_set",
  "symbols",
  "marquee",
  "festivals",
  "watchlist",
  "search_watchlist",
  "top_symbols_get",
  "load_symbol_position",
  "load_position",
  "load_trade",
  "load_users",
  "profit_loss_net",
];

const SESSION_HEADERS = ["server", "token", "id", "username"];

/** The members of a request that stand in its headers too. */
function headersOf(operation: Operation): readonly string[] {
  if (OPEN.includes(operation)) return [];
  if (SUPPORT_TICKETS.includes(operation)) return [...SESSION_HEADERS, "user_type", "type"];
  if (operation === "add_deposit") return [...SESSION_HEADERS, "amount", "bank_id", "utr"];
  return SESSION_HEADERS;
}

interface OperationKind {
  open: boolean;
  headers: readonly string[];
  answering: boolean;
  strict: boolean;
}

export const operationKind = (operation: Operation): OperationKind => ({
  open: OPEN.includes(operation),
  headers: headersOf(operation),
  answering: ANSWERING.includes(operation) || FAMILIES.some((prefix) => operation.startsWith(prefix)),
  strict: STRICT.includes(operation),
});
