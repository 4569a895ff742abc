/*
 * Renders whole settings tabs and dialogs against a stubbed backend and checks what is sent, shown
 * and announced. The stub passes each operation to a handler in answers and logs it in sent, while
 * account plays the stored row that single_user returns. Tests usually change account or answers
 * first, then show a view, press controls by their accessible names and wait for requests or
 * toasts. Changing account after the view is shown imitates somebody else editing the same row.
 * All of this state is rebuilt before each test.
 */
import { act, cleanup, fireEvent, render, screen, waitFor } from "@testing-library/react";
import { type ReactNode, Suspense } from "react";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import type { ProfileFields } from "@/core/api/records";
import { stubBackend } from "@/core/api/testing";
import type { Fields } from "@/core/read";
import { getSession } from "@/core/session/session";
import { emptyDevice, storeSession } from "@/core/session/testing";
import { onSignal } from "@/core/signals";
import { shownToasts } from "@/core/toast";
import { readAccountDetail } from "./account/detail";
import { useAccount } from "./account/useAccount";
import { entriesFor, TabContent } from "./frame/tabs";
import { type DialogName, SettingsDialog } from "./settings/dialogs/SettingsDialog";
import { checkDollarRate } from "./settings/dollar-rate";

const OK = { error: "False" };

/**
 * Handlers read this variable when they are called, so a test may replace the object at any time
 * and the next load returns the new row.
 */
let account: ProfileFields;
let answers: Record<string, (data: Fields) => unknown>;
let sent: { operation: string; data: Fields }[];

beforeEach(() => {
  // The viewer has id 3 and type 3, the account below id 7 and type 4. Tests about the viewer's
  // own account therefore set the id to 3.
  storeSession({ id: "3", userType: "3", userdata: "{}" });
  account = {
    id: 7,
    username: "asha",
    type: 4,
    status: 1,
    mcx: 1,
    lot_volume: 0,
    b_mcx_lot: 40,
    b_mcx_volume: 900,
  };
  sent = [];
  answers = {
    single_user: () => ({
      ...OK,
      data: account,
      mainData: { mcx: 1, user_limit: 50, deposit_limit: "5,00,000", deposit_interest_rate: 1 },
    }),
    // Only these two permissions are granted; the test of missing permissions relies on the others
    // being absent.
    user_permissions_get: () => ({ ...OK, my: { edit_limit: 1, edit_brokerage: 1 } }),
    // Stores the change in the row, so that a load after a switch returns the switched value
    // instead of the old one.
    update_status(data) {
      account = { ...account, [String(data.status_name)]: data.status };
      return OK;
    },
  };
  // A request is logged before it is answered, so one that fails or never settles still counts. An
  // operation without a handler succeeds with OK.
  stubBackend((operation, data) => {
    sent.push({ operation, data });
    return answers[operation]?.(data) ?? OK;
  });
});

// Toasts live in a store outside the rendered tree, so unmounting does not clear them and they
// would leak into the next test.
afterEach(() => {
  cleanup();
  emptyDevice();
  shownToasts.setState([], true);
  vi.unstubAllGlobals();
});

const requestsOf = (name: string) =>
  sent.filter(({ operation }) => operation === name).map(({ data }) => data);
/**
 * Reads the first toast in the store; undefined means that none is shown.
 */
const lastToast = () => shownToasts.getState()[0]?.message;
const button = (name: string) => screen.findByRole("button", { name });
const press = async (name: string) => fireEvent.click(await button(name));
/**
 * The asynchronous act lets the suspended parts and first loads settle before the test goes on.
 */
const show = (view: ReactNode) => act(async () => render(<Suspense>{view}</Suspense>));

const Tab = ({ number }: { number: number }) => (
  <TabContent number={number} load={useAccount(String(account.id))} />
);

/**
 * Mounts the dialog only once the account is loaded. Here can grants everything, so only the
 * dialog's own checks can refuse.
 */
function Dialog({ name }: { name: DialogName }) {
  const { open } = useAccount("7");
  return open && <SettingsDialog dialog={name} open={open} can={() => true} onClose={() => {}} />;
}

