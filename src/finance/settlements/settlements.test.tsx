/*
 * Checks the settlement figures from the raw response up to the text on screen and in reports. The
 * first tests call the reading and formatting functions directly, and the later ones render whole
 * statements against a stubbed backend. The clock is held at 16 December 2026 at noon, and the
 * expected periods rest on that. Each rendering test calls answering first, because a statement
 * requests its data as soon as it appears.
 */
import { cleanup, fireEvent, render, screen, waitFor } from "@testing-library/react";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import type { AnswerOf } from "@/core/api/contract";
import type { SettlementClientFields } from "@/core/api/records";
import { stubBackend } from "@/core/api/testing";
import { documentText } from "@/core/documents/columns";
import { deliverFile } from "@/core/documents/deliver";
import { tonedAmount } from "@/core/format/numbers";
import type { Fields } from "@/core/read";
import { emptyDevice, storeSession } from "@/core/session/testing";
import { clientsStrip } from "./clients/strips";
import { REPORT_COLUMNS, reportTotals, segmentBoxes } from "./documents/trade-figures";
import LevelSettlement from "./levels/LevelSettlement";
import SettlementPanel from "./SettlementPanel";
import { readSettlement } from "./settlement";
import { SIGNS } from "./signs";
import ClientSettlement from "./summary/ClientSettlement";

vi.mock("@/core/ui/breakpoints");
vi.mock("@/core/documents/deliver");
beforeEach(() => {
  // Only Date is faked. The real timers keep running, since the findBy queries and waitFor need
  // them to poll. Month 11 is December.
  vi.useFakeTimers({ toFake: ["Date"], now: new Date(2026, 11, 16, 12) });
  vi.mocked(deliverFile).mockReset().mockResolvedValue("downloaded");
  storeSession();
});
// The rendered tree goes first, so no mounted component sees the device being emptied or the clock
// changing back.
afterEach(() => {
  cleanup();
  emptyDevice();
  vi.useRealTimers();
});

/** Answers with each response in turn, and with the last from then on. Returns the requests. */
function answering(...responses: AnswerOf<"load_settlement">[]): Fields[] {
  const sent: Fields[] = [];
  // push returns the new length, so the first request reads response 0. The spread comes after
  // error, which lets a response replace "False" with its own "True".
  stubBackend((_, data) => ({ error: "False", ...(responses[sent.push(data) - 1] ?? responses.at(-1)) }));
  return sent;
}

const button = (name: string) => screen.getByRole<HTMLButtonElement>("button", { name });
const setStart = (value: string) => fireEvent.change(screen.getByLabelText("From:"), { target: { value } });
/**
 * Waits for the first rows, then gives one string for each row, header and totals included.
 */
const table = async () =>
  (await screen.findAllByRole("row")).map((row) =>
    [...row.children].map((cell) => cell.textContent).join(" | "),
  );
/**
 * A figure's value and its advice are separate entries in this list.
 */
const strip = () => screen.getAllByRole("definition").map(({ textContent }) => textContent);
const clientsOf = (...user_details: SettlementClientFields[]) => readSettlement({ user_details }).clients;

// Amounts are rounded before the sign is chosen: -0.004 becomes "+0.00" with the tone of a gain.
// The upline rules turn both sign and tone round, so 150 is written as -150.00. Digits are grouped
// the Indian way, the last three and then pairs.
test.each([
  ["signed", -123456.789, "-1,23,456.79", "sell"],
  ["signed", -0.004, "+0.00", "buy"],
  ["plusOnly", -234.5, "234.50", "sell"],
  ["upline", 0, "+0.00", "buy"],
  ["upline", 150, "-150.00", "sell"],
  ["uplinePlusOnly", 150, "150.00", "sell"],
  ["uplinePlusOnly", -150, "+150.00", "buy"],
  ["income", -50, "-50.00", "buy"],
  ["cost", -5, "-5.00", "sell"],
  ["unsignedCost", -5, "5.00", "sell"],
] as const)("%s writes %d as %s", (rule, amount, value, tone) => {
  expect(tonedAmount(amount, SIGNS[rule])).toEqual({ value, tone });
});

test.each([
  [1000, -300, "-300.00 ▼ Net Loss, 700.00 ▼ Take from Master"],
  [-2392.4, 478.49, "+478.49 ▲ Net Profit, +1,913.91 ▲ Pay to Master"],
  [0.004, 0, "+0.00 ● Zero Balance, +0.00 ● Zero Balance"],
])("booked %d and sharing %d", (booked, sharing, advice) => {
  const [, ...figures] = clientsStrip(readSettlement({ booked, sharing }));
  expect(figures.map((figure) => `${figure.value} ${figure.advice?.value}`).join(", ")).toBe(advice);
});

