import type { LevelKey, UplineKey } from "../accounts/levels";
import type { Fields, List, Nested } from "../read";
import type { SymbolList } from "../segments";
import type {
  AccountFields,
  AlertFields,
  AppBrandFields,
  BankFields,
  BankSummaryFields,
  BillAnswer,
  BookFields,
  BotFields,
  CardFields,
  ContactFields,
  DayFields,
  ExchangeFields,
  FundFields,
  HoldingAnswer,
  HomeFundFields,
  HomeTradeFields,
  InterestFields,
  IpFields,
  IpStatsFields,
  LimitName,
  LoginFields,
  MapFields,
  MapStatsFields,
  MarginCallFields,
  MessageFields,
  NewAccount,
  NewAlertFields,
  NewAppFields,
  NotifyFields,
  OnlineFields,
  OrderFields,
  PickListFields,
  PositionFields,
  ProfileFields,
  ProfitAnswer,
  RuleName,
  RuleTermName,
  SegmentFlags,
  SellMarginFields,
  SettlementClientFields,
  ShareholderFields,
  ShareOwnerFields,
  SquareOffFields,
  SymbolFields,
  SymbolRuleFields,
  ThreadFields,
  TopSymbolFields,
  TradeFields,
  TradeLogFields,
  TradingRuleFields,
  UpdateFields,
  WatchlistAnswer,
} from "./records";
import type { SuccessRule } from "./success";

/** How an operation differs from a plain load, which needs a session and succeeds with `error` "False" or false. */
export interface OperationKind<Request = Fields, Answer = Fields> {
  /** Needs no session and sends no session headers. */
  open?: true;
  /**
   * Changes data: it is refused to view-only logins, and a lost response leaves its outcome unknown.
   * A function where the same operation also reads.
   */
  changes?: true | ((fields: Request) => boolean);
  /** Other requests carry the caller's own id as `user_id`, unless they name an account or pass undefined. */
  noUserId?: true;
  /** A change that a view-only login may make. */
  allowViewOnly?: true;
  /** Uploads, long jobs and documents made by the backend. */
  noTimeLimit?: true;
  /** The default rule; a caller can pass its own. */
  success?: SuccessRule<keyof Answer & string>;
  /** When a load cannot connect, the caller gets a refusal with the network error's own text. */
  networkErrorAsRefusal?: true;
  /** Request fields that are sent as headers too, besides the session's. */
  headers?: readonly (keyof Request & string)[];
}

/** The names of an operation's fields exist for the compiler only. */
interface Names<Request, Answer> {
  readonly names?: { request: Request; answer: Answer };
}

const operation = <Request = object, Answer = object>(
  kind: OperationKind<Request, Answer> = {},
): OperationKind & Names<Request, Answer> => kind as OperationKind;

const open = { open: true } as const;
const change = { changes: true } as const;
const changeByAnyLogin = { changes: true, allowViewOnly: true } as const;
const longJob = { changes: true, noTimeLimit: true } as const;
const noUserId = { noUserId: true } as const;
const asRefusal = { networkErrorAsRefusal: true } as const;

/** Never on an operation that moves orders, positions or money: one that went through must not read as failed. */
const strict = { success: { strict: true } } as const;
const orStatus = { success: { status: true } } as const;
const strictOrStatus = { success: { strict: true, status: true } } as const;
const orMissing = { success: { missing: true } } as const;

type ParentName = `${UplineKey}_id`;
type PlaceName = "latitude" | "longitude" | "city" | "country";
type Identity = Fields<"username" | "mobile" | "domain">;

