/*
 * Tests the import rules on paths and source texts alone; no file is read. The first table holds
 * what must be refused and why, the second what is allowed, such as a direct import from `core` or
 * a dynamic one in the route registry.
 */
import { expect, test } from "vitest";
import { importViolations } from "./floors.ts";

test.each([
  ["core/a.ts", 'import { a } from "../portfolio/records";', "portfolio is not on a floor below core"],
  [
    "trading/a/b.ts",
    'import type { A } from "../../portfolio";',
    "portfolio is not on a floor below trading",
  ],
  ["market/a.ts", 'export { a } from "@/trading";', "trading is not on a floor below market"],
  ["market/a.ts", 'import "@/core/../app/App";', "app is not on a floor below market"],
  ["portfolio/a.ts", 'const a = import(\n"../trading/order/draft");', "through its index.ts"],
  ["app/screens.ts", 'import { a } from "@/market/trade";', "through its index.ts"],
  ["core/a.ts", 'import { a } from "../../sandbox/broker";', "outside src/"],
  ["reports/a.ts", "", "has no floor"],
])("%s may not have %j", (file, source, reason) => {
  // The list must hold exactly one entry. A folder without a floor is reported even when its
  // source is empty.
  expect(importViolations(`src/${file}`, source)).toEqual([expect.stringContaining(reason)]);
});

test.each([
  ["portfolio/a/b.ts", 'import { a } from "@/trading"; import { b } from "../records";'],
  ["portfolio/a.ts", 'import { a } from "@/core/format/numbers";'],
  ["app/screens.ts", 'const a = () => import("@/market/watchlist/Watchlist");'],
])("%s may have %j", (file, source) => {
  expect(importViolations(`src/${file}`, source)).toEqual([]);
});
