/*
 * Holds sends open by hand and fires `beforeunload` to see when leaving is held back.
 */
import { expect, test } from "vitest";
import { unasked, whileBusy } from "./busy";

/**
 * `dispatchEvent` returns false once a listener has called `preventDefault`, hence the negation.
 */
const asks = () => !window.dispatchEvent(new Event("beforeunload", { cancelable: true }));

test("the browser asks before it leaves while anything is being sent, but not at the application's own reload", async () => {
  const ends: (() => void)[] = [];
  const send = () => whileBusy(() => new Promise<void>((end) => ends.push(end)));
  const sent = [send(), send()];
  expect(asks()).toBe(true);
  ends[0]?.();
  await sent[0];
  expect(asks()).toBe(true);
  unasked(() => expect(asks()).toBe(false));

  // A new send restores the listener at once, without waiting for the timer in `unasked`.
  sent.push(send());
  expect(asks()).toBe(true);
  for (const end of ends) end();
  await Promise.all(sent);
  expect(asks()).toBe(false);
});