test.each<[ProfileFields, string[], string[]]>([
  [
    { type: 4, nse_cash: 1 },
    ["EDIT", "TRADE", "STANDING", "PENDING", "INTEREST", "GENERATE BILL"],
    ["PERMISSION", "USER LIST"],
  ],
  [{ type: 5 }, ["USER LIST", "PERMISSION", "SHARING BROKERS"], ["INTEREST", "GENERATE BILL"]],
  [{ type: 1 }, ["PERMISSION"], ["USER LIST"]],
  [{ type: 0 }, ["LEDGER"], ["PERMISSION", "SHARING BROKERS"]],
])("the tab bar of %j", (row, offered, absent) => {
  const labels = entriesFor(readAccountDetail(row)).map(({ label }) => label);
  // Keeps just the labels named in the row, then compares: this proves that the offered ones exist
  // in that order and that the absent ones do not.
  expect(labels.filter((label) => [...offered, ...absent].includes(label))).toEqual(offered);
});

test("a double press sends one change, under the viewer's own alert field", async () => {
  await show(<Tab number={0} />);
  const alert = await button("ALERT");
  // Both clicks are fired without waiting in between, so the second comes while the first change
  // is still being sent.
  fireEvent.click(alert);
  fireEvent.click(alert);
  await waitFor(() => expect(alert.getAttribute("aria-pressed")).toBe("true"));
  expect(requestsOf("update_status")).toMatchObject([
    { user_id: "7", status_name: "master_notification", status: 1 },
  ]);
  // The profile belongs to viewer 3, so a change to account 7 must leave it empty.
  expect(getSession().profile).toEqual({});
});

test("a switch on the own account reaches the stored profile and is announced, a password reset is neither", async () => {
  account = { ...account, id: 3, type: 3 };
  await show(<Tab number={0} />);
  const announced: unknown[] = [];
  const stop = onSignal("auth_state_changed", () => announced.push(getSession().profile));
  // The reset is pressed first and uses the same operation as a switch. Had it been announced, the
  // list would hold an earlier entry and the comparison below would fail.
  await press("RESET PASSWORD");
  await press("KHATABOOK");
  await waitFor(() => expect(announced).toEqual([{ khatabook: 1 }]));
  stop();
});

test("a switch on the own account does not call what is still being sent unanswered", async () => {
  account = { ...account, id: 3, type: 3 };
  // Every field but khatabook gets a promise that never settles, so ONLY SQ is still in flight
  // when KHATABOOK succeeds and updates the profile.
  answers.update_status = ({ status_name }) => (status_name === "khatabook" ? OK : new Promise(() => {}));
  await show(<Tab number={0} />);
  await press("ONLY SQ");
  await press("KHATABOOK");
  await waitFor(() => expect(getSession().profile).toEqual({ khatabook: 1 }));
  expect(requestsOf("update_status")).toHaveLength(2);
  expect(shownToasts.getState().filter(({ type }) => type === "warning")).toEqual([]);
});

test("the support switch shows what its own answer says, also when the next load fails", async () => {
  account = { ...account, type: 5 };
  // Holds one answer: the first load pops it and any later load gets an error. A request that
  // carries allowed is a change, and its value is echoed back.
  const loads = [{ ...OK, allowed: false, can_toggle: true }];
  answers.support_channel_perm = ({ allowed }) =>
    allowed === undefined ? (loads.pop() ?? { error: "True" }) : { ...OK, allowed, can_toggle: true };
  await show(<Tab number={0} />);
  await press("SUPPORT CHANNEL");
  await waitFor(async () =>
    expect((await button("SUPPORT CHANNEL")).getAttribute("aria-pressed")).toBe("true"),
  );
  // The three requests are the load, the change and the failed reload. Only after the third does
  // the last check show that the failure did not undo the switch.
  await waitFor(() => expect(requestsOf("support_channel_perm")).toHaveLength(3));
  expect((await button("SUPPORT CHANNEL")).getAttribute("aria-pressed")).toBe("true");
});

test("a missing permission stops its controls", async () => {
  await show(<Tab number={0} />);
  for (const [control, label] of [
    ["TRADE", "Trade allow / not allow"],
    ["Edit CREDIT BALANCE", "Edit balance"],
    ["MCX FUTURE", "Exchange on / off"],
    ["MCX Future MID LIMIT", "Edit mid limit"],
  ] as const) {
    await press(control);
    expect(lastToast()).toBe(`Permission not allowed: ${label}. Ask your upline to allow it.`);
  }
  // The refusals happened in the page, before any request was made.
  expect(requestsOf("update_status")).toEqual([]);
  await press("Edit MCX Future");
  // Permission is checked per field: with edit_brokerage granted, the commission can be edited
  // while the margin in the same form cannot.
  expect(await screen.findByLabelText(/^Margin/)).toHaveProperty("disabled", true);
  expect(screen.getByLabelText(/^Commission Rate/)).toHaveProperty("disabled", false);
});

