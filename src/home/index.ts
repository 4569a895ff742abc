import { lazyView } from "@/core/lazy";

export const SupportButton = lazyView(() => import("./support/SupportButton"));
export const HelpGuideHost = lazyView(() => import("./help/HelpGuideHost"));

/** Loads the script of the staff's start page ahead of its first render. */
export const preloadDashboard = () => import("./dashboard/Home").catch(() => undefined);