// The direction comes from the result before brokerage. In the last case that is -20 + 100 = 80, a
// gain, although the booked amount is a loss.
test.each([
  ["lost", { user_booked: -600, user_brokerage: 200 }, 300],
  ["gained", { user_booked: "800", user_brokerage: 60 }, -300],
  ["gained less than the brokerage", { user_booked: -20, user_brokerage: 100 }, -300],
])(
  "a client who %s: his upline's share has the same direction whatever the field's sign",
  (_, row, share) => {
    // Each client is read twice, with the field positive and negative, and both must give the same
    // share.
    const rows = [300, -300].map((broker_net_amount) => ({ ...row, broker_net_amount }));
    expect(clientsOf(...rows).map(({ sharing }) => sharing)).toEqual([share, share]);
  },
);

test("the trade report's lines, totals and boxes", () => {
  // The first client's result before brokerage is -420.4, so the upline's share is +360.12. His
  // gross is -520.4 + 50 = -470.4 and his net -470.4 + 360.12 = -110.28, written "110 Dr". The
  // second has no direct sharing, so broker_brokerage gives the 20 returned: 800 + 20 - 240 = 580.
  const clients = clientsOf(
    {
      user_id: 8,
      user_booked: -520.4,
      user_brokerage: 100,
      direct_brokerage_sharing: 50,
      broker_net_amount: 360.12,
      bb_sharing: 30,
    },
    {
      user_booked: "800",
      user_brokerage: 60.5,
      broker_brokerage: 20,
      broker_net_amount: -240,
      bb_sharing: "30.00",
    },
  );
  // Swaps the first no-break space for a plain one, so the expected cells can be typed with
  // ordinary spaces.
  const textOf = (column: (typeof REPORT_COLUMNS)[number], client: (typeof clients)[number]) =>
    documentText(column, client).replace("\u00a0", " ");
  expect(clients.map((client) => REPORT_COLUMNS.map((column) => textOf(column, client)))).toEqual([
    ["8", "520 Dr", "100 Dr", "50 Cr", "470 Dr", "360(30%) Cr", "110 Dr"],
    ["N/A", "800 Cr", "61 Dr", "20 Cr", "820 Cr", "240(30%) Dr", "580 Cr"],
  ]);
  // In order: booked 279.6, gross 349.6, the upline's share 120.12 and net 469.72, each rounded to
  // a whole number.
  expect(reportTotals(clients).map(([, amount]) => amount)).toEqual(["280 Cr", "350 Cr", "120 Cr", "470 Cr"]);
  // Neither client has segment figures, and the whole brokerage is expected under MCX: 100 + 60.5
  // = 160.5, written as 161.
  expect(segmentBoxes(clients)[0]).toEqual({ name: "MCX", brokerage: "161 Dr", returned: "70 Cr" });

  // Here the 9 of brokerage is fully given to NSE, so it must not be counted under MCX as well.
  const split = clientsOf({
    user_brokerage: 9,
    nse_brokerage: 9,
    nse_sharing: 4,
    direct_brokerage_sharing: "0",
    broker_brokerage: 4,
  });
  // The text "0" is truthy, so it stands as the direct sharing and the 4 of broker_brokerage is
  // not used.
  expect(split[0]?.returned).toBe(0);
  expect(segmentBoxes(split).map((box) => `${box.brokerage} ${box.returned}`)).toEqual([
    "0 Dr 0 Cr",
    "9 Dr 4 Cr",
    "0 Dr 0 Cr",
  ]);
});

/**
 * booked, profit_loss and netProfitLoss differ on purpose of the check: a level that reads another
 * level's total shows a wrong number.
 */
const GROUPS: AnswerOf<"load_settlement"> = {
  booked: 900,
  profit_loss: 1000,
  commission: 80,
  netAmount: 915,
  netProfitLoss: 910,
  totalInterest: 5,
  god_profit_loss: 100,
  god_commission: 8,
  god_sharing: 92,
  god_sharing_p: 10,
  admin_profit_loss: 300,
  admin_commission: 24,
  admin_intrest: 0,
  admin_sharing: 150,
  admin_sharing_p: 90,
  super_profit_loss: -700,
  super_commission: 56,
  super_intrest: 5,
  super_sharing: -761,
};