test("the rates of the new MCX mode follow its switch, and are not edited before", async () => {
  await show(<Tab number={0} />);
  const edit = await button("Edit MCX Future");
  const carry = await button("INTRADAY SQ");
  // lot_volume is 0, which shows as LOT WISE on. The press stores 1, and the row then shows
  // b_mcx_volume, 900 V, in place of the lot rate of 40.
  await press("MCX Future LOT WISE");
  expect(edit.getAttribute("aria-busy")).toBe("true");
  // INTRADAY SQ is locked as well, because AccountSwitch disables it while anything in the terms
  // group of this account is being sent.
  expect(carry).toHaveProperty("disabled", true);
  await screen.findByText("900 V");
  await waitFor(() => expect(edit.getAttribute("aria-busy")).toBeNull());
});

test.each<[string, RegExp, Fields, Fields | string]>([
  [
    "a margin that a colleague has cut stays cut",
    /^Commission/,
    { margin_nse: 20 },
    { margin: 20, commission: 0.05 },
  ],
  ["a floor that was raised meanwhile holds", /^Commission/, {}, "Commission cannot be lower than"],
  ["a broker's rate is not given to the next broker", /^Broker/, { broker_id: 8 }, "another broker by now"],
])("%s when terms are saved", async (_, field, changes, outcome) => {
  // The upline's own rate is the floor: a commission of 0.05 is allowed while b_nse is 0.01.
  const upline: ProfileFields = { nse: 1, margin_nse: 100, b_nse: 0.01 };
  account = { ...account, nse: 1, margin_nse: 80, b_nse: 0.09, broker_id: 9, bb_nse: 0 };
  answers.single_user = () => ({ ...OK, data: account, mainData: upline });
  await show(<Tab number={0} />);
  await press("Edit NSE Future");
  fireEvent.change(await screen.findByLabelText(field), { target: { value: "0.05" } });
  // The form is already open with a margin of 80 when the row changes. In the first case the
  // stored margin is now 20, and 20 has to be sent along with the typed commission.
  account = { ...account, ...changes };
  // Raises the floor from 0.01 to 0.06 after 0.05 was typed, so a check against the values loaded
  // earlier would wrongly let it through.
  if (typeof outcome === "string") upline.b_nse = 0.06;
  await press("Confirm");
  const sentTerms = () => requestsOf("edit_user_exchange");
  if (typeof outcome !== "string") await waitFor(() => expect(sentTerms()).toMatchObject([outcome]));
  else {
    await waitFor(() => expect(lastToast()).toContain(outcome));
    expect(sentTerms()).toEqual([]);
  }
});

test("a failed load can be retried", async () => {
  // Keeps the working handler so that it can be put back before Retry is pressed.
  const { single_user } = answers;
  answers.single_user = () => ({ error: "True" });
  await show(<Tab number={0} />);
  await screen.findByText("Failed to fetch user data.");
  Object.assign(answers, { single_user });
  await press("Retry");
  await button("ACTIVE");
});

test.each<[DialogName, string | undefined, Fields | string]>([
  ["username", " asha2 ", { type: "edit_username", user_username: "asha2" }],
  ["autoSquareOff", undefined, "Percentage value must be between 0% and 99%."],
  ["autoSquareOff", "07", { type: "edit_auto_sq", auto_sq_percentage: "7%" }],
  ["user_limit", "51", "User limit cannot be more than the upline's limit of 50"],
  ["user_limit", "0", { type: "user_limit", user_limit: 0 }],
  ["deposit_limit", "600000", "Deposit limit cannot exceed Master limit of 5,00,000"],
  ["deposit_limit", "0", { deposit_limit: 0 }],
  ["deposit_limit_total", "1,00,000.50", "Please enter a valid total deposit limit."],
  ["deposit_limit_total", "1,00,000", { type: "deposit_limit_total", deposit_limit_total: 100_000 }],
  ["cashKhata", "500", { type: "add_khata_balance", amount: 500 }],
  ["interest", "500", { type: "add_interest_balance", amount: 500, interest_rate: 2 }],
])("the %s dialog with %j", async (name, typed, outcome) => {
  // The account's interest rate of 2 differs from the 1 in mainData, so the interest case shows
  // which is sent. The stored 8.5% is what the untouched autoSquareOff case submits, and it is
  // refused.
  account = { ...account, auto_sq_percentage: "8.5%", deposit_interest_rate: 2 };
  await show(<Dialog name={name} />);
  const [field] = await screen.findAllByRole("textbox");
  // An undefined entry leaves the field with its stored value.
  if (field && typed) fireEvent.change(field, { target: { value: typed } });
  fireEvent.click(screen.getByRole("button", { name: /^(Confirm|Add)$/ }));
  const changes = () =>
    sent.filter(({ operation }) => operation.startsWith("edit_user")).map(({ data }) => data);
  // A refusal is made in the page, so toast and requests can be compared at once. Amounts use
  // Indian grouping: 600000 exceeds the limit 5,00,000, which is 500000.
  if (typeof outcome === "string") expect([lastToast(), changes()]).toEqual([outcome, []]);
  else await waitFor(() => expect(changes()).toMatchObject([{ user_id: 7, ...outcome }]));
});

