/*
 * Checks how useColumnChoice merges a stored choice with the defaults and what it writes back.
 */
import { act, renderHook } from "@testing-library/react";
import { afterEach, expect, test } from "vitest";
import { deviceStore } from "../platform/storage";
import { emptyDevice } from "../session/testing";
import { useColumnChoice } from "./ColumnChooser";

afterEach(emptyDevice);

const COLUMNS = ["name", "rate", "margin", "profit"].map((key) => ({ key, title: key.toUpperCase() }));

test("columns that are newer than the stored choice come behind it, as they are by default", () => {
  deviceStore.set("columns", '{"profit":true,"name":false}');
  const { result } = renderHook(() => useColumnChoice("columns", COLUMNS, { margin: false }));
  // The stored keys fix the order, profit before name; rate and margin follow in column order, and
  // margin is hidden by its default.
  expect(result.current.entries).toEqual([
    { key: "profit", label: "PROFIT", isShown: true },
    { key: "name", label: "NAME", isShown: false },
    { key: "rate", label: "RATE", isShown: true },
    { key: "margin", label: "MARGIN", isShown: false },
  ]);
  act(() => result.current.toggle("rate"));
  expect(result.current.columns.map(({ key }) => key)).toEqual(["profit"]);
  // A toggle stores the whole merged choice, so margin's default becomes a stored value too.
  expect(deviceStore.get("columns")).toBe('{"profit":true,"name":false,"rate":false,"margin":false}');
});
