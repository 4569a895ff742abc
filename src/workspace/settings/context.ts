import { createContext, useContext } from "react";
import type { Permissions } from "@/core/accounts/permissions";
import type { Segment } from "@/core/segments";
import type { OpenAccount } from "../account/useAccount";
import type { DialogName } from "./dialogs/SettingsDialog";

/** What every control of the settings tab needs. */
export interface Settings extends OpenAccount {
  permissions: Permissions;
  /** A segment opens the dialog of its terms. */
  openDialog: (dialog: DialogName | Segment) => void;
}

export const SettingsContext = createContext<Settings | undefined>(undefined);

export function useSettings(): Settings {
  const settings = useContext(SettingsContext);
  if (!settings) throw new Error("useSettings needs the settings tab around it");
  return settings;
}
