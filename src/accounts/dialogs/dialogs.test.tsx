/*
 * Drives the account dialogs and client tools through their rendered fields and buttons, against a
 * stubbed backend. The stub records what each request carries in sent and answers with the current
 * balance and brokerId, so a test can play a colleague's change by setting one of them between two
 * steps. Most checks then compare the recorded requests, the toasts on show and the calls of
 * onClose and reload. The setup before each test restores this shared state, and the teardown
 * empties what the dialogs leave behind.
 */
import { cleanup, fireEvent, render, screen, waitFor } from "@testing-library/react";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { stubBackend } from "@/core/api/testing";
import type { Fields } from "@/core/read";
import { emptyDevice, storeSession } from "@/core/session/testing";
import { shownToasts } from "@/core/toast";
import AssignBrokerDialog from "./AssignBrokerDialog";
import BrokerSharingDialog from "./BrokerSharingDialog";
import LedgerDialog from "./LedgerDialog";
import SharingPercentDialog from "./SharingPercentDialog";
import { ClientToolDialog, type ToolDrafts } from "./tools/ClientToolDialog";
import type { ToolKind } from "./tools/tools";

/**
 * The account as the list knows it. Its balance of 900.5 is also what the stub reports until a
 * test sets another one.
 */
const account = {
  id: "9",
  receivedId: 9,
  username: "asha",
  name: "",
  balance: 900.5,
  netProfitLoss: 0,
  sharing: 10,
  brokerSharing: 5,
  brokerId: "",
};
const bina = { id: "1", receivedId: 1, username: "bina", name: "Bina" };
const others = [bina, { id: "2", receivedId: 2, username: "chetan", name: "Chetan" }];
/**
 * Shared by all the tests, so their call counts hold only because the mocks are cleared after each
 * one.
 */
const callbacks = { onClose: vi.fn(), reload: vi.fn() };
let sent: Fields[];
let balance: number;
let brokerId: number;