test("a stored limit above 10 crore opens without a refusal: only what is typed is checked", async () => {
  // This is 25 crore, above the limit of 10 crore. The 15 crore typed below also exceeds it, but
  // only typing brings up the refusal.
  account = { ...account, deposit_limit: 250_000_000 };
  const refusal = "Amount cannot exceed 10 Crore.";
  await show(<Dialog name="deposit_limit" />);
  await screen.findByText("Twenty Five Crore Rupees Only");
  expect(screen.queryByText(refusal)).toBeNull();
  fireEvent.change(screen.getByRole("textbox"), { target: { value: "150000000" } });
  expect(screen.getByText(refusal)).toBeTruthy();
  expect(lastToast()).toBe(refusal);
});

test("a bill needs both dates: an emptied one stays empty", async () => {
  await show(<Tab number={10} />);
  const start = await screen.findByLabelText<HTMLInputElement>("Date Range:");
  fireEvent.change(start, { target: { value: "" } });
  // Leaving the field is when a default date could be filled in again; the test requires it to
  // stay empty.
  fireEvent.blur(start);
  await press("GENERATE BILL");
  expect(lastToast()).toBe("Please select both start and end dates");
  expect(start.value).toBe("");
  expect(requestsOf("generatepdf")).toEqual([]);
});

// The check returns a number when the rate is accepted and a message otherwise. The upper bound is
// included, surrounding spaces are dropped, and 84 fails against the minimum of 84.5.
test.each([
  ["", "Enter a dollar rate"],
  ["84", "Can't be lower than 84.5 (ravi's rate)"],
  ["1,000", "Enter a dollar rate from 1 to 99.999"],
  [" 99.999 ", 99.999],
])("the dollar rate %j", (typed, result) => {
  expect(checkDollarRate(typed, { rate: 85, min: 84.5, minFrom: "ravi" })).toBe(result);
});

const TOO_LOW = Response.json({ error: "True", message: "Too low." });
/**
 * A TypeError is what fetch rejects with when the network fails, as opposed to an answer that says
 * no.
 */
const LOST = new TypeError("Failed to fetch");

test.each([
  ["refused", "under the field", undefined, "Too low.", TOO_LOW],
  ["refused", "in a toast once another rate is typed", "90", "Too low.", TOO_LOW],
  ["lost", "under the field", undefined, "Could not save. Try again.", LOST],
])("a %s dollar rate has its reason %s", async (_, _place, typedMeanwhile, reason, answer) => {
  let refuse = () => {};
  answers.edit_user = ({ type }) =>
    type === "dollar_rate"
      ? new Promise((resolve, reject) => {
          // Settles the request when the test chooses to, which leaves time to type in between.
          // The response is cloned because a body can be read only once and two cases share it.
          refuse = () => (answer instanceof Error ? reject(answer) : resolve(answer.clone()));
        })
      : OK;
  await show(<Tab number={0} />);
  const field = await screen.findByLabelText<HTMLInputElement>("New dollar rate");
  const type = (value: string) => fireEvent.change(field, { target: { value } });
  type("80");
  if (field.form) fireEvent.submit(field.form);
  // Until the held request has arrived, refuse is still the empty function and calling it would
  // settle nothing.
  await waitFor(() => expect(requestsOf("edit_user")).toHaveLength(2));
  if (typedMeanwhile) type(typedMeanwhile);
  await act(async () => refuse());
  await waitFor(() => expect(field.value).toBe(typedMeanwhile ?? "80"));
  // With nothing typed meanwhile the expected toast is undefined, and the next line wants the
  // reason on the page. With 90 typed it is the other way round, since the reason no longer fits
  // the rate in the field.
  await waitFor(() => expect(lastToast()).toBe(typedMeanwhile && reason));
  expect(screen.queryAllByText(reason).length > 0).toBe(!typedMeanwhile);
});