/** Each with its request's fields, besides those of the session, and its response's, besides `error` and `message`. */
export const OPERATIONS = {
  // Sign-in
  login: operation<
    Fields<"password" | `device${"" | "name" | "type" | "id" | "ip"}` | "fcm" | "fcm_token" | PlaceName>,
    Fields<"id" | "server" | "username" | "token" | "type" | "tpassword" | "invester" | "investor"> &
      Fields<"fcm" | "fcm_token" | "logo"> & { userdata?: Nested<ProfileFields> }
  >(open),
  demo: operation<
    Fields<"first_name" | "last_name" | "dob" | "mobile" | "email" | "currency" | "deposit"> &
      Fields<"register" | "deviceid">,
    Fields<"username" | "password" | "investor_password" | "server" | "deposit" | "currency">
  >(open),
  signup_send_otp: operation<Identity>({ ...open, ...strict }),
  signup_register: operation<
    Identity &
      Fields<"name" | "email" | "password" | "investor_password" | "otp" | "real" | "ip" | PlaceName>,
    Fields<"username">
  >({ ...open, ...change, ...strict }),
  cpassword_send_otp: operation<Identity>({ ...open, ...strict }),
  cpassword_verify_otp: operation<Identity & Fields<"otp">>({ ...open, ...strict }),
  cpassword_update: operation<Identity & Fields<"otp" | "password">>({ ...open, ...change, ...strict }),
  update: operation<Fields<"version" | "platform">, UpdateFields & { data?: Nested<UpdateFields> }>(open),
  update_fcm_token: operation<Fields<"fcm_token">>(open),

  // The own account
  profile: operation<
    object,
    ProfileFields & Fields<"booked_pl" | "pnl"> & { data?: Nested<ProfileFields> }
  >(),
  home: operation<
    object,
    Fields<LevelKey> & {
      trade?: List<HomeTradeFields>;
      recentTransactions?: List<HomeFundFields>;
      recentfsq?: List<SquareOffFields>;
      margincall?: List<MarginCallFields>;
    }
  >(strict),
  festivals: operation<object, { current?: Nested<Fields<"icon">> }>({ ...strict, ...noUserId }),
  verify_password: operation<Fields<"password">>(noUserId),
  change_password: operation<Fields<"password" | "old_password">>(change),
  lock_my_account: operation(change),
  check_tpassword: operation<Fields<"password">, Fields<"tpassword">>(strict),
  tpassword_status: operation<object, Fields<"required" | "needs_setup" | "locked_until">>({
    ...strict,
    ...asRefusal,
    ...noUserId,
  }),
  tpassword_verify: operation<Fields<"tpassword">, Fields<"needs_setup">>({
    ...strict,
    ...asRefusal,
    ...noUserId,
  }),
  tpassword_set: operation<Fields<"login_password" | "new_tpassword">>({
    ...change,
    ...strict,
    ...noUserId,
  }),
  notify_settings: operation<object, { settings?: Nested<NotifyFields> }>({ ...strict, ...noUserId }),
  notify_settings_save: operation<Fields<"key" | "on">>({ ...change, ...strict, ...noUserId }),

  // Watchlists
  symbols: operation<
    object,
    { [L in SymbolList]?: List<SymbolFields> } & { userdata?: Nested<SegmentFlags> }
  >(strict),
  watchlist: operation<Fields<"type" | "watchlist_id">, WatchlistAnswer & { status?: Nested<SegmentFlags> }>(
    strict,
  ),
  search_watchlist: operation<Fields<"search">, { symbol?: List<SymbolFields> }>(strict),
  add_watchlist: operation<Fields<"watchlist_id"> & { symbol: SymbolFields }, Fields<"msg">>(
    changeByAnyLogin,
  ),
  edit_watchlist: operation<{ watchlist: readonly SymbolFields[] }, WatchlistAnswer>({
    ...changeByAnyLogin,
    ...orMissing,
  }),
  delete_watchlist: operation<Fields<"symbol_id" | "symboltype">>({ ...change, ...orMissing }),
  index: operation<object, { index?: List<SymbolFields> }>(),
  index_symbols_get: operation<
    Fields<"owner_id">,
    {
      data?: List<CardFields>;
      inherited?: List<CardFields>;
      inherited_from?: Nested<Fields<"role">>;
      segment_off?: Nested<Fields<"users" | "off">>;
    }
  >({ ...strict, ...asRefusal, ...noUserId }),
  index_symbols_set: operation<Fields<"owner_id"> & { symbols: readonly CardFields[] }>({
    ...change,
    ...strict,
    ...noUserId,
  }),
  top_symbols_get: operation<object, Fields<"can_edit"> & { data?: List<TopSymbolFields> }>({
    ...strict,
    ...asRefusal,
    ...noUserId,
  }),
  top_symbols_set: operation<{ symbols: readonly TopSymbolFields[] }>({ ...change, ...noUserId }),

  // Orders, positions and trades
  symbol_qty: operation<
    Fields<"symbol_id">,
    { data?: Nested<Fields<RuleTermName | "lotSize" | "intraday">> }
  >(),
  load_symbol_position: operation<Fields<"symbol_id">, { position?: Nested<PositionFields> }>(strict),
  /** The positions are in `standing`; some responses name the list differently. */
  load_position: operation<
    Fields<ParentName | "client_id">,
    Fields<"booked" | "deposit_total" | "deposit_current" | "margin" | "status"> & {
      [L in "standing" | "data" | "positions"]?: List<PositionFields>;
    }
  >(strict),
  load_pending: operation<
    DayFields,
    Fields<
      `total_${"pending" | "success" | "cancel" | "pending_active"}` | "totallimit" | "totalstopLoss"
    > & {
      pending?: List<OrderFields>;
    }
  >(),
  load_trade: operation<
    DayFields & Fields<"master" | "user" | "broker">,
    Fields<"booked" | "brokerage" | "weekly_interest"> & { [L in "trade" | "data"]?: List<TradeFields> }
  >(strict),
  load_sort_trade: operation<
    Fields<"startDate" | "endDate">,
    { data?: List<TradeFields & Fields<"booked" | "brokerage">> }
  >(strict),
  holding_admin: operation<object, HoldingAnswer>({ ...strict, ...noUserId }),
  holding_super: operation<object, HoldingAnswer>({ ...strict, ...noUserId }),
  holding_master: operation<object, HoldingAnswer>({ ...strict, ...noUserId }),
  holding_broker: operation<object, HoldingAnswer>({ ...strict, ...noUserId }),
  buy_sell: operation<
    Fields<"qty_order" | "symbol_id" | "symbol" | "symbol_type" | "type" | "buy_sell" | "price"> &
      Fields<"pending_edit" | "pending_id">
  >(change),
  mtrade:
    operation<Fields<"qty_order" | "price" | "symbol_id" | "symbol" | "type" | "symbol_type" | "password">>(
      change,
    ),
  cancel_pending: operation<Fields<"pending_id" | "tpassword" | LevelKey>>(change),
  sq_single: operation<Fields<"standing_id">, Fields<"status">>({ ...change, ...orStatus }),
  sq_off: operation<Fields<"standing_id" | "tpassword" | LevelKey | ParentName>, Fields<"status">>({
    ...change,
    ...orStatus,
  }),
  sq_off_all: operation<Fields<"tpassword" | "option" | "type">, Fields<"status">>({
    ...longJob,
    ...orStatus,
  }),
  sq_off_all_user: operation(change),
  delete: operation<Fields<"type" | "delete_select" | "tpassword" | LevelKey>>({ ...change, ...noUserId }),

  // Accounts
  load_users: operation<
    Fields<LevelKey | ParentName | "list" | "standing" | "pending" | "trade"> & DayFields,
    Fields<`total_${LevelKey}` | "status"> & { [L in "data" | "users"]?: List<AccountFields> }
  >(strict),
  single_user: operation<
    object,
    { data?: Nested<ProfileFields>; mainData?: Nested<AccountFields>; brokerData?: List<PickListFields> }
  >(),
  user_map: operation<
    object,
    {
      data?: Nested<
        {
          [L in "users" | "tree"]?: List<MapFields>;
        } & {
          stats?: Nested<MapStatsFields>;
        }
      >;
    }
  >({ ...strict, ...noUserId }),
  app_brand_list: operation<object, { data?: List<AppBrandFields> }>({
    ...strict,
    ...asRefusal,
    ...noUserId,
  }),
  create_admin: operation<
    NewAccount<"admin"> & Fields<"admin_server"> & { brand?: NewAppFields },
    Fields<"brand">
  >({
    ...change,
    ...strict,
  }),
  create_super: operation<NewAccount<"super">>({ ...change, ...strict }),
  create_master: operation<NewAccount<"master">>({ ...change, ...strict }),
  create_broker: operation<NewAccount<"broker">>({ ...change, ...strict }),
  create_user: operation<NewAccount<"user">>({ ...change, ...strict }),
  update_status: operation<Fields<"status_name" | "status">, Fields<"status">>({ ...change, ...orStatus }),
  edit_user: operation<
    Fields<"type" | "name" | "user_username" | "password" | "investorPassword" | "apiPassword"> &
      Fields<"sharing" | "dollar_rate" | LimitName | RuleName>,
    Fields<"rate" | "min" | "min_from">
  >({ changes: ({ type }) => type !== "dollar_rate_info" }),
  edit_user_broker: operation<Fields<"broker_id" | "broker_username" | "broker_name">>(change),
  edit_user_broker_sharing: operation<Fields<"broker_sharing">>(change),
  edit_user_exchange:
    operation<
      Fields<"type" | "margin" | "marginCarry" | `${"" | "lot_" | "volume_"}commission` | "broker_sharing">
    >(change),
  tpassword_reset: operation({ ...change, ...strict }),
  user_permissions_get: operation<
    object,
    { my?: Nested<Fields>; target?: List<Fields<"key" | "label" | "allowed" | "can_change">> }
  >({ ...strict, ...asRefusal }),
  user_permissions_set: operation<Fields<"perm" | "allowed">, Fields<"allowed">>({ ...change, ...strict }),
  user_settle_balance: operation<Fields<"amount" | "remark" | "tpassword">>(change),
  user_clear: operation<Fields<"tpassword">>(longJob),
  user_copy: operation<
    Fields<"source_user_id" | "target_user_ids" | "tpassword"> &
      Fields<`copy_${"brokerage" | "margin" | "symbol_qty" | "broker"}`>
  >({ ...longJob, ...noUserId }),
  brokrage: operation<Fields<"exchange" | "start" | "end" | "brokerage" | "tpassword">>(longJob),
  reopen: operation<Fields<"tpassword">>(longJob),

  // Profit and loss, bills and books
  profit_loss_net: operation<
    object,
    Fields<
      "booked" | "credit" | "sharing" | "isDollar" | "weekly_interest" | "deposit_current" | "margin"
    > & {
      standing?: List<PositionFields>;
    }
  >(strict),
  daily_pl: operation<
    Fields<"months">,
    { data?: List<Fields<"day" | "net" | "pl" | "brokerage" | "trades">> }
  >({
    ...strict,
    ...asRefusal,
    ...noUserId,
  }),
  admin_pl: operation<object, ProfitAnswer>(noUserId),
  super_pl: operation<Fields<ParentName>, ProfitAnswer>({ success: { carries: ["user"] }, ...noUserId }),
  master_pl: operation<Fields<ParentName>, ProfitAnswer>(noUserId),
  broker_pl: operation<Fields<ParentName>, ProfitAnswer>(noUserId),
  user_pl: operation<object, ProfitAnswer>(),
  load_user_report: operation<DayFields, { users?: List<AccountFields & Fields<"active">> }>(),
  sharing_broker_me: operation<
    object,
    {
      me?: Nested<ShareholderFields>;
      owner?: Nested<ShareOwnerFields>;
      weeks?: List<Fields<"week" | "label" | "pl" | "amount">>;
    }
  >({ ...strict, ...asRefusal, ...noUserId }),
  sharing_broker_report: operation<
    Fields<"week">,
    Fields<"owner_left_percent" | "total_percent" | "total_amount"> & {
      week?: Nested<Fields<"label">>;
      pl?: Nested<Fields<"base" | "booked" | "commission" | "level_brokerage">>;
      owner?: Nested<ShareOwnerFields>;
      brokers?: List<ShareholderFields>;
    }
  >({ ...strict, ...asRefusal, ...noUserId }),
  sharing_broker_list: operation<
    Fields<"owner_id">,
    Fields<"max" | "total" | "downline_max" | "free" | "can_edit"> & {
      owner?: Nested<ShareOwnerFields>;
      brokers?: List<ShareholderFields>;
    }
  >({ ...strict, ...asRefusal, ...noUserId }),
  sharing_broker_save: operation<
    Fields<"owner_id" | "sb_id" | "name" | "sb_username" | "sb_password" | "percent">
  >({ ...change, ...strict, ...noUserId }),
  sharing_broker_delete: operation<Fields<"sb_id">>({ ...change, ...strict, ...noUserId }),
  admin_bill: operation<object, BillAnswer>(strict),
  super_bill: operation<object, BillAnswer>(strict),
  master_bill: operation<object, BillAnswer>(strict),
  broker_bill: operation<object, BillAnswer>(strict),
  user_bill: operation<object, BillAnswer>(strict),
  generatepdf: operation<Fields<"start" | "end">, Fields<"url" | "fileName" | "invoice_no">>({
    noTimeLimit: true,
  }),
  load_settlement: operation<
    Fields<"start" | "end">,
    Fields<
      | "username"
      | "booked"
      | "commission"
      | "m2m"
      | "weekly_interest"
      | "profit_loss"
      | "totalInterest"
      | "netAmount"
      | "netProfitLoss"
      | "sharing"
      | `${"god" | "admin" | "super" | "master"}_${"profit_loss" | "commission" | "intrest" | "sharing"}`
      | "god_sharing_p"
      | "admin_sharing_p"
      | "sharing_brokers_percent"
      | "sharing_brokers_amount"
    > & { user_details?: List<SettlementClientFields>; sharing_brokers?: List<ShareholderFields> }
  >(strict),
  load_ledger: operation<
    Fields<"start" | "end" | "all" | "wallet" | "khatabook">,
    { [L in "data" | "ledger" | "cash_ledger"]?: List<BookFields> } & {
      summary?: Nested<Fields<`total_${"deposit" | "withdraw" | "weekly_amt"}` | "net_balance">>;
    }
  >(strict),
  load_interest: operation<
    Fields<"start" | "end">,
    Fields<"interest_amount" | "deposit_interest_amt"> & {
      [L in "interest" | "data" | "interest_data"]?: List<InterestFields>;
    } & {
      summary?: Nested<Fields<"total_interest" | "total_deposit_interest">>;
    }
  >({ success: { carries: ["interest", "data"] } }),
  edit_user_ledger: operation<Fields<"amount" | "comment" | "type" | "interest_rate">>(change),

  // Funds
  load_user_balance: operation<object, Fields<"balance" | "whatsapp" | "telegram" | "cs">>(strict),
  load_bank_account: operation<object, { data?: List<BankFields>; summary?: Nested<BankSummaryFields> }>(
    strict,
  ),
  create_bank_account: operation<
    Fields<
      `account${"Name" | "Number" | "Type"}` | "ifscCode" | "bankName" | "upiId" | "qrName" | "tpassword"
    > &
      Fields<ParentName>
  >({ ...change, ...strict }),
  update_bank_account: operation<Fields<"bank_id" | "tpassword">>({ ...change, ...strict }),
  load_deposit: operation<
    Fields<"start" | "end" | ParentName>,
    Fields<"netdeposit"> & { deposit?: List<FundFields> }
  >(strict),
  add_deposit: operation<Fields<"amount" | "utr" | "bank_id" | "image">>({
    ...longJob,
    headers: ["amount", "bank_id", "utr"],
  }),
  update_deposit_status: operation<Fields<"payment_id" | "status" | "tpassword">>(change),
  load_withdrawal: operation<
    Fields<"start" | "end" | ParentName>,
    Fields<"netwithdrawal"> & { withdrawal?: List<FundFields> }
  >(strict),
  add_withdrawal: operation<
    Fields<
      "amount" | "withdrawal_type" | "upi" | "acc_name" | "acc_number" | "ifsc" | "bank_name" | "account_type"
    >
  >({ ...change, ...noUserId }),
  update_withdrawal_status: operation<Fields<"withdrawal_id" | "status" | "tpassword">>(change),

  // Symbols and markets
  user_symbols: operation<
    object,
    { status?: Nested<SegmentFlags> } & {
      [L in "usersymbol" | "user_symbol"]?: List<SymbolRuleFields> | Record<string, Nested<SymbolRuleFields>>;
    }
  >(),
  edit_user_symbols: operation<Fields<"symbol" | "type" | "exchange" | RuleTermName>>(change),
  reset_user_symbol: operation<Fields<"symbol_id">>(change),
  edit_symbols: operation<Fields<"symbol_id" | "symbol" | "exchange" | RuleTermName>>({
    ...change,
    ...strict,
  }),
  option_sell_strikes: operation<
    Fields<"type" | "underlying" | "q">,
    { strikes?: List<Fields<"symbol_id" | "symbol" | "expiry_date" | "lot_size">> }
  >({ success: { missing: true, carries: ["strikes"] }, ...noUserId }),
  option_sell_margin_get: operation<
    object,
    { underlyings?: Nested<Fields<"fo" | "mcx_options">>; rows?: List<SellMarginFields> }
  >({ ...strict, ...noUserId }),
  option_sell_margin_set: operation<Fields<"type" | "underlying" | "symbol_id" | "margin">>({
    ...change,
    ...strict,
    ...noUserId,
  }),
  market_time: operation<object, { exchanges?: Nested<Record<string, Nested<ExchangeFields>>> }>({
    ...strict,
    ...noUserId,
  }),
  edit_market_time: operation<Fields<"day" | "id_market" | "start_time" | "end_time" | "status">>({
    ...change,
    ...strict,
    ...noUserId,
  }),
  update_rate: operation<Fields<"file" | "type" | "tpassword">>({ ...longJob, ...orMissing }),
  update_ledger: operation<Fields<"tpassword">>({ ...longJob, ...orMissing }),
  closing_symbol: operation<Fields<"symboltype" | "tpassword">>({ ...longJob, ...orMissing, ...noUserId }),

  // Notices, rules and alerts
  marquee: operation<object, { data?: Nested<Fields<"text">> }>(strict),
  add_marquee: operation<Fields<"msg">>(change),
  rules: operation<object, Fields<"status"> & { [L in "data" | "rules"]?: List<TradingRuleFields> }>(
    strictOrStatus,
  ),
  add_rules: operation<Fields<"msg">, Fields<"status">>({ ...change, ...strictOrStatus, ...noUserId }),
  delete_rules: operation<Fields<"rule_id">, Fields<"status">>({ ...change, ...strictOrStatus }),
  get_global_alert: operation<
    Fields<"user_type">,
    Fields<"is_read"> & { [L in "data" | "alert"]?: Nested<AlertFields> }
  >({ success: { missing: true, carries: ["data", "alert"] } }),
  acknowledge_global_alert: operation<Fields<"alert_id">>({ ...changeByAnyLogin, ...strict }),
  load_global_alerts_admin: operation<
    object,
    { active_alert?: Nested<AlertFields> } & { [L in "history" | "data"]?: List<AlertFields> }
  >({ ...strict, ...asRefusal }),
  create_global_alert: operation<NewAlertFields, Fields<"alert_id"> & { data?: Nested<Fields<"id">> }>({
    ...change,
    ...orMissing,
    ...noUserId,
  }),
  toggle_global_alert_status: operation<Fields<"alert_id" | "is_active">>({
    ...change,
    ...orMissing,
    ...noUserId,
  }),

  // Support
  support_threads: operation<
    Fields<"status">,
    Fields<"unread"> & { counts?: Nested<Fields<"Open" | "Waiting" | "Resolved">>; data?: List<ThreadFields> }
  >({ ...strict, ...asRefusal, ...noUserId }),
  support_messages: operation<
    Fields<"thread_id" | "after_id">,
    { thread?: Nested<ThreadFields>; data?: List<MessageFields> }
  >({ ...strict, ...asRefusal, ...noUserId }),
  support_bot: operation<Fields<"intent" | "text" | "wallet">, { data?: Nested<BotFields> }>({
    ...strict,
    ...asRefusal,
    ...noUserId,
  }),
  support_send: operation<
    Fields<"thread_id" | "text" | "image">,
    { thread?: Nested<ThreadFields>; data?: Nested<MessageFields> }
  >({ ...changeByAnyLogin, ...strict, ...noUserId }),
  support_status: operation<Fields<"thread_id" | "status">, { thread?: Nested<ThreadFields> }>({
    ...changeByAnyLogin,
    ...strict,
    ...noUserId,
  }),
  support_channel_get: operation<
    object,
    Fields<"can_edit" | "below_label"> & { [R in "contacts" | "my"]?: Nested<ContactFields> }
  >({ ...strict, ...asRefusal, ...noUserId }),
  support_channel_set: operation<ContactFields>({ ...change, ...strict, ...noUserId }),
  support_channel_perm: operation<Fields<"allowed">, Fields<"allowed" | "can_toggle">>({
    changes: ({ allowed }) => allowed !== undefined,
    ...strict,
    ...asRefusal,
  }),

  // Monitoring
  online_user: operation<
    object,
    Fields<`${"total" | "active" | "verified"}_users` | "avg_session_minutes"> & { data?: List<OnlineFields> }
  >({ ...strict, ...noUserId }),
  login_logs: operation<object, { data?: List<LoginFields> }>(strict),
  trade_logs: operation<Fields<"logs_type">, { data?: List<TradeLogFields> }>(strict),
  ip_check: operation<
    Fields<"search" | "only_multiple"> & DayFields,
    { data?: Nested<{ ips?: List<IpFields>; stats?: Nested<IpStatsFields> }> }
  >(noUserId),
};

