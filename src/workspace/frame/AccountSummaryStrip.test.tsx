/*
 * Tests the summary strip together with the reading of the account: raw rows go through
 * readAccountDetail before they are rendered. Each case lists all expected figures in order, so a
 * missing, extra or misplaced one fails too.
 */
import { cleanup, render } from "@testing-library/react";
import { afterEach, expect, test } from "vitest";
import type { AccountFields } from "@/core/api/records";
import { readAccountDetail } from "../account/detail";
import { AccountSummaryStrip } from "./AccountSummaryStrip";

afterEach(cleanup);

/**
 * The strip's colours appear only as hex values inside class names, so the test finds them there
 * and reports them as words.
 */
const COLOURS = { "#22c55e": "green", "#ef4444": "red", "#3b82f6": "blue" };

// An absent lifetime result shows 0 in red, as for the client, while a real 0 is green, as for the
// master.
test.each<[string, AccountFields, string[]]>([
  [
    "a client",
    {
      type: 4,
      deposit_total: "₹ 1,234,567.50",
      deposit_current: -20,
      profit_loss: "1,000",
      commission: 1.23456,
    },
    [
      "Credit Limit: 12,34,567.5 green",
      "Current Balance: -20 blue",
      "Weekly P/L: 1,000 green",
      "Lifetime P/L: 0 red",
      "Commission: 1.235 red",
      "Net Commission: 0 red",
      "BOOKED : 1,000 green",
    ],
  ],
  [
    "a master",
    { type: 3, deposit_total: 5, profit_loss: -0.5, net_profit_loss: 0, net_commission: "n/a" },
    [
      "Weekly P/L: -0.5 red",
      "Lifetime P/L: 0 green",
      "Commission: 0 red",
      "Net Commission: 0 red",
      "BOOKED : -0.5 red",
    ],
  ],
])("sums up %s", (_, row, expected) => {
  const { container } = render(<AccountSummaryStrip account={readAccountDetail(row)} />);
  // Takes the label from the element right before each amount, so every dd must directly follow
  // its dt.
  const items = [...container.querySelectorAll("dd")].map((amount) => {
    const colour = Object.entries(COLOURS).find(([hex]) => amount.className.includes(hex))?.[1];
    return `${amount.previousElementSibling?.textContent} ${amount.textContent} ${colour}`;
  });
  expect(items).toEqual(expected);
});
