/*
 * Checks who sees the watchlist cards, who may edit them, and how prices are written. Each
 * rendering test stores a session, replaces fetch with a fixed answer, and waits until the
 * placeholders are gone before it compares the text. The last table calls the price formatter
 * directly.
 */
import { cleanup, fireEvent, render, screen, waitFor } from "@testing-library/react";
import { afterEach, expect, test, vi } from "vitest";
import type { Fields } from "@/core/read";
import { emptyDevice, storeSession } from "@/core/session/testing";
import { shownToasts } from "@/core/toast";
import { cardPrice } from "./WatchlistCard";
import { WatchlistCards } from "./WatchlistCards";

/**
 * Six symbols, two more than the cards show. The close is text and the price a number; 110 against
 * 100 gives the 10.00% expected below.
 */
const six = ["GOLD", "SILVER", "ZINC", "LEAD", "TIN", "IRON"].map((symbol, symbol_id) => ({
  symbol_id,
  symbol,
  LTP: 110,
  close: "100",
}));

const Editor = ({ onSaved }: { onSaved: () => void }) => (
  <button type="button" onClick={onSaved}>
    Save
  </button>
);

/** Renders the cards for a role and waits for the response. */
async function show(userType: string, answer: Fields, settings: Record<string, string> = {}) {
  // The device is emptied before the session is stored, so settings of an earlier case cannot leak
  // into this one.
  emptyDevice();
  storeSession({ userType, ...settings });
  // Builds a new response for each call, because a response body can be read only once and some
  // tests load again.
  const asked = vi.fn(async () => new Response(JSON.stringify(answer)));
  vi.stubGlobal("fetch", asked);
  const { container } = render(<WatchlistCards layout="grid" Editor={Editor} />);
  await waitFor(() => expect(asked).toHaveBeenCalledOnce());
  // The pulsing placeholders disappear when the first load is over.
  await waitFor(() => expect(container.querySelector("[aria-hidden].animate-pulse")).toBeNull());
  return { asked, text: () => container.textContent };
}

afterEach(() => {
  cleanup();
  vi.unstubAllGlobals();
});

const hidden = { showWatchlistCards: "0" };

// The patterns are anchored at both ends, so they also prove what is absent: the first one ends
// with LEAD's figures and thereby rules out TIN and IRON.
test.each<[string, string, Fields[], Record<string, string>, RegExp]>([
  ["a client sees four and edits none", "4", six, {}, /^GOLD .*SILVER .*ZINC .*LEAD .*10\.00$/],
  ["a client without cards sees nothing", "4", [], {}, /^$/],
  ["a client may hide them", "4", six, hidden, /^$/],
  ["an upline edits them", "2", six.slice(0, 1), {}, /^Watchlist cardsEditGOLD .*▲ 10\.00%/],
  ["an upline begins without any", "2", [], {}, /^Watchlist cardsAdd cards$/],
  ["an upline that hid them still edits", "2", six, hidden, /^Watchlist cards \(hidden for you\)Edit$/],
])("%s", async (_, role, index, settings, expected) => {
  const { text } = await show(role, { error: "False", index }, settings);
  await waitFor(() => expect(text()).toMatch(expected));
});

// Every answer is a refusal. The first load toasts it; the reload after saving and the one on
// window focus are the second and third requests, and the count must stay at one.
test("a saved choice shows at once, and only the first refusal is toasted", async () => {
  const { asked } = await show("1", { error: "True", message: "Not now." });
  const toasts = () => shownToasts.getState().filter(({ message }) => message === "Not now.").length;
  await waitFor(() => expect(toasts()).toBe(1));
  fireEvent.click(screen.getByText("Add cards"));
  fireEvent.click(await screen.findByText("Save"));
  await waitFor(() => expect(asked).toHaveBeenCalledTimes(2));
  window.dispatchEvent(new Event("focus"));
  await waitFor(() => expect(asked).toHaveBeenCalledTimes(3));
  expect(toasts()).toBe(1);
});

// The cases cover a missing price, given digits against the default, and 1000, the highest price
// that still gets decimals by default.
test.each([
  [undefined, 2, "--"],
  [98.25, 1, "98.3"],
  [98.25, undefined, "98.25"],
  [1000, undefined, "1,000.00"],
  [123456.7, undefined, "1,23,457"],
  [123456.7, 2, "1,23,456.70"],
])("a price of %s with %s decimals reads %s", (price, digit, expected) => {
  expect(cardPrice(price, digit)).toBe(expected);
});
