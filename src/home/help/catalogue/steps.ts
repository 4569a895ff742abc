import type { UserRole } from "@/core/roles";
import type { GuideId, Layout } from "../guides";

export const GUIDE_GROUPS = {
  start: "Getting started",
  trade: "Trading",
  check: "Check your account",
  manage: "Manage accounts",
  desktop: "Desktop app",
} as const;

export interface GuideStep {
  /** One to six words. */
  title: string;
  /** One to three sentences; per layout where the controls differ. */
  body: string | Record<Layout, string>;
  /** A last sentence, on what a view-only login cannot do. */
  action?: string;
  /** Tried in order, see `findTourTarget`. Without a match the bubble is centred. */
  target?: readonly string[];
  /**
   * Selects the part of the page that holds the target; by default the whole page. The side panel, the tab strip and a
   * list under an overlay repeat many labels.
   */
  within?: string;
  only?: Layout;
  roles?: readonly UserRole[];
  /** Left out for view-only logins. */
  noInvestor?: boolean;
}

export interface GuideContent {
  group: keyof typeof GUIDE_GROUPS;
  title: string;
  desc: string;
  steps: readonly GuideStep[];
}

export type GuideContents = Partial<Record<GuideId, GuideContent>>;

/** A target on the routed screen, not in the frame around it. */
export const onScreen = (...target: string[]) => ({ target, within: "main" });
