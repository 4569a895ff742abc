import type { ComponentType } from "react";

interface VisitorScreen {
  path: string;
  /** A page to read beside another screen, which keeps what was typed. */
  isAside?: boolean;
  load: () => Promise<{ default: ComponentType }>;
}

export { default as Login, preloadForms } from "./login/Login";

/** The other routes of a logged-out visitor. */
export const authRoutes: readonly VisitorScreen[] = [
  { path: "/CPassword", load: () => import("./reset/CPassword") },
  { path: "/SignUp", load: () => import("./signup/SignUp") },
  { path: "/Privacy", isAside: true, load: () => import("./legal/Privacy") },
  { path: "/Terms", isAside: true, load: () => import("./legal/Terms") },
  { path: "/DeleteAccount", load: () => import("./login/DeleteAccount") },
];

export {
  getSavedAccounts,
  removeSavedAccount,
  type SavedAccount,
  updateRememberedPassword,
  useSavedAccounts,
} from "./sign-in/saved-accounts";
export { prepareSwitch, switchSavedAccount, useIsSwitching } from "./sign-in/switch-account";
