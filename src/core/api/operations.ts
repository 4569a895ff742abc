import type { Fields } from "../read";
import type { SuccessRule } from "./success";

/** How an operation differs from a plain load, which needs a session and succeeds with `error` "False" or false. */
export interface OperationKind {
  /** Needs no session and sends no session headers. */
  open?: true;
  /**
   * Changes data: it is refused to view-only logins, and a lost response leaves its outcome unknown.
   * A function where the same operation also reads.
   */
  changes?: true | ((fields: Fields) => boolean);
  /** Other requests carry the caller's own id as `user_id`, unless they name an account or pass undefined. */
  noUserId?: true;
  /** A change that a view-only login may make. */
  allowViewOnly?: true;
  /** Uploads, long jobs and documents made by the backend. */
  noTimeLimit?: true;
  /** The default rule; a caller can pass its own. */
  success?: SuccessRule;
  /** When a load cannot connect, the caller gets a refusal with the network error's own text. */
  networkErrorAsRefusal?: true;
  /** Request fields that are sent as headers too, besides the session's. */
  headers?: readonly string[];
}

const load = {} as const;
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

export const OPERATIONS = {
  // Sign-in
  login: open,
  demo: open,
  signup_send_otp: { ...open, ...strict },
  signup_register: { ...open, ...change, ...strict },
  cpassword_send_otp: { ...open, ...strict },
  cpassword_verify_otp: { ...open, ...strict },
  cpassword_update: { ...open, ...change, ...strict },
  update: open,
  update_fcm_token: open,

  // The own account
  profile: load,
  home: strict,
  festivals: { ...strict, ...noUserId },
  verify_password: noUserId,
  change_password: change,
  lock_my_account: change,
  check_tpassword: strict,
  tpassword_status: { ...strict, ...asRefusal, ...noUserId },
  tpassword_verify: { ...strict, ...asRefusal, ...noUserId },
  tpassword_set: { ...change, ...strict, ...noUserId },
  notify_settings: { ...strict, ...noUserId },
  notify_settings_save: { ...change, ...strict, ...noUserId },

  // Watchlists
  symbols: strict,
  watchlist: strict,
  search_watchlist: strict,
  add_watchlist: changeByAnyLogin,
  edit_watchlist: { ...changeByAnyLogin, ...orMissing },
  delete_watchlist: { ...change, ...orMissing },
  index: load,
  index_symbols_get: { ...strict, ...asRefusal, ...noUserId },
  index_symbols_set: { ...change, ...strict, ...noUserId },
  top_symbols_get: { ...strict, ...asRefusal, ...noUserId },
  top_symbols_set: { ...change, ...noUserId },

  // Orders, positions and trades
  symbol_qty: load,
  load_symbol_position: strict,
  load_position: strict,
  load_pending: load,
  load_trade: strict,
  load_sort_trade: strict,
  holding_admin: { ...strict, ...noUserId },
  holding_super: { ...strict, ...noUserId },
  holding_master: { ...strict, ...noUserId },
  holding_broker: { ...strict, ...noUserId },
  buy_sell: change,
  mtrade: change,
  cancel_pending: change,
  sq_single: { ...change, ...orStatus },
  sq_off: { ...change, ...orStatus },
  sq_off_all: { ...longJob, ...orStatus },
  sq_off_all_user: change,
  delete: { ...change, ...noUserId },

  // Accounts
  load_users: strict,
  single_user: load,
  user_map: { ...strict, ...noUserId },
  app_brand_list: { ...strict, ...asRefusal, ...noUserId },
  create_admin: { ...change, ...strict },
  create_super: { ...change, ...strict },
  create_master: { ...change, ...strict },
  create_broker: { ...change, ...strict },
  create_user: { ...change, ...strict },
  update_status: { ...change, ...orStatus },
  edit_user: { changes: ({ type }) => type !== "dollar_rate_info" },
  edit_user_broker: change,
  edit_user_broker_sharing: change,
  edit_user_exchange: change,
  tpassword_reset: { ...change, ...strict },
  user_permissions_get: { ...strict, ...asRefusal },
  user_permissions_set: { ...change, ...strict },
  user_settle_balance: change,
  user_clear: longJob,
  user_copy: { ...longJob, ...noUserId },
  brokrage: longJob,
  reopen: longJob,

  // Profit and loss, bills and books
  profit_loss_net: strict,
  daily_pl: { ...strict, ...asRefusal, ...noUserId },
  admin_pl: noUserId,
  super_pl: { success: { carries: ["user"] }, ...noUserId },
  master_pl: noUserId,
  broker_pl: noUserId,
  user_pl: load,
  load_user_report: load,
  sharing_broker_me: { ...strict, ...asRefusal, ...noUserId },
  sharing_broker_report: { ...strict, ...asRefusal, ...noUserId },
  sharing_broker_list: { ...strict, ...asRefusal, ...noUserId },
  sharing_broker_save: { ...change, ...strict, ...noUserId },
  sharing_broker_delete: { ...change, ...strict, ...noUserId },
  admin_bill: strict,
  super_bill: strict,
  master_bill: strict,
  broker_bill: strict,
  user_bill: strict,
  generatepdf: { noTimeLimit: true },
  load_settlement: strict,
  load_ledger: strict,
  load_interest: { success: { carries: ["interest", "data"] } },
  edit_user_ledger: change,

  // Funds
  load_user_balance: strict,
  load_bank_account: strict,
  create_bank_account: { ...change, ...strict },
  update_bank_account: { ...change, ...strict },
  load_deposit: strict,
  add_deposit: { ...longJob, headers: ["amount", "bank_id", "utr"] },
  update_deposit_status: change,
  load_withdrawal: strict,
  add_withdrawal: { ...change, ...noUserId },
  update_withdrawal_status: change,

  // Symbols and markets
  user_symbols: load,
  edit_user_symbols: change,
  reset_user_symbol: change,
  edit_symbols: { ...change, ...strict },
  option_sell_strikes: { ...orMissing, ...noUserId },
  option_sell_margin_get: { ...strict, ...noUserId },
  option_sell_margin_set: { ...change, ...strict, ...noUserId },
  market_time: { ...strict, ...noUserId },
  edit_market_time: { ...change, ...strict, ...noUserId },
  update_rate: { ...longJob, ...orMissing },
  update_ledger: { ...longJob, ...orMissing },
  closing_symbol: { ...longJob, ...orMissing, ...noUserId },

  // Notices, rules and alerts
  marquee: strict,
  add_marquee: change,
  rules: strictOrStatus,
  add_rules: { ...change, ...strictOrStatus, ...noUserId },
  delete_rules: { ...change, ...strictOrStatus },
  get_global_alert: { success: { missing: true, carries: ["data", "alert"] }, ...asRefusal },
  acknowledge_global_alert: { ...changeByAnyLogin, ...strict },
  load_global_alerts_admin: { ...strict, ...asRefusal },
  create_global_alert: { ...change, ...orMissing, ...noUserId },
  toggle_global_alert_status: { ...change, ...orMissing, ...noUserId },

  // Support
  support_threads: { ...strict, ...asRefusal, ...noUserId },
  support_messages: { ...strict, ...asRefusal, ...noUserId },
  support_bot: { ...strict, ...asRefusal, ...noUserId },
  support_send: { ...changeByAnyLogin, ...strict, ...noUserId },
  support_status: { ...changeByAnyLogin, ...strict, ...noUserId },
  support_channel_get: { ...strict, ...asRefusal, ...noUserId },
  support_channel_set: { ...change, ...strict, ...noUserId },
  support_channel_perm: { changes: ({ allowed }) => allowed !== undefined, ...strict, ...asRefusal },

  // Monitoring
  online_user: { ...strict, ...noUserId },
  login_logs: strict,
  trade_logs: strict,
  ip_check: noUserId,
} satisfies Record<string, OperationKind>;

export type Operation = keyof typeof OPERATIONS;

export const operationKind = (operation: Operation): OperationKind => OPERATIONS[operation];

export function changesData(operation: Operation, fields: Fields): boolean {
  const { changes = false } = operationKind(operation);
  return typeof changes === "function" ? changes(fields) : changes;
}
