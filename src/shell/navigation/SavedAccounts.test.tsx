/*
 * Checks what happens to the surrounding menu when a switch fails for lack of a remembered
 * password, once for each place that shows the list.
 */
import { cleanup, fireEvent, render, screen } from "@testing-library/react";
import { afterEach, expect, test, vi } from "vitest";
import { stubBackend } from "@/core/api/testing";
import { deviceStore } from "@/core/platform/storage";
import { emptyDevice, storeSession } from "@/core/session/testing";
import { shownToasts } from "@/core/toast";
import { SavedAccounts } from "./SavedAccounts";

afterEach(() => {
  cleanup();
  emptyDevice();
  shownToasts.setState([], true);
  vi.unstubAllGlobals();
});

test.each([
  ["drawer", "closes", "Missing account credentials!"],
  ["topBar", "stays open", "Password Not Found!"],
] as const)("without a remembered password the menu of the %s %s", async (place, outcome, message) => {
  stubBackend(() => ({}));
  storeSession({ username: "asha" });
  deviceStore.set("accountsList", JSON.stringify([{ server: "VELMORA", username: "meera" }]));
  // Browsers send this event only to other windows, so the test sends it by hand to announce the
  // new list.
  window.dispatchEvent(new StorageEvent("storage"));
  const close = vi.fn();
  render(<SavedAccounts place={place} close={close} />);
  fireEvent.click(screen.getByText("Switch"));
  await vi.waitFor(() => expect(shownToasts.getState()).toMatchObject([{ message }]));
  // The drawer closes before the switch is tried; the top bar's menu waits for the start, which
  // never comes here.
  expect(close).toHaveBeenCalledTimes(outcome === "closes" ? 1 : 0);
});
