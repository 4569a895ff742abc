/*
 * Renders the trade and login logs against a stubbed backend and compares the text a user would
 * see. Each rendering test first stores a session and stubs the replies, because role and id
 * decide which account is requested and what is displayed. Two tables of cases skip rendering and
 * call readLoginLog directly.
 */
import { cleanup, render, screen } from "@testing-library/react";
import { afterEach, expect, test, vi } from "vitest";
import type { LoginFields, TradeLogFields } from "@/core/api/records";
import { stubBackend } from "@/core/api/testing";
import { storeSession } from "@/core/session/testing";
import { readLoginLog } from "./entries";
import LoginLogPanel from "./LoginLogPanel";
import LoginLogs from "./LoginLogs";
import TradeLogPanel from "./TradeLogPanel";
import TradeLogs from "./TradeLogs";

/**
 * The happyDOM object is added to window by the test environment and is absent from the standard
 * window type, hence the lookup by name.
 */
const setWidth = (width: number) => Reflect.get(window, "happyDOM").setViewport({ width });

// Without the reset to 1024, the phone width of 390 would carry over into later tests, which
// expect table rows.
afterEach(() => {
  cleanup();
  setWidth(1024);
  vi.unstubAllGlobals();
});

/**
 * Latitude is text and longitude a number, so both forms pass through the reader.
 */
const LOGIN = { date_created: "2025-01-05 14:30:00", username: "asha", latitude: "19.07", longitude: 72.87 };

function serve(userType: string, data: (LoginFields | TradeLogFields)[]) {
  storeSession({ id: "1", userType });
  stubBackend(() => ({ error: "False", data }));
}

/**
 * Waits for the date to appear, drops the header row and joins each row's cells with semicolons.
 * Rows without cell text are filtered out. A test that calls this must serve a record dated 5
 * January 2025, or the wait fails.
 */
async function rows() {
  await screen.findAllByText(/05 Jan 2025/);
  return screen
    .getAllByRole("row")
    .slice(1)
    .map((row) => [...row.querySelectorAll("td")].map((cell) => cell.textContent).join(";"))
    .filter(Boolean);
}

// The text "0" is truthy in JavaScript, so a plain truth test would turn this buy into a sell.
test("the trade log reads a side that arrives as text", async () => {
  const order = { date_created: "2025-01-05 14:30:00", symbol: "GOLD", qty: 2, rate: "1234.50", msg: "Done" };
  serve("3", [
    { ...order, buy_sell: "0" },
    { ...order, buy_sell: 1 },
  ]);
  render(<TradeLogPanel user_id="9" />);
  expect(await rows()).toEqual([
    "05 Jan 2025 | 02:30 PM;GOLD;Buy;2;1234.5;Done",
    "05 Jan 2025 | 02:30 PM;GOLD;Sell;2;1234.5;Done",
  ]);
});

// The same rate of 1234.5 is expected as 1234.50 on the screen and as 1,234.50 in the tab.
test.each([
  ["screen", <TradeLogs />, "1234.50"],
  ["tab", <TradeLogPanel user_id="9" />, "1,234.50"],
])(
  "on phones the trade log's %s shows rates with all their decimals, and at least two",
  async (_, log, rate) => {
    setWidth(390);
    // These records have no date, so the test waits for a rate instead of using rows().
    serve("4", [{ rate: 1.06409 }, { rate: 0.0000185 }, { rate: "1234.5" }]);
    render(log);
    await screen.findByText("1.06409");
    screen.getByText("0.0000185");
    screen.getByText(rate);
  },
);

// A missing login date falls back to the creation date, giving 02:30 PM, whereas an all-zero login
// date shows as two dashes.
test("the login log fills in what is missing, and shows no location to an admin", async () => {
  const none = "0000-00-00 00:00:00";
  serve("1", [
    { ...LOGIN, log_out_date: none },
    { ...LOGIN, ip: "10.0.0.1", device: "Phone", login_date: none, log_out_date: "2025-01-05 15:00:00" },
  ]);
  render(<LoginLogPanel user_id="9" />);
  expect(await rows()).toEqual([
    "05 Jan 2025 | 02:30 PM;0.0.0.0;--;Web Portal Session;02:30 PM;--",
    "05 Jan 2025 | 02:30 PM;10.0.0.1;--;Phone;--;03:00 PM",
  ]);
  expect(screen.queryByRole("button", { name: "View GPS Track on Map" })).toBeNull();
});

// The longitude stays valid in each case, so one unusable coordinate is enough to drop the
// location. Zero stands for unknown, and 91 lies beyond the limit of 90 degrees.
test.each([0, "", "19&output=js", 91])("the latitude %j gives no location", (latitude) => {
  const [entry] = readLoginLog({ error: "False", data: [{ ...LOGIN, latitude }] });
  expect(entry?.location).toBeUndefined();
});

// Numbers and words are both accepted, and a missing status does not count as a failure.
test.each([
  [0, true],
  ["0", true],
  ["FAILED", true],
  [1, false],
  ["success", false],
  [undefined, false],
])("a login with the status %j has failed: %j", (status, hasFailed) => {
  expect(readLoginLog({ error: "False", data: [{ status }] })[0]?.hasFailed).toBe(hasFailed);
});

// Every operation is recorded, so the single expected entry also proves that the account list was
// not requested.
test("a client gets his own log, without a picker or a request for accounts", async () => {
  const sent: unknown[] = [];
  storeSession({ id: "7", username: "asha", userType: "4" });
  stubBackend((operation, { user_id }) => {
    sent.push([operation, user_id]);
    return { error: "False", data: [LOGIN] };
  });
  render(<LoginLogs />);
  await rows();
  expect(screen.getByText("asha Authentication Logs")).toBeTruthy();
  expect(screen.queryByLabelText("Account")).toBeNull();
  expect(sent).toEqual([["login_logs", "7"]]);
});

// The stub puts the requested user id into the device id, so the text "of 9" proves that the log
// was requested for the listed account.
test("a staff session without an id starts on the first listed account", async () => {
  storeSession({ id: "", userType: "3" });
  stubBackend((operation, { user_id }) => ({
    error: "False",
    data:
      operation === "load_users"
        ? [{ id: 9, username: "asha", type: 4 }]
        : [{ ...LOGIN, deviceid: `of ${user_id}` }],
  }));
  render(<LoginLogs />);
  await screen.findByText("of 9");
  expect(screen.getByText("asha Authentication Logs")).toBeTruthy();
});
