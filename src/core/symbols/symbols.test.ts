import { cleanup, render, waitFor } from "@testing-library/react";
import { createElement } from "react";
import { afterEach, expect, test, vi } from "vitest";
import { stubBackend } from "../api/testing";
import { useLoad } from "../api/useLoad";
import { emptyDevice, storeSession } from "../session/testing";
import { SymbolLoader } from "./symbols";

afterEach(() => {
  cleanup();
  emptyDevice();
  vi.unstubAllGlobals();
});

const READING = { read: () => true };

test("the symbol lists are requested after the data of the screen", async () => {
  storeSession({});
  const asked: string[] = [];
  const answers: (() => void)[] = [];
  stubBackend(async (operation) => {
    asked.push(operation);
    await new Promise<void>((answer) => answers.push(answer));
    return { error: "False" };
  });
  function Screen() {
    useLoad("watchlist", {}, READING);
    return createElement(SymbolLoader);
  }
  render(createElement(Screen));
  await waitFor(() => expect(asked).toEqual(["watchlist"]));
  answers.shift()?.();
  await waitFor(() => expect(asked).toEqual(["watchlist", "symbols"]), { timeout: 1500 });
});
