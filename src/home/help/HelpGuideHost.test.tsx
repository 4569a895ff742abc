/*
 * Tests when the help host starts a guide, when it holds back and which guides it records as seen.
 * `mount` fills the device's storage and renders the host, fake timers move the clock, and
 * `guideAfter` tells which guide is then on show. The final test needs no host and checks only
 * which guides a login may take.
 */
import { act, cleanup, fireEvent, render, screen } from "@testing-library/react";
import { HashRouter } from "react-router";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { openHelp, startTour } from "@/core/entry-points";
import { Dialog } from "@/core/overlay/Dialog";
import { deviceStore } from "@/core/platform/storage";
import { emptyDevice, storeSession } from "@/core/session/testing";
import { GUIDE_CATALOGUE } from "./catalogue/catalogue";
import { GUIDES, isAllowed } from "./guides";
import HelpGuideHost from "./HelpGuideHost";
import { seenGuides } from "./progress";

// A plain button replaces the bubble: its text tells which guide is shown, and a click ends that
// guide. Vitest lifts this call above the imports, so the host's lazy import receives the button
// as well.
vi.mock("./TourBubble", () => ({
  default: ({ id, onClose }: { id: string; onClose: () => void }) => (
    <button type="button" data-testid="guide" onClick={onClose}>
      {id}
    </button>
  ),
}));

/**
 * Builds the stored form of the list, so `seen("home")` gives `{"home":1}`.
 */
const seen = (...ids: string[]) => JSON.stringify(Object.fromEntries(ids.map((id) => [id, 1])));
/**
 * With the introductory guides out of the way, the next one due is that of the screen itself.
 */
const BASICS_SEEN = { tour_seen_v1: seen("client-basics", "staff-basics", "desktop-app") };

function mount(keys: Record<string, string> = {}, page?: React.ReactNode) {
  // Must come before the render, so that the host finds the keys when it mounts. `keys` is spread
  // last and can override `rules_accepted`.
  storeSession({ rules_accepted: "true", ...keys });
  render(
    <HashRouter>
      {page}
      <HelpGuideHost />
    </HashRouter>,
  );
}

/**
 * Two waits are needed: the clock may bring up a guide whose component is imported lazily, and the
 * fake clock does not settle that import. Time adds up over successive calls, and undefined means
 * that no guide is on show.
 */
async function guideAfter(ms: number) {
  await act(() => vi.advanceTimersByTimeAsync(ms));
  await act(() => vi.dynamicImportSettled());
  return screen.queryByTestId("guide")?.textContent;
}

const endGuide = () => fireEvent.click(screen.getByTestId("guide"));

// The address outlives a test, so each one starts again at the root. The fake clock has to be in
// place before the host sets a timer.
beforeEach(() => {
  window.history.replaceState(null, "", "#/");
  vi.useFakeTimers();
});

// Unmounting comes first, while the fake clock can still clear the timers that the host set.
afterEach(() => {
  cleanup();
  vi.useRealTimers();
  emptyDevice();
});

test("no guide starts by itself where automatic starts are off", async () => {
  storeSession({ rules_accepted: "true" });
  render(<HelpGuideHost autoStarts={false} />, { wrapper: HashRouter });
  expect(await guideAfter(5000)).toBeUndefined();
});

test("new staff get the basics, the desktop guide and then their screen's guide, each once", async () => {
  mount({ userType: "3" });
  // Nothing shows at 1100 ms and the first guide is there at 1800 ms, so the first start falls
  // between the two. Each later guide appears within 700 ms of the end of the one before.
  expect(await guideAfter(1100)).toBeUndefined();
  for (const id of ["staff-basics", "desktop-app", "home"]) {
    expect(await guideAfter(700)).toBe(id);
    endGuide();
  }
  expect(await guideAfter(5000)).toBeUndefined();
  expect(deviceStore.json("tour_seen_v1")).toEqual({ "staff-basics": 1, "desktop-app": 1, home: 1 });
});

