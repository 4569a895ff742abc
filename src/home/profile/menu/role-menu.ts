/*
 * Assembles the menu that follows the account's role: the screens it may open, the notification
 * switches for clients, and the preferences. The result is plain data for `MenuSections`; state
 * and callbacks arrive through the inputs, so nothing here is a hook. Rows that do not depend on
 * the inputs are constants, and some are exported for the skin that composes its own preferences.
 * The rows added here do not pass through the access check in `screens.ts`, so their conditions
 * are written out where they are added.
 */
import {
  ArrowLeftRight,
  Bell,
  CircleCheck,
  CircleX,
  Clock,
  Fingerprint,
  Hourglass,
  IdCard,
  LayoutGrid,
  Lock,
  type LucideIcon,
  MessagesSquare,
  Palette,
  Repeat,
  Share2,
  ShieldAlert,
  TrendingUp,
} from "lucide-react";
import { UserRole } from "@/core/roles";
import { isDemoAccount } from "@/core/session/session";
import { emit } from "@/core/signals";
import type { ProfileAccount } from "../account";
import type { BiometricLock } from "../useBiometricLock";
import type { NotifyKey, NotifySettings } from "../useNotifySettings";
import type { ProfileMenuRow, ProfileMenuSection } from "./menu";
import { link, screenSections } from "./screens";

/** What the menus of all skins read and call. */
export interface MenuInputs {
  account: ProfileAccount;
  /** The accounts remembered on this device, the current one included. */
  savedCount: number;
  biometric: BiometricLock;
  onSwitch: () => void;
  onInvite: () => void;
}

/**
 * Adds what `BrandMenu` reads from its hooks to the inputs shared by all skins.
 */
interface RoleMenuInputs extends MenuInputs {
  isDark: boolean;
  showCards: boolean;
  setShowCards: (shown: boolean) => void;
  notify: NotifySettings;
}

/**
 * The key is the setting that is read and toggled, and the order is the order on screen.
 */
const NOTIFICATION_KINDS: readonly [key: NotifyKey, icon: LucideIcon, title: string, sub: string][] = [
  ["trade", ArrowLeftRight, "Trade", "Market buy, sell and square-off"],
  ["pending", Hourglass, "Pending", "Limit or stop loss order placed"],
  ["pass", CircleCheck, "Pass", "Pending order executed"],
  ["cancel", CircleX, "Cancel", "Pending order cancelled"],
  ["fsq", ShieldAlert, "FSQ", "Force square-off and loss alert"],
  ["market", Clock, "Market open / close", "NSE and MCX open and close times"],
  ["move", TrendingUp, "Big price moves", "A symbol you watch or hold moves sharply"],
];

function notifications({ isOn, toggle }: NotifySettings): ProfileMenuSection {
  // The "all" setting governs the rest. While it is off, each kind is drawn as an off switch
  // without `onClick`, which makes it disabled; its own setting is neither read nor changed, so it
  // shows again once "all" is back on.
  const isAllOn = isOn("all");
  return {
    title: "Notifications",
    rows: [
      {
        icon: Bell,
        title: "Push notifications",
        sub: isAllOn ? "All notifications of this account" : "Off: you get no notification at all",
        toggle: isAllOn,
        onClick: () => toggle("all", "push notifications"),
      },
      ...NOTIFICATION_KINDS.map(([key, icon, title, sub]) =>
        isAllOn
          ? { icon, title, sub, toggle: isOn(key), onClick: () => toggle(key, `“${title}” notifications`) }
          : { icon, title, sub: "Turn on Push notifications first", toggle: false },
      ),
    ],
  };
}

/**
 * Shared so that the section has the same title in both menus.
 */
export const PREFERENCES_TITLE = "Preferences & Security";

export const PERSONAL_DETAILS = link("UserProfile", IdCard, "Personal Details", "User identity details");

/** The account switch, the biometric lock and the invitation. */
export function accountRows({ savedCount, biometric, onSwitch, onInvite }: MenuInputs): ProfileMenuRow[] {
  // The current account is part of the count, so 1 means there is no other. With 3 saved, the
  // subtitle says "3 saved accounts available" and the chip shows 3; with 1, the count is passed
  // as 0 and no chip is drawn.
  const hasOthers = savedCount > 1;
  const lock: ProfileMenuRow = {
    icon: Fingerprint,
    title: "Biometric Lock",
    sub: "Fingerprint / Face ID security",
    value: biometric.isEnabled ? "Enabled" : "Disabled",
    valueOn: biometric.isEnabled,
    onClick: biometric.toggle,
  };
  return [
    {
      icon: Repeat,
      title: "Switch Account",
      sub: hasOthers ? `${savedCount} saved accounts available` : "Manage & switch trading accounts",
      count: hasOthers ? savedCount : 0,
      onClick: onSwitch,
    },
    // A lock that is on can be turned off without its sensor.
    ...(biometric.isSupported || biometric.isEnabled ? [lock] : []),
    { icon: Share2, title: "Invite Friends", sub: "Share trading platform", onClick: onInvite },
  ];
}

/**
 * Leads to the same route as `SUPPORT`; only the wording differs, since owners and admins answer
 * the chats that others start.
 */
const INBOX = link("Support", MessagesSquare, "Support inbox", "Reply to user chats");
const SUPPORT = link("Support", MessagesSquare, "Help & Support", "Instant answers & chat with support");
const APPEARANCE = link("Appearance", Palette, "Appearance", "Theme, text size, app icon & sound");
const LOCK_ACCOUNT: ProfileMenuRow = {
  icon: Lock,
  title: "Lock my account",
  sub: "Phone lost? Log out everywhere and block logins (or shake your phone)",
  // Only sends a signal; pressing the row does not lock the account by itself.
  onClick: () => emit("open_lock_account"),
};

/**
 * The support row is absent in demo mode, and the lock row is absent for the owner and for
 * view-only sessions.
 */
function preferences(inputs: RoleMenuInputs): ProfileMenuSection {
  const { account, isDark, showCards, setShowCards } = inputs;
  const isOwner = account.role === UserRole.owner;
  const support = isOwner || account.role === UserRole.admin ? INBOX : SUPPORT;
  return {
    title: PREFERENCES_TITLE,
    rows: [
      ...(isDemoAccount() ? [] : [support]),
      { ...APPEARANCE, value: isDark ? "Dark" : "Light" },
      {
        icon: LayoutGrid,
        title: "Watchlist cards",
        sub: "Show the symbol cards on top of the watchlist",
        value: showCards ? "Shown" : "Hidden",
        valueOn: showCards,
        // Passes the opposite of the value this render was built with, so the menu has to be
        // rebuilt after each change.
        onClick: () => setShowCards(!showCards),
      },
      PERSONAL_DETAILS,
      ...accountRows(inputs),
      ...(isOwner || account.viewOnly ? [] : [LOCK_ACCOUNT]),
    ],
  };
}

/**
 * Notifications sit between the screens and the preferences, and a view-only client does not get
 * them.
 */
export const buildRoleMenu = (inputs: RoleMenuInputs): ProfileMenuSection[] => [
  ...screenSections(inputs.account),
  ...(inputs.account.isClient && !inputs.account.viewOnly ? [notifications(inputs.notify)] : []),
  preferences(inputs),
];
