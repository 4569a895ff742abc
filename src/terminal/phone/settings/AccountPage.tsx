/*
 * Shows the logged-in person's account: a header card, rows of details, and the ways to change the
 * password or log out. Names and the deposit come from `useIdentity`, the server from the session,
 * and equity from the live account. Staff see a client count where others see balance and equity.
 * Two local flags drive the lower part: one swaps a row for the password form, the other lays the
 * logout question over the page.
 */
import { useState } from "react";
import { logOut } from "@/core/session/logout";
import { useSession } from "@/core/session/session";
import { cx } from "@/core/ui/cx";
import { moneyText } from "../../parts";
import { useAccount, useSampled } from "../../state/live";
import { BackButton, SCROLLER, TerminalHeader } from "../ui/bars";
import { TerminalAlert, TerminalScreen } from "../ui/overlays";
import { SETTINGS_PAGE, SettingsRow } from "../ui/rows";
import { PersonIcon, useIdentity } from "./identity";
import { PasswordForm } from "./PasswordForm";

/**
 * Calls `useAccount` in a component of its own, so a render that the live account causes stays
 * within this row. It is mounted for non-staff only.
 */
const EquityRow = () => <SettingsRow label="Equity" value={moneyText(useAccount()?.equity)} />;

export function AccountPage({ onClose }: { onClose: () => void }) {
  const { isStaff, username, company, role, balance, clientCount } = useIdentity();
  const server = useSession((session) => session.server);
  // The browser's own network state. It says nothing about whether the trading server answers.
  const isOnline = useSampled(() => navigator.onLine);
  // While true, the form stands in place of its row. Closing it unmounts the form, and the typed
  // passwords go with it.
  const [isChanging, setChanging] = useState(false);
  // The row only raises this flag; `logOut` runs from the alert's confirm button.
  const [isLeaving, setLeaving] = useState(false);
  return (
    <TerminalScreen label="Account" onClose={onClose}>
      <TerminalHeader title="" left={<BackButton label="Accounts" onClick={onClose} />} />
      <div className={cx(SCROLLER, SETTINGS_PAGE)}>
        <div className="grid justify-items-center gap-0.5 break-all px-4 py-5 text-center text-dense">
          <PersonIcon />
          <p className="mt-1.5 font-bold text-title">{username}</p>
          <p>
            {username} - {company}
          </p>
          {!isStaff && <p>{balance} INR</p>}
          <p className="text-muted">{role} · Netting</p>
        </div>
        <SettingsRow label="Company" value={company} />
        <SettingsRow label="Login" value={username} />
        <SettingsRow label="Account type" value={role} />
        <SettingsRow label="Server" value={server || "-"} />
        <SettingsRow label="Connected" value={isOnline ? "Online" : "Offline"} />
        {isStaff ? (
          <SettingsRow label="Clients" value={clientCount} />
        ) : (
          <>
            <SettingsRow label="Balance" value={balance} />
            <EquityRow />
          </>
        )}
        <div className="py-5">
          {isChanging ? (
            <PasswordForm onClose={() => setChanging(false)} />
          ) : (
            <SettingsRow label="Change Password" chevron onClick={() => setChanging(true)} />
          )}
          <SettingsRow label="Log out" className="text-sell" chevron onClick={() => setLeaving(true)} />
        </div>
      </div>
      {isLeaving && (
        <TerminalAlert
          title="Log out"
          ok={{ label: "Log out", className: "text-sell", run: logOut }}
          onClose={() => setLeaving(false)}
        >
          Do you want to log out of this account?
        </TerminalAlert>
      )}
    </TerminalScreen>
  );
}