beforeEach(() => {
  balance = account.balance;
  brokerId = 1;
  storeSession({ userType: "1" });
  sent = [];
  // The fields taken out here are left out of the record, which lets toEqual list just what an
  // operation adds. The answer is built at the moment of the request, so a later change of balance
  // or brokerId shows only in the next one.
  stubBackend((operation, { server, id, token, username, ...fields }) => {
    sent.push({ operation, ...fields });
    return { error: false, data: { deposit_current: balance, broker_id: brokerId } };
  });
});
afterEach(() => {
  cleanup();
  emptyDevice();
  // The second argument replaces the whole state instead of merging into it, so no toast of one
  // test can satisfy the next.
  shownToasts.setState([], true);
  vi.clearAllMocks();
  // Needed after the test that fakes the date; otherwise its day would stay in force for the tests
  // that follow.
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

/**
 * Leaves out the reads of the account, which the settle tool makes on opening and some actions
 * make just before they write.
 */
const changesSent = () => sent.filter(({ operation }) => operation !== "single_user");
/**
 * Puts the whole value in with one change event, replacing what was there. The selector keeps
 * other elements with a matching label out of the result.
 */
const type = (label: string | RegExp, value: string) =>
  fireEvent.change(screen.getByLabelText(label, { selector: "input" }), { target: { value } });
const press = (name: string | RegExp) => fireEvent.click(screen.getByRole("button", { name }));
const closed = () => waitFor(() => expect(callbacks.onClose).toHaveBeenCalled());
const toasted = (message: RegExp) =>
  waitFor(() =>
    expect(
      shownToasts
        .getState()
        .map((shown) => shown.message)
        .join(),
    ).toMatch(message),
  );

test.each([
  ["ledger", "remove_balance"],
  ["cash", "remove_khata_balance"],
] as const)("the %s dialog posts whole rupees once", async (book, word) => {
  // The amount of 1,000.50 must send nothing. The amount of 1,000 is sent as the number 1000, and
  // the second press in a row must not post it again, so exactly one request is on record.
  render(<LedgerDialog book={book} account={account} {...callbacks} />);
  type(/Amount/, "1,000.50");
  press("Remove");
  type(/Amount/, "1,000");
  press("Remove");
  press("Remove");
  await closed();
  expect(sent).toEqual([
    { operation: "edit_user_ledger", user_id: 9, type: word, amount: 1000, comment: "" },
  ]);
  expect(callbacks.reload).toHaveBeenCalledOnce();
});

test("an interest deposit needs a rate from the upline's upwards", async () => {
  // With an upline rate of 12, a missing rate is refused with the allowed range, and 12 itself
  // passes: the lower bound is inclusive.
  render(<LedgerDialog book="interest" account={account} uplineRate={12} {...callbacks} />);
  type(/Amount/, "500");
  press("Add");
  await toasted(/between 12% and 99%/);
  type(/Rate/, "12");
  press("Add");
  await closed();
  expect(sent).toMatchObject([{ type: "add_interest_balance", amount: 500, interest_rate: 12 }]);
});

test("a posting without a response names itself, closes the dialog and loads the account again", async () => {
  // A rejected promise stands for a lost connection, where nobody knows whether the posting was
  // made. The toast therefore has to tell the user where to look, and the reload shows what the
  // ledger really holds.
  stubBackend(() => Promise.reject(new TypeError("lost")));
  render(<LedgerDialog book="ledger" account={account} {...callbacks} />);
  type(/Amount/, "500");
  press("Add");
  await closed();
  expect(callbacks.reload).toHaveBeenCalledOnce();
  expect(shownToasts.getState()).toMatchObject([
    {
      message: expect.stringContaining("look at the ledger of asha"),
      detail: "Add 500 to the ledger of asha",
    },
  ]);
});

test("a posting typed behind another stays, and so does its dialog", async () => {
  // Is replaced by the resolver of the pending request once that is made, so the test decides when
  // the response arrives.
  let answer = () => {};
  stubBackend(() => new Promise((resolve) => (answer = () => resolve({ error: false }))));
  render(<LedgerDialog book="ledger" account={account} {...callbacks} />);
  type(/Amount/, "500");
  press("Add");
  // Typed while the posting of 500 is still under way. Its response reloads the account, but
  // closing the dialog now would throw away the 12500.
  type(/Amount/, "12500");
  answer();
  await waitFor(() => expect(callbacks.reload).toHaveBeenCalled());
  expect(screen.getByLabelText(/Amount/)).toHaveProperty("value", "12500");
  expect(callbacks.onClose).not.toHaveBeenCalled();
});

test("only a number within the cap is sent as sharing", async () => {
  // No cap is given, so 100 applies: 100.5 is too high, 1.2.3 and 1%2 are not numbers, and 12.5 %
  // is read as 12.5. Only the last one may reach the backend.
  render(<SharingPercentDialog account={account} {...callbacks} />);
  for (const typed of ["100.5", "1.2.3", "1%2", "12.5 %"]) {
    type("Sharing percentage", typed);
    press("Confirm");
  }
  await closed();
  expect(sent).toEqual([{ operation: "edit_user", user_id: 9, type: "edit_sharing", sharing: 12.5 }]);
});

test("broker sharing above the cap is refused, and any other is sent as text", async () => {
  render(<BrokerSharingDialog account={account} broker={bina} cap={40} {...callbacks} />);
  type("Broker sharing", "07");
  // This would be 70, above the cap of 40, and the toast is awaited before any button is pressed:
  // the refusal comes with the typing. The Confirm that follows must send no change, while 08 goes
  // out with its leading zero.
  type("Broker sharing", "070");
  await toasted(/cannot exceed the master max cap limit of 40%/);
  press("Confirm");
  type("Broker sharing", "08");
  press("Confirm");
  await closed();
  expect(changesSent()).toEqual([
    { operation: "edit_user_broker_sharing", user_id: 9, broker_sharing: "08" },
  ]);
});

test("a share for the broker whom the dialog has named is not given to the next one", async () => {
  render(<BrokerSharingDialog account={account} broker={bina} cap={40} {...callbacks} />);
  type("Broker sharing", "8");
  // The dialog names bina, whose id is 1. From here on the backend reports broker 2, so the read
  // made before the write finds another broker and the share is held back. The reload then brings
  // in the new one.
  brokerId = 2;
  press("Confirm");
  await toasted(/another broker by now/);
  expect(changesSent()).toEqual([]);
  expect(callbacks.reload).toHaveBeenCalledOnce();
});

test("the chosen broker is assigned and reported, never one that the search hides", async () => {
  const onSaved = vi.fn();
  render(<AssignBrokerDialog account={account} brokers={others} onSaved={onSaved} {...callbacks} />);
  press(/Chetan/);
  // The search hides the chosen Chetan, and Submit must be disabled while he is out of sight. Once
  // the search is emptied he can be submitted without being chosen again.
  type(/SEARCH BROKER/, "bina");
  await waitFor(() =>
    expect(screen.getByRole("button", { name: "Submit" })).toHaveProperty("disabled", true),
  );
  type(/SEARCH BROKER/, "");
  await screen.findByText("Chetan");
  press("Submit");
  await closed();
  expect(sent).toMatchObject([
    { user_id: 9, broker_id: 2, broker_username: "chetan", broker_name: "Chetan" },
  ]);
  expect(onSaved).toHaveBeenCalledWith(others[1]);
});

test("Enter chooses the broker that was searched for, and the next Enter assigns it", async () => {
  render(<AssignBrokerDialog account={account} brokers={others} {...callbacks} />);
  const enter = (repeat = false) =>
    fireEvent.keyDown(screen.getByLabelText(/SEARCH BROKER/), { key: "Enter", repeat });
  type(/SEARCH BROKER/, "chet");
  enter();
  expect(screen.getByRole("button", { name: /Chetan/, pressed: true })).toBeTruthy();
  // A key that is held down repeats its event. That must not assign the broker who was chosen by
  // the first press.
  enter(true);
  expect(sent).toEqual([]);
  enter();
  await closed();
  expect(sent).toMatchObject([{ user_id: 9, broker_id: 2 }]);
});

/**
 * The client is among the candidates on purpose, so the copy tool has to leave it out itself.
 * Passing the same drafts to two openings lets the second find what the first has kept.
 */
function openTool(kind: ToolKind, drafts: ToolDrafts = new Map()) {
  render(
    <ClientToolDialog
      kind={kind}
      client={account}
      candidates={[account, ...others]}
      drafts={drafts}
      {...callbacks}
    />,
  );
  // The spaces show which tools trim the password: clear and settle send 246810, reopen sends it
  // with the spaces.
  type(/Transaction Password/, " 246810 ");
}

test.each([
  ["clear", "Confirm Clear", { operation: "user_clear", tpassword: "246810" }],
  [
    "settle",
    "Settle Balance",
    {
      operation: "user_settle_balance",
      amount: "900.5",
      remark: "Extra balance settlement",
      tpassword: "246810",
    },
  ],
  ["reopen", "Confirm Reopen Standing", { operation: "reopen", tpassword: " 246810 " }],
] as const)("the %s tool sends its request and reloads", async (kind, button, fields) => {
  // Settle is confirmed untouched here, so its request carries the proposed balance of 900.5 and
  // the default remark.
  openTool(kind);
  press(button);
  await closed();
  expect(changesSent()).toEqual([{ user_id: 9, ...fields }]);
  expect(callbacks.reload).toHaveBeenCalledOnce();
});

test("today's balance is proposed, and any other amount can be settled", async () => {
  // The list still says 900.5, so the proposed 1000 can only come from the read on opening. The
  // amount typed afterwards differs from the balance and is sent without another read.
  balance = 1000;
  openTool("settle");
  await waitFor(() => expect(screen.getByLabelText("Settlement Amount")).toHaveProperty("value", "1000"));
  type("Settlement Amount", "-200000000");
  press("Settle Balance");
  await toasted(/^Extra balance -200000000 settled for asha$/);
  expect(changesSent()).toMatchObject([{ amount: "-200000000" }]);
});

test("a balance that a colleague has settled meanwhile is not settled again", async () => {
  openTool("settle");
  // Waits for the read on opening, which still reports 900.5. Only then does the balance become 0,
  // so the second read, made on submitting, is the one that differs. After the refusal the reload
  // puts 0 into the untouched amount.
  await waitFor(() => expect(sent).toHaveLength(1));
  balance = 0;
  press("Settle Balance");
  await toasted(/^Nothing was settled: the balance has changed/);
  expect(changesSent()).toEqual([]);
  await waitFor(() => expect(screen.getByLabelText("Settlement Amount")).toHaveProperty("value", "0"));
});

test("a cancelled brokerage edit keeps the chosen dates; those that it proposed go on with the days", () => {
  // Only the date is faked; the timers that waiting and rendering may use go on running.
  vi.useFakeTimers({ toFake: ["Date"], now: new Date("2025-03-10T22:00+05:30") });
  const drafts: ToolDrafts = new Map();
  openTool("brokerage", drafts);
  type("Start Date", "2025-03-03");
  // It is now the next day in India. The start date was chosen by hand and stays at 3 March, while
  // the untouched end date moves from 10 to 11 March.
  vi.setSystemTime(new Date("2025-03-11T08:00+05:30"));
  press("Cancel");
  cleanup();
  openTool("brokerage", drafts);
  expect(screen.getByLabelText("Start Date")).toHaveProperty("value", "2025-03-03");
  expect(screen.getByLabelText("End Date")).toHaveProperty("value", "2025-03-11");
});

test("a super cannot clear a client", async () => {
  // The role is checked before the request is made, so nothing at all may be on record.
  storeSession({ userType: "2" });
  openTool("clear");
  press("Confirm Clear");
  await toasted(/Permission Not Allowed/);
  expect(sent).toEqual([]);
});

test("a copy needs a part and includes targets that the search hides", async () => {
  openTool("copy");
  expect(screen.queryByLabelText("asha")).toBeNull();
  fireEvent.click(screen.getByLabelText("chetan"));
  type("Search users...", "BIN");
  // Chetan is ticked but not listed, so not everything is chosen and the button must not offer to
  // deselect. The same holds below, when the one listed user is ticked too.
  expect(screen.queryByText("Deselect All")).toBeNull();
  fireEvent.click(screen.getByLabelText("bina"));
  press("Copy Selected");
  await toasted(/at least one copy option/);
  fireEvent.click(screen.getByLabelText("Only Margin"));
  expect(screen.queryByText("Deselect All")).toBeNull();
  press("Copy Selected");
  await closed();
  // The targets come in the order in which they were ticked, the hidden one included.
  expect(sent).toMatchObject([
    { source_user_id: 9, target_user_ids: [2, 1], copy_margin: true, copy_broker: false },
  ]);
});

test("selecting all that a search lists says whom it deselects", async () => {
  openTool("copy");
  fireEvent.click(screen.getByLabelText("chetan"));
  type("Search users...", "bin");
  // The button works on the rows listed at that moment. Pressed before the list has narrowed, it
  // would choose both users and drop nobody.
  await waitFor(() => expect(screen.queryByLabelText("chetan")).toBeNull());
  press("Select All");
  await toasted(/Only the listed users/);
  expect(shownToasts.getState()[0]?.detail).toBe("Not any more: CHETAN");
  press("Deselect All");
  expect(screen.getByText(/0 selected/)).toBeTruthy();
});
