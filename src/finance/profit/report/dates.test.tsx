/*
 * Checks that the date fields and "Apply" work together: an emptied end date stays empty and loads
 * nothing, and a full period is passed on.
 */
import { cleanup, fireEvent, render, screen } from "@testing-library/react";
import { useState } from "react";
import { afterEach, expect, test, vi } from "vitest";
import { DateInputs } from "./dates";

afterEach(cleanup);

test('"Apply" loads nothing while a date is empty', () => {
  const show = vi.fn();
  // `DateInputs` keeps no period itself, so this wrapper holds it; otherwise the typed date would
  // never come back as a value.
  const Dates = () => {
    const [period, setPeriod] = useState({ start: "2026-02-02", end: "2026-02-05" });
    return <DateInputs load={{ period, setPeriod, show }} />;
  };
  render(<Dates />);
  const end = screen.getByLabelText<HTMLInputElement>("to");
  const typeAndApply = (value: string) => {
    fireEvent.change(end, { target: { value } });
    fireEvent.blur(end);
    fireEvent.click(screen.getByText("Apply"));
  };
  typeAndApply("");
  expect([end.value, show.mock.calls]).toEqual(["", []]);
  typeAndApply("2026-02-04");
  expect(show).toHaveBeenCalledWith({ start: "2026-02-02", end: "2026-02-04" });
});