test("a screen that is only passed through starts no guide", async () => {
  mount(BASICS_SEEN);
  await guideAfter(1000);
  // The screen changes after 1000 ms. 1500 ms later there is still no guide, but after another 700
  // ms there is, so the wait began afresh on the new screen. `pushState` fires no event, and the
  // query in the address must not keep the screen from being recognised.
  window.history.pushState(null, "", "#/trade?day=1");
  expect(await guideAfter(1500)).toBeUndefined();
  expect(await guideAfter(700)).toBe("history");
  expect(seenGuides()).not.toContain("watchlist");
});

test("a guide waits until nobody types", async () => {
  mount(BASICS_SEEN);
  // Five seconds pass here, more than the two that suffice afterwards, but each `beforeinput`
  // event puts the start off again.
  for (let key = 0; key < 5; key++) {
    expect(await guideAfter(1000)).toBeUndefined();
    window.dispatchEvent(new Event("beforeinput"));
  }
  expect(await guideAfter(2000)).toBe("watchlist");
});

// An expected id of undefined means that no guide may start within three seconds. The text "{" is
// broken JSON and has to count as an empty list, so the basics start.
test.each([
  ["before the rules are accepted", { rules_accepted: "" }, undefined, undefined],
  ["for the owner, who accepts no rules", { rules_accepted: "", userType: "0" }, undefined, "staff-basics"],
  ["behind the lock screen", {}, <div key="lock" data-lock-screen="true" />, undefined],
  ["under a dialog", {}, <Dialog key="dialog" open title="Note" onClose={() => {}} />, undefined],
  ["with an unreadable list of seen guides", { tour_seen_v1: "{" }, undefined, "client-basics"],
])("the automatic start %s", async (_, keys, page, id) => {
  mount(keys, page);
  expect(await guideAfter(3000)).toBe(id);
});

// A missing guide alone would not show whether something keeps checking in the background; the
// timer count does.
test.each([
  ["tips are off", { tour_tips_off: "1" }],
  ["every guide has been seen", { tour_seen_v1: seen(...GUIDES.map(({ id }) => id)) }],
])("no timer runs when %s", async (_, keys) => {
  mount(keys);
  expect(await guideAfter(3000)).toBeUndefined();
  expect(vi.getTimerCount()).toBe(0);
});

test("a guide started by hand opens its screen first, and nothing else starts meanwhile", async () => {
  // `order-window` starts out as seen, so the final check proves that starting "buy-sell" took
  // that mark away.
  mount({ tour_tips_off: "1", tour_seen_v1: seen("order-window") });
  // The unknown id changes nothing. "buy-sell" then occupies the host, which is why the calls for
  // "ledger" and for the help centre have no effect.
  act(() => startTour("no-such-guide"));
  act(() => startTour("buy-sell"));
  act(() => startTour("ledger"));
  act(() => openHelp());
  expect(window.location.hash).toBe("#/Watchlist");
  // 899 ms and then 1 ms pin the wait for the screen to exactly 900 ms.
  expect(await guideAfter(899)).toBeUndefined();
  expect(await guideAfter(1)).toBe("buy-sell");
  expect(seenGuides()).toEqual(["buy-sell"]);
});

test("the guide of a closed window is put off until that window opens", async () => {
  // The page holds no order window, so the call can only remove the mark; with tips off, no
  // automatic start interferes.
  mount({ tour_tips_off: "1", tour_seen_v1: seen("order-window") });
  act(() => startTour("order-window"));
  expect(await guideAfter(1000)).toBeUndefined();
  expect(seenGuides()).toEqual([]);
});

// The lists are complete and in catalogue order, so adding, moving or barring a guide on phones
// can require a change here.
test.each([
  [
    "a view-only client",
    { invester: "1" },
    "client-basics watchlist chart standing history pending profile settlement ledger",
  ],
  [
    "a view-only owner",
    { userType: "0", invester: "1" },
    "staff-basics watchlist chart ledger home client-list edit-user all-positions all-trades all-pending",
  ],
])("the guides of %s on a phone", (_, keys, ids) => {
  storeSession(keys);
  const allowed = GUIDE_CATALOGUE.filter((guide) => isAllowed(guide, "mobile"));
  expect(allowed.map(({ id }) => id).join(" ")).toBe(ids);
});
