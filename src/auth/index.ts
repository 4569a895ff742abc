import type { AppRoute } from "@/core/routes";

const login = () => import("./login/Login");

/** What a visitor who is not logged in can reach; any other path leads him to the login. */
export const authRoutes: readonly AppRoute[] = [{ path: "*", load: login }];

export {
  getSavedAccounts,
  rememberedPassword,
  removeSavedAccount,
  type SavedAccount,
  useSavedAccounts,
} from "./sign-in/saved-accounts";
export { switchSavedAccount } from "./sign-in/switch-account";
