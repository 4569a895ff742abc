import { lazyView } from "@/core/fetching";

export const SupportButton = lazyView(() => import("./support/SupportButton"));
export const HelpGuideHost = lazyView(() => import("./help/HelpGuideHost"));