test("the cash book posts a voucher for the open client, whose balances are then read again", async () => {
  await show(<Tab number={3} />);
  fireEvent.change(await screen.findByPlaceholderText("0.00"), { target: { value: "5000" } });
  await press("CASH IN");
  // The ledger and the account are each read once on opening and once more after the voucher is
  // posted.
  await waitFor(() => expect(requestsOf("load_ledger")).toHaveLength(2));
  await waitFor(() => expect(requestsOf("single_user")).toHaveLength(2));
  expect(requestsOf("edit_user_ledger")).toMatchObject([
    { user_id: "7", type: "add_khata_balance", amount: 5000, comment: "Counter Cash In" },
  ]);
});

test("a broker's sharing is that of his clients when his own record has 0", async () => {
  account = { ...account, type: 5, bb_sharing: 0 };
  // The clients belong to broker 7, the open account. Client 8 has 0 as well, so the 25 must come
  // from client 9.
  const client = { broker_id: 7, type: 4 };
  answers.load_users = () => ({
    ...OK,
    data: [
      { ...client, id: 8, bb_sharing: 0 },
      { ...client, id: 9, bb_sharing: "25" },
    ],
  });
  await show(<Tab number={11} />);
  await waitFor(() => expect(screen.getByText("Broker Sharing:").textContent).toBe("Broker Sharing: 25%"));
});

test("the manual trade tab shows the open client's funds", async () => {
  // One amount is stored as grouped text and the other as a number; both have to appear in Indian
  // grouping.
  account = { ...account, deposit_total: "5,00,000", deposit_current: 420_000 };
  await show(<Tab number={9} />);
  await screen.findByText(/5,00,000/);
  screen.getByText(/4,20,000/);
});

test("the meta trade system needs the meta theme", async () => {
  await show(<Tab number={16} />);
  const tradeSystem = await screen.findByRole("switch", { name: "META TRADE SYSTEM" });
  expect(tradeSystem).toHaveProperty("disabled", true);
  fireEvent.click(screen.getByRole("switch", { name: "META THEME" }));
  await waitFor(() => expect(tradeSystem).toHaveProperty("disabled", false));
  // Exactly one change is sent: unlocking the trade system does not switch it on.
  expect(requestsOf("update_status")).toMatchObject([{ status_name: "meta_theme", status: 1 }]);
});

test('"Allow all" starts from what the backend holds, goes on after a refusal and is silent when all went through', async () => {
  account = { ...account, type: 5 };
  // Only four entries are both changeable and relevant to the presses below: mtrade cannot be
  // changed and create_super is never sent, although it is marked changeable.
  const target = [
    { key: "sq_off", allowed: false, can_change: true },
    { key: "mtrade", allowed: false, can_change: false },
    { key: "edit_limit", allowed: true, can_change: true },
    { key: "edit_margin", allowed: false, can_change: true },
    { key: "create_super", allowed: false, can_change: true },
    { key: "create_user", allowed: true, can_change: true },
  ];
  const entryOf = (perm: unknown) => target.find(({ key }) => key === perm);
  answers.user_permissions_get = () => ({ ...OK, target });
  answers.user_permissions_set = ({ perm, allowed }) => {
    if (perm === "sq_off") return { error: "True" };
    Object.assign(entryOf(perm) ?? {}, { allowed });
    return { ...OK, allowed };
  };
  await show(<Tab number={14} />);
  await screen.findByText("· 2 of 5 allowed");
  // Withdrawn after the page has loaded, so the page still counts it as allowed. That edit_limit
  // is sent below proves that the press reads the permissions again first.
  Object.assign(entryOf("edit_limit") ?? {}, { allowed: false });
  await press("Allow all");
  await screen.findByText("· 3 of 5 allowed");
  expect(requestsOf("user_permissions_set").map((data) => data.perm)).toEqual([
    "sq_off",
    "edit_limit",
    "edit_margin",
  ]);
  // sq_off is refused but the other two still go through, which takes the count from the real 1 to
  // 3.
  expect(lastToast()).toBe("2 of 3 permissions changed");

  // Now the backend holds everything that can be sent. The next press finds nothing to do, so
  // repeating it inside waitFor adds no request and the total stays at 3.
  Object.assign(entryOf("sq_off") ?? {}, { allowed: true });
  await waitFor(async () => {
    await press("Allow all");
    expect(lastToast()).toBeUndefined();
  });
  expect(requestsOf("user_permissions_set")).toHaveLength(3);
});
