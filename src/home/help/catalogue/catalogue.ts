/*
 * Joins each guide's listing with its texts, and picks the steps and wording that suit the current
 * login and layout.
 */
import { getSession } from "@/core/session/session";
import { GUIDES, type Guide, type GuideId, isForMe, type Layout } from "../guides";
import { ACCOUNT } from "./account";
import { BASICS } from "./basics";
import { MANAGING } from "./managing";
import type { GuideContent, GuideStep } from "./steps";
import { TRADING } from "./trading";

export type GuideDefinition = Guide & GuideContent;

/**
 * The record type turns a guide without contents into a compile error. If two sources shared an
 * id, the later one would win.
 */
const CONTENTS: Record<GuideId, GuideContent> = { ...BASICS, ...TRADING, ...ACCOUNT, ...MANAGING };

export const GUIDE_CATALOGUE: readonly GuideDefinition[] = GUIDES.map((guide) => ({
  ...guide,
  ...CONTENTS[guide.id],
}));

/** The steps that this login gets in this layout. */
export const stepsOf = (id: GuideId, layout: Layout): GuideStep[] =>
  CONTENTS[id].steps.filter((step) => (step.only ?? layout) === layout && isForMe(step));

export function bodyOf({ body, action }: GuideStep, layout: Layout): string {
  const shown = typeof body === "string" ? body : body[layout];
  // A view-only login gets the description without the sentence that tells the reader to act.
  return action && !getSession().viewOnly ? `${shown} ${action}` : shown;
}
