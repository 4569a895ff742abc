/*
 * Opens the picker, cancels it and opens it again with other dates, to show that the second
 * opening follows its props.
 */
import { cleanup, fireEvent, render, screen, waitFor } from "@testing-library/react";
import { afterEach, expect, test, vi } from "vitest";
import { installDateGuard } from "../device/date-guard";
import { week } from "../format/periods";
import { DateRangePicker } from "./DateRangePicker";

afterEach(() => {
  cleanup();
  vi.useRealTimers();
});

test("a sheet that was cancelled opens with the dates of the list, not with its own of that time", async () => {
  // Only `Date` is faked: the waiting helpers need timers that run.
  vi.useFakeTimers({ toFake: ["Date"], now: new Date("2025-03-11T22:00+05:30") });
  installDateGuard();
  // `view` is read only on closing, after `render` has assigned it.
  const sheet = (open: boolean, dates = week()) => (
    <DateRangePicker open={open} onClose={() => view.rerender(sheet(false))} onApply={vi.fn()} {...dates} />
  );
  const view = render(sheet(true));
  await screen.findByText("09 Mar – 11 Mar 2025");
  fireEvent.click(screen.getByRole("button", { name: "Cancel" }));
  await waitFor(() => expect(screen.queryByRole("dialog")).toBeNull());
  view.rerender(sheet(true, { start: "2025-03-02", end: "2025-03-05" }));
  await screen.findByText("02 Mar – 05 Mar 2025");
});
