import { lazyView } from "@/core/fetching";

export { AppFrame } from "./device/AppFrame";
export { BiometricLock } from "./device/BiometricLock";
export { BrandSplash } from "./device/BrandSplash";
export { BrandGlobals } from "./frame/BrandGlobals";
export { DocumentHead } from "./frame/DocumentHead";
export { NotFound } from "./frame/NotFound";

/** The logged-in application: a visitor's page does without it until he logs in. */
export const loadSession = () =>
  import("./gates/SessionGate").then((gate) => ({ default: gate.SessionGate }));
export const SessionGate = lazyView(loadSession);

export const ConfigErrorScreen = lazyView(() => import("./device/ConfigErrorScreen"));

/** Comes with the frame, which has a notice of its own. */
export const NoticeMarquee = lazyView(() =>
  import("./status/notice/NoticeMarquee").then((notice) => ({ default: notice.NoticeMarquee })),
);

/** The foot of the account workspace: the figures of the account in it. */
export const AccountSummaryStrip = lazyView(() =>
  import("./status/AccountSummaryStrip").then((strip) => ({ default: strip.AccountSummaryStrip })),
);
