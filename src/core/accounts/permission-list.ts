/** The cards of the permission panel, in its two columns. */
export const PERMISSION_CARDS = {
  left: { settings: "Balance and settings", rules: "Rules and alerts" },
  right: { trades: "Trades and positions", accounts: "Create accounts" },
};
/**
 * Joins the keys of both columns: settings, rules, trades and accounts. `keyof typeof
 * PERMISSION_CARDS` alone would give just "left" and "right".
 */
type PermissionCard = keyof typeof PERMISSION_CARDS.left | keyof typeof PERMISSION_CARDS.right;

/**
 * The table below is checked against this with `satisfies`, so a missing text or an unknown card
 * fails to compile. Annotating the table as a `Record<string, …>` instead would lose the exact
 * keys from which `Permission` is derived.
 */
interface PermissionTexts {
  /**
   * Names the card only; its column follows from `PERMISSION_CARDS`, so a card can change columns
   * without touching the entries.
   */
  card: PermissionCard;
  /**
   * Also goes into the refusal message, so a new wording shows up there too.
   */
  label: string;
  /** Stands below the label on the panel. */
  help: string;
}

/** What an upline can grant to the staff below it, in the order of the panel. */
export const PERMISSIONS = {
  edit_balance: { card: "settings", label: "Edit balance", help: "Add / remove balance and ledger entries" },
  exchange_status: { card: "settings", label: "Exchange on / off", help: "Turn exchanges on or off" },
  edit_limit: { card: "settings", label: "Edit limit", help: "Turn LIMIT on or off" },
  edit_mid_limit: { card: "settings", label: "Edit mid limit", help: "Turn MID LIMIT on or off" },
  edit_brokerage: { card: "settings", label: "Edit brokerage", help: "Change commission / brokerage" },
  edit_margin: { card: "settings", label: "Edit margin", help: "Change margin and hold margin" },
  edit_symbol_qty: { card: "settings", label: "Edit symbol qty", help: "Change or reset symbol qty" },
  trade_status: { card: "settings", label: "Trade allow / not allow", help: "Turn a user's TRADE on or off" },
  sq_off: { card: "trades", label: "Square off", help: "Square off one position" },
  sq_off_all: { card: "trades", label: "Square off all", help: "Square off all positions" },
  mtrade: { card: "trades", label: "MTrade (manual trade)", help: "Place a manual trade for a user" },
  delete_trade: { card: "trades", label: "Delete trade", help: "Delete trades" },
  delete_standing: { card: "trades", label: "Delete standing", help: "Delete standing positions" },
  delete_pending: { card: "trades", label: "Delete pending", help: "Delete pending orders" },
  create_super: { card: "accounts", label: "Create super", help: "Make new super accounts" },
  create_master: { card: "accounts", label: "Create master", help: "Make new master accounts" },
  create_broker: { card: "accounts", label: "Create broker", help: "Make new broker accounts" },
  create_user: { card: "accounts", label: "Create user", help: "Make new user accounts" },
  create_rules: { card: "rules", label: "Create / delete rules", help: "Add or delete rules" },
  global_alert: { card: "rules", label: "Global alert", help: "Send and switch off global alerts" },
} satisfies Record<string, PermissionTexts>;

/**
 * `usePermissions` looks these keys up among those in the server's answer. A key renamed only here
 * would count as not held for everyone but the owner.
 */
export type Permission = keyof typeof PERMISSIONS;

/**
 * `guard` passes the first key of its list: for `["sq_off", "sq_off_all"]` with neither held, the
 * message names "Square off".
 */
export const permissionRefusal = (permission: Permission): string =>
  `Permission not allowed: ${PERMISSIONS[permission].label}. Ask your upline to allow it.`;
