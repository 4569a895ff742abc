import { lazyView } from "@/core/lazy";

export const UserSymbolConfigPanel = lazyView(() => import("./symbols/UserSymbolConfigPanel"));
export const WatchlistCardsEditor = lazyView(() => import("./cards/WatchlistCardsEditor"));
export const NoticeHosts = lazyView(() => import("./NoticeHosts"));
/** Follows a login, like a screen: nothing may let the frame through without it. */
export const RulesGate = lazyView(() => import("./rules/gate/RulesGate"), { isScreen: true });
