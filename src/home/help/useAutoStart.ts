import { useEffect, useEffectEvent, useRef } from "react";
import { topLayer } from "@/core/overlay/layers";
import { UserRole } from "@/core/roles";
import { mustAcceptRules } from "@/core/session/rules";
import { getSession } from "@/core/session/session";
import { currentRoute, GUIDES, type Guide, type GuideId, isAllowed, type Layout } from "./guides";
import { areTipsOn, seenGuides } from "./progress";
import { findTourTarget, isScreenLocked } from "./targets";

const CHECK_MS = 700;
/** Somebody who only passes through a screen gets no guide for it. */
const DWELL_MS = 1200;

function unseenGuides(layout: Layout): Guide[] {
  const seen = seenGuides();
  return GUIDES.filter((guide) => guide.auto && !seen.includes(guide.id) && isAllowed(guide, layout));
}

const isHeldBack = () => document.hidden || isScreenLocked() || mustAcceptRules() || !getSession().isLoggedIn;

function dueGuide(guides: readonly Guide[]): Guide | undefined {
  const triggered = guides.find(({ trigger }) => trigger && findTourTarget([trigger]));
  // The other guides point at the page, so they wait while a dialog covers it.
  if (triggered || topLayer()) return triggered;
  const screen = currentRoute() || (getSession().role === UserRole.client ? "watchlist" : "home");
  return (
    guides.find(({ auto }) => auto === "start") ?? guides.find(({ route }) => route?.toLowerCase() === screen)
  );
}

const visitFromNow = () => ({ route: currentRoute(), since: Date.now() });

interface AutoStart {
  isOn: boolean;
  layout: Layout;
  isCentreOpen: boolean;
  hasGuide: boolean;
  onDue: (id: GuideId) => void;
}

/** Polls for a guide that is due. No timer runs while tips are off or every guide has been seen. */
export function useAutoStart({ isOn, layout, isCentreOpen, hasGuide, onDue }: AutoStart): void {
  const visit = useRef({ route: "", since: 0 });
  const start = useEffectEvent(onDue);
  useEffect(() => {
    if (!isCentreOpen) visit.current = visitFromNow();
  }, [isCentreOpen]);
  useEffect(() => {
    if (!isOn || isCentreOpen || hasGuide) return;
    // A guide would swallow the next keys of whoever is typing.
    const putOff = () => {
      visit.current = visitFromNow();
    };
    window.addEventListener("beforeinput", putOff, { capture: true, passive: true });
    const timer = setInterval(() => {
      const guides = areTipsOn() ? unseenGuides(layout) : [];
      if (guides.length === 0) return clearInterval(timer);
      if (isHeldBack()) return;
      if (currentRoute() !== visit.current.route) visit.current = visitFromNow();
      const guide = Date.now() - visit.current.since >= DWELL_MS && dueGuide(guides);
      if (!guide) return;
      clearInterval(timer);
      start(guide.id);
    }, CHECK_MS);
    return () => {
      clearInterval(timer);
      window.removeEventListener("beforeinput", putOff, { capture: true });
    };
  }, [isOn, layout, isCentreOpen, hasGuide]);
}