test("an admin's and a super's statement read their own groups and totals", async () => {
  answering(GROUPS);
  render(<LevelSettlement levelKey="admin" />);
  expect(await table()).toEqual([
    "USER | P&L | BRK | Total",
    "GOD : 10% ▼ LOSS | -100.00 | +8.00 | -92.00",
    "ADMIN : 90% ▼ LOSS | -300.00 | +24.00 | -150.00",
    "TOTAL | -900.00 | +80.00 | -915.00",
  ]);
  // The admin's own sharing of 150 shows as a loss of 150.00, and the parent's 92 as an amount to
  // take, without a sign.
  expect(strip()).toEqual(["+900.00", "-150.00", "▼ Net Loss", "92.00", "▼ Take from God"]);
  // Queries search the whole document, so the first statement must be gone before the second is
  // read.
  cleanup();

  render(<LevelSettlement levelKey="super" />);
  expect((await table()).slice(1)).toEqual([
    "ADMIN : ▼ LOSS | -300.00 | +24.00 | +0.00 | -150.00",
    "SUPER : ▲ PROFIT | +700.00 | +56.00 | +5.00 | +761.00",
    "TOTAL | -1,000.00 | +80.00 | +5.00 | -915.00",
  ]);
  expect(strip()).toEqual(["+910.00", "+761.00", "▲ Net Profit", "150.00", "▼ Take from Admin"]);
});

test("a failed first load shows no figures and exports nothing; a changed date loads at once", async () => {
  // The refusal answers the first request, and GROUPS answers the one sent by the changed date.
  const sent = answering({ error: "True", message: "Books are closed" }, GROUPS);
  render(<LevelSettlement levelKey="master" />);
  expect((await screen.findByRole("alert")).textContent).toContain("Books are closed");
  expect(screen.queryByText("Total P&L")).toBeNull();
  expect(button("PNG").disabled).toBe(true);

  setStart("2026-12-01");
  await screen.findByText("Total P&L");
  expect(button("PNG").disabled).toBe(false);
  // Array lengths must match too, so this also proves that the new date caused exactly one more
  // request.
  expect(sent).toMatchObject([
    { user_id: "7", start: "2026-12-13", end: "2026-12-16" },
    { user_id: "7", start: "2026-12-01", end: "2026-12-16" },
  ]);
});

test("a broker's tab lists its clients, and its report keeps the loaded period after a refusal", async () => {
  const client = {
    user_id: 8,
    user_booked: -600,
    user_brokerage: 200,
    user_interest: 10,
    broker_brokerage: 1,
  };
  const user_details = [
    { ...client, direct_brokerage_sharing: 50, broker_net_amount: -300, bb_sharing: 12.5 },
  ];
  const sent = answering({ username: "ravi", user_details }, { error: "True" });
  render(<SettlementPanel user_id="31" type={5} />);
  // The total is -600 + 200 + 10 = -390. The share is +300 although the field holds -300, because
  // the client lost 400 before brokerage.
  expect(await table()).toEqual([
    "USER | P&L | BRK | Total | BROKER BRK | Sharing",
    // The minus signs are for screen readers only.
    "User 1ID: 8 | -600.00 | 200.00 | -390.00 | 50.00 | +300.00 (12.5%)",
    "TOTAL | -600.00 | 200.00 | -390.00 | 50.00 | +300.00",
  ]);

  setStart("2026-12-01");
  // Still one request: in this panel a changed date waits for Apply.
  expect(sent).toMatchObject([{ user_id: "31" }]);
  fireEvent.click(button("Apply"));
  expect((await screen.findByRole("alert")).textContent).toContain("Failed to load settlement data");
  // The refused request asked for 1 December, yet the old statement stays with its own period, and
  // the file name below must carry those dates.
  screen.getByText("13 Dec 2026 → 16 Dec 2026");
  fireEvent.click(button("Velmo PDF"));
  await waitFor(() => expect(deliverFile).toHaveBeenCalled());
  expect(vi.mocked(deliverFile).mock.lastCall?.[1]).toBe("Velmo_Report_ravi_13122026_16122026.pdf");
});

test("a client's tab nets the interest, and never shows the account before it", async () => {
  // The total is booked less interest, 620 - 20 = 600. The 750 in the P&L column is m2m.
  answering({ booked: 620, weekly_interest: 20, m2m: 750, commission: 30 }, { error: "True" });
  const { rerender } = render(<SettlementPanel user_id="8" type={4} />);
  expect((await table())[1]).toBe("USER | +750.00 | 30.00 | 20.00 | +600.00");
  expect(strip()).toEqual(["+750.00", "30.00", "20.00", "+600.00", "▲ Pay to User"]);
  // The second account's load fails, which is when figures left over from the first would show.
  rerender(<SettlementPanel user_id="9" type={4} />);
  await screen.findByRole("alert");
  expect(screen.queryByText("+750.00")).toBeNull();
});

test('an interest of "0.00" is shown in the workspace, but not to the client', async () => {
  // As text, "0.00" is truthy and counts as an interest figure, although its amount is 0.
  answering({ booked: -800, weekly_interest: "0.00" });
  render(<SettlementPanel user_id="7" type={4} />);
  expect((await table())[0]).toBe("USER | P&L | BRK | INT | Total");
  cleanup();
  render(<ClientSettlement />);
  expect((await table())[0]).toBe("USER | P&L | BRK | Total");
  screen.getByText("13 Dec 2026 → 16 Dec 2026");
});
