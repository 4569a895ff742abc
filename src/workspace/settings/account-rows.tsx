/*
 * Describes the rows of the settings as tables and draws them with one component. `Rows` drops the
 * entries that do not suit the account, works out each value from it and attaches an editor that
 * opens the row's dialog. Account, permissions and dialog opener come from the settings context,
 * so these components must be rendered inside it.
 */
import { Globe } from "lucide-react";
import { LEVEL } from "@/core/accounts/levels";
import type { Permission } from "@/core/accounts/permissions";
import { formatTrimmed } from "@/core/format/numbers";
import { text } from "@/core/read";
import { UserRole } from "@/core/roles";
import { useSession } from "@/core/session/session";
import { type AccountDetail, type FigureField, hasRole, isClient } from "../account/detail";
import { useSettings } from "./context";
import type { DialogName } from "./dialogs/SettingsDialog";
import { Section, ValueRow } from "./layout";

interface Row {
  label: string;
  value: (account: AccountDetail) => string;
  /**
   * Without a condition the row is shown for every account.
   */
  isShown?: (account: AccountDetail) => boolean;
  /**
   * A row without a dialog is for display only.
   */
  dialog?: DialogName;
  /**
   * Checked at the click, not when the row is drawn.
   */
  permission?: Permission;
}

/**
 * Makes the value function for a field; a missing figure is shown as 0.
 */
const amount = (field: FigureField) => (account: AccountDetail) => formatTrimmed(account[field] ?? 0);
const percent = (field: FigureField) => (account: AccountDetail) => `${text(account[field] ?? 0)}%`;
const isStaff = (account: AccountDetail) => !isClient(account);

/**
 * The key yields label, field and dialog at once: "super" gives "SUPER LIMIT", `super_limit` and
 * the dialog of that name. The user limit is shown for all staff, the others only for the roles
 * listed as viewers of that level, never for the owner.
 */
const levelLimit = (key: "user" | "super" | "master" | "broker"): Row => ({
  label: `${key.toUpperCase()} LIMIT`,
  // An unset limit and a limit of 0 both read "No limit".
  value: (account) => text(account[`${key}_limit`] || "No limit"),
  isShown:
    key === "user"
      ? isStaff
      : (account) => account.type !== UserRole.owner && hasRole(account, LEVEL[key].viewers),
  dialog: `${key}_limit`,
});

/**
 * Spread into both balance rows, so they share one dialog and one permission.
 */
const BALANCE = { isShown: isClient, dialog: "ledger", permission: "edit_balance" } as const;

const IDENTITY_ROWS: readonly Row[] = [
  { label: "USERNAME", value: ({ username }) => username || "—" },
  { label: "NAME", value: ({ name }) => name || "—", dialog: "name" },
  { label: "PASSWORD", value: () => "********", dialog: "passwords" },
  { label: "CREDIT BALANCE", value: amount("deposit_total"), ...BALANCE },
  { label: "CURRENT BALANCE", value: amount("deposit_current"), ...BALANCE },
  {
    label: "AUTO SQ %",
    // Takes off a percent sign before adding one, so "80" and "80%" both read "80%", and an empty
    // text reads "0%".
    value: (account) => `${account.auto_sq_percentage.replace(/%$/, "") || 0}%`,
    isShown: isClient,
    dialog: "autoSquareOff",
  },
  { label: "USE MARGIN", value: amount("limit_blocked"), isShown: isClient },
  { label: "SHARING RATIO", value: percent("sharing"), isShown: isStaff, dialog: "sharing" },
  levelLimit("user"),
  levelLimit("super"),
  levelLimit("master"),
  levelLimit("broker"),
  { label: "DEPOSIT LIMIT", value: amount("deposit_limit"), isShown: isStaff, dialog: "deposit_limit" },
  {
    label: "TOTAL DEPOSIT LIMIT",
    value: amount("deposit_limit_total"),
    isShown: isStaff,
    dialog: "deposit_limit_total",
  },
];

const BROKER_ROWS: readonly Row[] = [
  {
    label: "BROKER NAME",
    // An empty name stays empty in capitals and so falls through to the placeholder.
    value: ({ broker_name }) => broker_name.toUpperCase() || "NO-BROKER",
    dialog: "broker",
  },
  {
    label: "BROKER SHARING",
    value: percent("bb_sharing"),
    // There is no sharing to show until a broker is assigned.
    isShown: ({ broker_id }) => broker_id !== "",
    dialog: "brokerSharing",
  },
];

function Rows({ rows, readOnly }: { rows: readonly Row[]; readOnly?: boolean }) {
  const { account, permissions, openDialog } = useSettings();
  const editorOf = ({ dialog, permission }: Row) => {
    // Without an editor the row gets an undefined `onEdit`.
    if (!dialog || readOnly) return undefined;
    const show = () => openDialog(dialog);
    // A row with a permission leaves it to the guard whether the dialog opens; the others open it
    // directly.
    return permission ? () => permissions.guard(permission, show) : show;
  };
  return (
    <dl>
      {rows
        .filter(({ isShown }) => isShown?.(account) ?? true)
        .map((row) => (
          <ValueRow key={row.label} label={row.label} value={row.value(account)} onEdit={editorOf(row)} />
        ))}
    </dl>
  );
}

export const IdentityRows = () => <Rows rows={IDENTITY_ROWS} />;

export function BrokerSection() {
  // A viewer who is a broker sees these rows but gets no editors.
  const isBroker = useSession(({ role }) => role === UserRole.broker);
  return (
    <Section title="User Broker" icon={Globe}>
      <Rows rows={BROKER_ROWS} readOnly={isBroker} />
    </Section>
  );
}
