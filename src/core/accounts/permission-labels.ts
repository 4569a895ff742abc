/** What an upline can grant to the staff below it. */
export const PERMISSION_LABELS = {
  edit_balance: "Edit balance",
  exchange_status: "Exchange on / off",
  edit_limit: "Edit limit",
  edit_mid_limit: "Edit mid limit",
  edit_brokerage: "Edit brokerage",
  edit_margin: "Edit margin",
  edit_symbol_qty: "Edit symbol qty",
  sq_off: "Square off",
  sq_off_all: "Square off all",
  delete_trade: "Delete trade",
  delete_standing: "Delete standing",
  delete_pending: "Delete pending",
  mtrade: "MTrade (manual trade)",
  trade_status: "Trade allow / not allow",
  create_super: "Create super",
  create_master: "Create master",
  create_broker: "Create broker",
  create_user: "Create user",
  create_rules: "Create / delete rules",
  global_alert: "Global alert",
};

/**
 * Derived from the keys above: a new entry widens the type, and removing one makes the code that
 * still names it fail to compile.
 */
export type Permission = keyof typeof PERMISSION_LABELS;

/**
 * Puts the label, not the key, into the sentence: `sq_off` gives "Permission not allowed: Square
 * off. Ask your upline to allow it."
 */
export const permissionRefusal = (permission: Permission): string =>
  `Permission not allowed: ${PERMISSION_LABELS[permission]}. Ask your upline to allow it.`;
