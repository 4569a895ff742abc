/*
 * Checks where the support button appears and how it hides, opens and closes. The real desk is
 * replaced by a single button that calls `onClose`, so the panel can be closed from inside without
 * loading any chats.
 */
import { act, cleanup, fireEvent, render, screen } from "@testing-library/react";
import { MemoryRouter } from "react-router";
import { afterEach, expect, test, vi } from "vitest";
import { setPlatform } from "@/core/platform/platform";
import { emit } from "@/core/signals";
import SupportButton from "./SupportButton";

vi.mock("./Support", () => ({
  default: ({ onClose }: { onClose: () => void }) => (
    <button type="button" onClick={onClose}>
      Leave
    </button>
  ),
}));

function show(route: string, width: number) {
  // Takes the first number in the media query as the limit. With a limit of 1024, a width of 1023
  // matches and 1024 does not.
  vi.stubGlobal("matchMedia", (query: string) => ({
    matches: width < Number(/\d+/.exec(query)),
    addEventListener: () => {},
    removeEventListener: () => {},
  }));
  render(
    <MemoryRouter initialEntries={[route]}>
      <SupportButton />
    </MemoryRouter>,
  );
}
const button = () => screen.queryByRole("button", { name: "Open support" });

// Platform and `matchMedia` are global, so without this reset one case would leak into the next.
afterEach(() => {
  cleanup();
  setPlatform();
  vi.unstubAllGlobals();
});

test.each([
  ["/home", 1024, "browser", true],
  ["/home", 1023, "browser", false],
  ["/home", 1023, "desktop", true],
  ["/Support", 1440, "browser", false],
  ["/supportInbox", 1440, "desktop", false],
] as const)("on %s at %d px in a %s it is shown: %s", (route, width, kind, isShown) => {
  setPlatform({ kind });
  show(route, width);
  expect(button() !== null).toBe(isShown);
});

test("hides between the hide and show signals, and closes from its panel", async () => {
  show("/home", 1440);
  act(() => emit("hide_support_chatbot"));
  expect(button()).toBeNull();
  act(() => emit("show_support_chatbot"));
  fireEvent.click(button() as HTMLElement);
  // The panel is loaded lazily, so its content has to be awaited.
  fireEvent.click(await screen.findByText("Leave"));
  expect(button()).not.toBeNull();
});
