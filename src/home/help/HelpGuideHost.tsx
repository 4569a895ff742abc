/*
 * Decides what help is on screen: nothing, the help centre or one guide. A single `state` holds
 * the phase, so the centre and a guide cannot show together. Requests come from the two entry
 * points, from a choice in the centre and from `useAutoStart`. A guide that belongs to another
 * screen first waits in "starting" while that screen opens, and then moves to "running".
 */
import { useEffect, useState } from "react";
import { useNavigate } from "react-router";
import { closeDrawer, openHelp, startTour, useEntryPoint } from "@/core/entry-points";
import { LazyBoundary, lazyView } from "@/core/lazy";
import { useIsNarrow, useIsPhoneLayout } from "@/core/ui/breakpoints";
import { currentRoute, GUIDES, type GuideId } from "./guides";
import { setSeen } from "./progress";
import { useAutoStart } from "./useAutoStart";

const HelpCentre = lazyView(() => import("./HelpCentre"));
const TourBubble = lazyView(() => import("./TourBubble"));

/** Time for a guide's screen to load before the first step points at it. */
const NAVIGATION_MS = 900;

/** These end by inviting the user to open the order window, whose own guide then runs again. */
const ORDER_HOW_TOS: readonly GuideId[] = ["buy-sell", "pending-howto"];

/**
 * An `id` exists only in the two guide phases, which is what lets `hasGuide` test for its
 * presence.
 */
type State = { phase: "idle" | "centre" } | { phase: "starting" | "running"; id: GuideId };

/** Shows the help centre and the guides, one at a time. */
export default function HelpGuideHost({ autoStarts = true }: { autoStarts?: boolean }) {
  const navigate = useNavigate();
  const layout = useIsPhoneLayout() ? "mobile" : "desktop";
  const isDrawerOverPage = useIsNarrow();
  const [state, setState] = useState<State>({ phase: "idle" });
  // Already true while the guide's screen is loading, so a second request during that wait is
  // ignored too.
  const hasGuide = "id" in state;
  const close = () => setState({ phase: "idle" });

  // The mark is set at the start, so a guide that is closed halfway counts as seen.
  const run = (id: GuideId) => {
    setSeen(id, true);
    setState({ phase: "running", id });
  };

  const startByHand = (guideId: string) => {
    const guide = GUIDES.find((one) => one.id === guideId);
    if (!guide || hasGuide) return;
    const { id, route, trigger } = guide;
    if (isDrawerOverPage) closeDrawer();
    if (trigger && !document.querySelector(trigger)) {
      // It starts by itself when its window next opens.
      setSeen(id, false);
      return close();
    }
    if (ORDER_HOW_TOS.includes(id)) setSeen("order-window", false);
    // Without a screen of its own, or with that screen already open, the guide needs no wait. Only
    // the guide's route is lowercased, so the comparison counts on `currentRoute` returning lower
    // case.
    if (!route || route.toLowerCase() === currentRoute()) return run(id);
    // Set here because the timer moves on to "running" without passing through `run`.
    setSeen(id, true);
    setState({ phase: "starting", id });
    navigate(`/${route}`);
  };

  // Any change of state, and unmounting, clears the timer, so a start that was left behind cannot
  // bring its guide up later.
  useEffect(() => {
    if (state.phase !== "starting") return;
    const timer = setTimeout(() => setState({ phase: "running", id: state.id }), NAVIGATION_MS);
    return () => clearTimeout(timer);
  }, [state]);

  useEntryPoint(openHelp, () => hasGuide || setState({ phase: "centre" }));
  useEntryPoint(startTour, startByHand);
  useAutoStart({ isOn: autoStarts, layout, isCentreOpen: state.phase === "centre", hasGuide, onDue: run });

  return (
    <LazyBoundary fallback={null}>
      {state.phase === "centre" && <HelpCentre layout={layout} onClose={close} onStart={startByHand} />}
      {state.phase === "running" && (
        <TourBubble key={state.id} id={state.id} layout={layout} onClose={close} />
      )}
    </LazyBoundary>
  );
}
