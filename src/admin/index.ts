import { lazyView } from "@/core/lazy";

export const UserSymbolConfigPanel = lazyView(() => import("./symbols/UserSymbolConfigPanel"));
export const WatchlistCardsEditor = lazyView(() => import("./cards/WatchlistCardsEditor"));
export const NoticeHosts = lazyView(() => import("./NoticeHosts"));
export const RulesGate = lazyView(() => import("./rules/gate/RulesGate"));
