/*
 * Renders the role menu for one skin with its own wording and a preferences section that holds the
 * sound, theme and font size settings directly. The sections come from `screenSections` and the
 * shared account rows from `accountRows`, so access rules stay in one place. Everything then
 * passes through `reword`, which drops rows and replaces subtitles by title before `MenuSections`
 * draws the result.
 */
import { ALargeSmall, LogOut, SunMoon, Volume2 } from "lucide-react";
import { useState } from "react";
import { isSoundEnabled, setSoundEnabled } from "@/core/sound/sound";
import { FONT_SIZES } from "@/core/theme/document";
import { useTheme } from "@/core/theme/ThemeProvider";
import { SegmentedControl } from "@/core/ui/controls/SegmentedControl";
import { PROFILE_SKINS } from "../skins";
import { MenuSections } from "./MenuSections";
import type { ProfileMenuRow, ProfileMenuSection } from "./menu";
import { accountRows, type MenuInputs, PERSONAL_DETAILS, PREFERENCES_TITLE } from "./role-menu";
import { screenSections } from "./screens";

/**
 * Matched against the exact row titles in `screens.ts`; a title changed there brings its row back
 * here.
 */
const LEFT_OUT = ["Daily P&L", "Reports", "Market Timings", "Option Sell Margin"];

/**
 * Also keyed by row title. A row without an entry keeps the subtitle it came with.
 */
const SUBTITLES: Readonly<Record<string, string>> = {
  "Admin Bill": "Admin billing statement",
  "Super Bill": "Super billing statement",
  "Master Bill": "Master billing statement",
  "Broker List": "Manage broker accounts",
  "Broker Bill": "Broker billing statement",
  "User Map": "Client mapping & hierarchy",
  "Deposit History": "Past deposit transactions",
  "Withdrawal History": "Payout settlement logs",
  "Change Password": "Update security password",
  Settlement: "Daily portfolio settlements",
  "Ledger Statement": "General accounting statement",
  "Trading Rules": "Exchange & platform rules",
  "Trade Logs": "Execution timestamps & logs",
  "Symbol Limits": "Max lot size & contract limits",
  "Personal Details": "KYC & account information",
  "Invite Friends": "Share app with your network",
};

/**
 * Copies each row before changing its subtitle, because the row objects are shared with the other
 * skins' menu.
 */
const reword = ({ title, rows }: ProfileMenuSection): ProfileMenuSection => ({
  title,
  isHighlighted: title === "Quick Actions",
  rows: rows
    .filter((row) => !LEFT_OUT.includes(row.title))
    .map((row) => ({ ...row, sub: SUBTITLES[row.title] ?? row.sub })),
});

/** The role menu in ZENTARO's wording, with the device's settings in place of a link to them. */
export function ZentaroMenu({ onSignOut, ...inputs }: MenuInputs & { onSignOut: () => void }) {
  const theme = useTheme();
  // Passed as a function, so React reads the stored setting only for the first render.
  const [hasSound, setHasSound] = useState(isSoundEnabled);
  const rows: ProfileMenuRow[] = [
    {
      icon: Volume2,
      title: "App Sound",
      sub: "Audio notifications on trade execution",
      value: hasSound ? "On" : "Off",
      valueOn: hasSound,
      // Both calls are needed: the first changes the setting itself, the second redraws this row.
      onClick() {
        setSoundEnabled(!hasSound);
        setHasSound(!hasSound);
      },
    },
    PERSONAL_DETAILS,
    {
      icon: SunMoon,
      title: "App Theme",
      sub: "Toggle light and dark display",
      value: theme?.isDark ? "Dark" : "Light",
      // The theme can be absent, in which case the press does nothing and the font size control is
      // left out.
      onClick: () => theme?.toggleTheme(),
    },
    {
      icon: ALargeSmall,
      title: "Font Size",
      sub: "Adjust display text scaling",
      control: theme && (
        <SegmentedControl
          label="Font Size"
          options={FONT_SIZES}
          value={theme.fontSize}
          onChange={theme.setFontSize}
        />
      ),
    },
    ...accountRows(inputs),
    { icon: LogOut, title: "Sign Out", isDanger: true, onClick: onSignOut },
  ];
  const sections = [...screenSections(inputs.account), { title: PREFERENCES_TITLE, rows }].map(reword);
  return <MenuSections skin={PROFILE_SKINS.ZENTARO} sections={sections} />;
}
