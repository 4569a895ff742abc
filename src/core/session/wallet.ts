import { getPlatform } from "../platform/platform";
import { num } from "../read";
import type { StoredProfile } from "./session";

/** Whether the account can deposit and withdraw in the application; never in the iOS app. */
export const isWalletEnabled = (profile: StoredProfile): boolean =>
  getPlatform().system !== "ios" && num(profile.intraday_sq) === 1;
