import type { ComponentType } from "react";

interface VisitorScreen {
  path: string;
  load: () => Promise<{ default: ComponentType }>;
}

/** The routes of a logged-out visitor; any other path redirects to the login. */
export const authRoutes: readonly VisitorScreen[] = [
  { path: "/CPassword", load: () => import("./reset/CPassword") },
  { path: "/SignUp", load: () => import("./signup/SignUp") },
  { path: "/Privacy", load: () => import("./legal/Privacy") },
  { path: "/Terms", load: () => import("./legal/Terms") },
  { path: "/DeleteAccount", load: () => import("./login/DeleteAccount") },
  { path: "*", load: () => import("./login/Login") },
];

export {
  getSavedAccounts,
  removeSavedAccount,
  type SavedAccount,
  updateRememberedPassword,
  useSavedAccounts,
} from "./sign-in/saved-accounts";
export { switchSavedAccount, useIsSwitching } from "./sign-in/switch-account";