/** The members of every response. */
export type ApiAnswer = Fields<"error" | "message" | "logout">;

export type Operation = keyof typeof OPERATIONS;

type NamesOf<O extends Operation> = NonNullable<(typeof OPERATIONS)[O]["names"]>;

export type SessionFields = Fields<"server" | "id" | "username" | "token" | "user_id">;

/** The request of an operation. The session's fields are added to it. */
export type RequestOf<O extends Operation> = SessionFields & NamesOf<O>["request"];

export type RequestName<O extends Operation> = keyof RequestOf<O> & string;

/** The response of an operation: `error` "False" or false is success, and `message` is for the user. */
export type AnswerOf<O extends Operation> = ApiAnswer & OwnAnswerOf<O>;
export type OwnAnswerOf<O extends Operation> = NamesOf<O>["answer"];

/** A response of any operation. `statusCode` 404 says that this backend does not have the operation. */
export type AnyAnswer = ApiAnswer & Fields<"statusCode" | KeysOf<AnswerOf<Operation>>>;
type KeysOf<Answer> = Answer extends unknown ? keyof Answer & string : never;

export const operationKind = (operation: Operation): OperationKind => OPERATIONS[operation];

export function changesData(operation: Operation, fields: Fields): boolean {
  const { changes = false } = operationKind(operation);
  return typeof changes === "function" ? changes(fields) : changes;
}
