import type { AppRoute } from "@/core/routes";
import { legalRoutes } from "./legal";
import { resetRoutes } from "./reset";
import { signupRoutes } from "./signup";

/** What a visitor who is not logged in can reach; any other path leads him to the login. */
export const authRoutes: readonly AppRoute[] = [
  ...resetRoutes,
  ...signupRoutes,
  ...legalRoutes,
  { path: "/DeleteAccount", load: () => import("./login/DeleteAccount") },
  { path: "*", load: () => import("./login/Login") },
];

export {
  getSavedAccounts,
  rememberedPassword,
  removeSavedAccount,
  type SavedAccount,
  useSavedAccounts,
} from "./sign-in/saved-accounts";
export { switchSavedAccount, useIsSwitching } from "./sign-in/switch-account";
