/*
 * Decides which switches an account gets, under which label and field, and which permission guards
 * them. The list is built anew per call because the status label depends on the account and the
 * alert field on the viewer; it is then narrowed to clients or staff.
 */
import { levelOf } from "@/core/accounts/levels";
import type { Permission } from "@/core/accounts/permissions";
import { type AccountDetail, isClient, type SwitchField } from "../../account/detail";

interface SwitchSetting {
  label: string;
  field: SwitchField;
  only?: "client" | "staff";
  permission?: Permission;
}

/** Each upline has its own alert switch on a client. */
function alertField(viewerRole: number | undefined): SwitchField {
  // A viewer whose level key is master gets master_notification; an unknown role or the key user
  // falls back to alert.
  const key = levelOf(viewerRole)?.key;
  return key && key !== "user" ? `${key}_notification` : "alert";
}

export function switchesOf(account: AccountDetail, viewerRole: number | undefined): SwitchSetting[] {
  const all: SwitchSetting[] = [
    { label: "COMMISSION SHOW", field: "commission_show", only: "client" },
    { label: account.status ? "ACTIVE" : "INACTIVE", field: "status" },
    { label: "ALERT", field: alertField(viewerRole), only: "client" },
    { label: "WATCH", field: "watch", only: "client" },
    { label: "FRESH LIMIT", field: "fresh_limit" },
    { label: "OPTIONS SELL", field: "options_sell" },
    { label: "ONLY SQ", field: "only_sq" },
    { label: "AUTO SQ", field: "auto_sq", only: "client" },
    { label: "TRADE", field: "trade", permission: "trade_status" },
    { label: "MTRADE", field: "mtrade", only: "staff", permission: "mtrade" },
    { label: "INTRADAY SQ", field: "intraday_sq", only: "client" },
    { label: "LEDGER VIEW", field: "ledger_view", only: "client" },
    { label: "BLOCK SYMBOL", field: "block_symbol_allow", only: "client" },
    { label: "KHATABOOK", field: "khatabook" },
  ];
  // An entry without "only" takes the account's own kind as default and so passes. Of the 14
  // entries a client keeps 13 and staff 7.
  const kind = isClient(account) ? "client" : "staff";
  return all.filter(({ only = kind }) => only === kind);
}
