import { lazyView } from "@/core/lazy";

export const SupportButton = lazyView(() => import("./support/SupportButton"));
export const HelpGuideHost = lazyView(() => import("./help/HelpGuideHost"));
