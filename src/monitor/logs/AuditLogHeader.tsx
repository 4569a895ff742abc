/*
 * Frames a log on wide screens with a title, an account picker and a line of facts about the
 * chosen account. The target passed in holds the choice: the picker reads its value from there and
 * reports a new one through target.pick, so nothing is stored here. The log itself comes as
 * children and is loaded by the screen around it.
 */
import { ShieldCheck } from "lucide-react";
import type { ReactNode } from "react";
import { AccountPicker } from "@/core/accounts/AccountPicker";
import { Page, Toolbar } from "@/core/ui/page/Page";
import { type AuditTarget, roleBadgeOf } from "./useAuditTarget";

const NO_TARGET = "-- Choose Profile Target --";

interface AuditLogHeaderProps {
  target: AuditTarget;
  /**
   * Handed on to the picker; the trade log sets it, the login log leaves it out.
   */
  searchAlso?: "id";
  /** The log under the header. */
  children: ReactNode;
}

/** The desktop frame of both audit screens: whose log is shown, and the account picker. */
export function AuditLogHeader({ target, searchAlso, children }: AuditLogHeaderProps) {
  // The id and the account are separate: active may be undefined while an id is set, hence the
  // optional reads and fallback words below.
  const { id, active } = target;
  // The labels serve as React keys too, so they must stay distinct; they appear in the order
  // written.
  const facts = {
    "Target Node:": id || "Unlinked",
    "Profile:": active?.name || "None",
    "Layer:": active?.role || "None",
  };
  return (
    <Page
      title="Security & Audit Session Logs"
      subtitle="Authentication tracks and secure connection registers"
      icon={<ShieldCheck />}
    >
      <Toolbar className="gap-x-5">
        {target.canPick && (
          <AccountPicker
            label="Account"
            labelHidden
            className="w-80"
            accounts={target.accounts}
            value={id}
            onChange={target.pick}
            busy={target.isLoadingAccounts}
            placeholder={NO_TARGET}
            display={active && `${active.name} [${active.role}]`}
            badge={roleBadgeOf}
            searchAlso={searchAlso}
            searchLabel="Search node identifier..."
            emptyText="No matches identified"
          />
        )}
        <dl className="flex divide-x divide-line text-xs">
          {Object.entries(facts).map(([label, value]) => (
            <div key={label} className="flex gap-1.5 px-3 first:pl-0">
              <dt className="text-muted">{label}</dt>
              <dd className="font-semibold">{value}</dd>
            </div>
          ))}
        </dl>
      </Toolbar>
      {children}
    </Page>
  );
}
