/*
 * Draws the Settings tab: a button with the user's identity that leads to the account page, then
 * the trade and interface switches and a version row. The tab keeps no state itself. One-click
 * trading belongs to the parent and comes in as a value with its callback, while the dark mode is
 * read from and changed through the theme provider.
 */
import { ChevronRight } from "lucide-react";
import { useIsDark, useTheme } from "@/core/theme/ThemeProvider";
import { Switch } from "@/core/ui/controls/Switch";
import { cx } from "@/core/ui/cx";
import type { Navigation } from "../navigation";
import { SCROLLER, SectionCaption, TerminalHeader } from "../ui/bars";
import { SETTINGS_PAGE, SettingsRow } from "../ui/rows";
import { PersonIcon, useIdentity } from "./identity";

interface SwitchRowProps {
  label: string;
  subText?: string;
  checked: boolean;
  onChange: (checked: boolean) => void;
}

/**
 * `state` holds what is left of the props, `checked` and `onChange`, and goes to the switch whole.
 * The label is given twice: the row shows it, and the switch takes it with `labelHidden`, so that
 * it isn't displayed a second time.
 */
const SwitchRow = ({ label, subText, ...state }: SwitchRowProps) => (
  <SettingsRow label={label} subText={subText}>
    <Switch {...state} label={label} labelHidden className="[--brand-fill:var(--green)]" />
  </SettingsRow>
);

interface SettingsTabProps {
  open: Navigation;
  isOneClick: boolean;
  onOneClick: (isOn: boolean) => void;
}

export function SettingsTab({ open, isOneClick, onOneClick }: SettingsTabProps) {
  const { isStaff, username, company, role, balance, clientCount } = useIdentity();
  // May be missing, hence the `?.` below: the switch then does nothing. The new value that the
  // switch reports is ignored, since the theme is toggled, not set.
  const theme = useTheme();
  return (
    <>
      <TerminalHeader title="Settings" />
      <div className={cx(SCROLLER, SETTINGS_PAGE)}>
        <button
          type="button"
          onClick={open.account}
          className="flex w-full items-center gap-3 border-line border-b bg-card px-4 py-3 text-left -outline-offset-2"
        >
          <PersonIcon />
          <span className="grid min-w-0 flex-1 text-dense text-muted *:truncate">
            <span className="font-bold text-base text-ink">{username}</span>
            <span>
              {username} - {company}
            </span>
            <span>{isStaff ? `${role} · ${clientCount} clients` : `${balance} INR, Netting`}</span>
          </span>
          <ChevronRight className="size-4.5 shrink-0 text-muted" />
        </button>
        <SectionCaption>Trade</SectionCaption>
        <SwitchRow
          label="One Click Trading"
          subText="Market orders from the chart panel are sent without the order screen"
          checked={isOneClick}
          onChange={onOneClick}
        />
        <SectionCaption>Interface</SectionCaption>
        <SwitchRow label="Dark colors" checked={useIsDark()} onChange={() => theme?.toggleTheme()} />
        <SectionCaption>About</SectionCaption>
        <SettingsRow label="Version" value={`${company} terminal`} />
      </div>
    </>
  );
}
