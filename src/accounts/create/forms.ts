/*
 * Holds the texts and settings that make one shared create form serve five account levels. `FORMS`
 * is looked up by the level being created, `PICKERS` by the upline being chosen. Nothing here runs
 * logic beyond building texts, so a change of wording or of the pickers' range is made in these
 * tables.
 */
import { directoryTexts } from "@/core/accounts/directory";
import type { LevelKey, UplineKey } from "@/core/accounts/levels";
import type { useParentCascade } from "@/core/accounts/useParentCascade";
import type { ApiAnswer } from "@/core/api/contract";

export interface CreateForm {
  title: string;
  narrowTitle?: string;
  subtitle: string;
  /**
   * Takes its type from the hook's first parameter, so a changed option there shows up here as a
   * type error.
   */
  cascade: Parameters<typeof useParentCascade>[0];
  /** Puts pickers and fields into two headed columns. Such a form has its title in capitals and no asterisks. */
  sections?: { placement: string; credentials: string };
  /**
   * The keys must match those of `Credentials`, because `CredentialFields` looks placeholders up
   * by field name.
   */
  placeholders: { username: string; name: string; password: string };
  button: string;
  busyButton: string;
  /** A function fixes the text; a plain text gives way to the response's message. */
  done: string | ((answer: ApiAnswer) => string);
  /** Replaces the toast for a parent that was not chosen. */
  missingParent?: string;
  /** Shown by a picker that has no accounts at all. */
  noAccounts?: string;
}

/**
 * Shared by the forms without sections. "master_01" gives "Enter username (e.g., master_01)"; the
 * other two texts do not vary.
 */
const plainPlaceholders = (example: string) => ({
  username: `Enter username (e.g., ${example})`,
  name: "Enter first and last name",
  password: "Enter a secure password",
});

/**
 * Being a `Record` over `LevelKey`, it does not compile until a new level has its form. `lowest`
 * is the level just above the new account, except for an admin, who has no parent to pick.
 */
export const FORMS: Record<LevelKey, CreateForm> = {
  admin: {
    title: "Create Admin",
    subtitle: "Admin login on the left, the admin app on the right",
    cascade: { lowest: undefined },
    placeholders: plainPlaceholders("admin_01"),
    button: "Create Admin",
    busyButton: "Creating Account...",
    done: "Admin created successfully!",
  },
  super: {
    title: "Create Super Admin",
    subtitle: "Setup full system administrator access",
    cascade: { lowest: "admin", adminTexts: directoryTexts() },
    placeholders: plainPlaceholders("admin_01"),
    button: "Create Super Admin",
    busyButton: "Creating Account...",
    // A function, so the response's message does not replace this text. The admin form has a plain
    // string instead, which gives way to it.
    done: () => "Super Admin created successfully!",
    missingParent: "Please select a parent Admin first.",
  },
  master: {
    title: "Create Master",
    subtitle: "Setup system access controls",
    cascade: { lowest: "super" },
    placeholders: plainPlaceholders("master_01"),
    button: "Create Master",
    busyButton: "Creating Account...",
    done: () => "Master account created successfully!",
  },
  broker: {
    title: "Create Broker",
    narrowTitle: "Create Broker Account",
    subtitle: "Configure environment & access credentials",
    cascade: { lowest: "master" },
    sections: { placement: "Placement Pipeline", credentials: "Broker Profile Details" },
    placeholders: { username: "e.g., broker_01", name: "First and last name", password: "Secure password" },
    button: "Create Account",
    busyButton: "Creating Account...",
    done: () => "Broker account created successfully!",
    noAccounts: "No accounts available",
  },
  user: {
    title: "Create User Account",
    subtitle: "Setup and map access credentials sequentially within hierarchy",
    cascade: { lowest: "broker", sendsAdminId: true },
    sections: { placement: "Hierarchy Placement", credentials: "Account Credentials" },
    placeholders: { username: "e.g., agent_01", name: "First and last name", password: "••••••••••••" },
    button: "Create Account",
    busyButton: "Creating...",
    done: () => "User account created successfully!",
  },
};

/**
 * `missing` doubles as the switch between a required and an optional choice, so adding or removing
 * that text changes behaviour as well as wording.
 */
interface PickerTexts {
  label: string;
  placeholder: string;
  clearLabel?: string;
  /** The toast when nothing is chosen; without one the choice is optional. */
  missing?: string;
}

/**
 * The broker is the one entry without `missing`: a user may sit directly under a master, and
 * `broker_id` is then sent as null unless the viewer is the broker. Its `clearLabel` names that
 * same choice.
 */
export const PICKERS: Record<UplineKey, PickerTexts> = {
  admin: {
    label: "Parent Admin",
    placeholder: "Choose Admin Account",
    missing: "Please select a parent Admin.",
  },
  super: {
    label: "Target Super",
    placeholder: "Choose Super Account",
    missing: "Please select a target Super.",
  },
  master: {
    label: "Master Target",
    placeholder: "Choose Master Account",
    missing: "Please select a Master pipeline target.",
  },
  broker: {
    label: "Broker (Optional)",
    placeholder: "Direct / No Broker",
    clearLabel: "Direct / No Broker (None)",
  },
};
