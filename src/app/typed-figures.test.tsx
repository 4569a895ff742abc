/*
 * Types figures into the application's forms key by key, sends them, and checks what the request
 * carries or that none goes out. FORMS tells for a form how to render it, find its field, send it
 * and read the figure from the request. The table at the end pairs these forms with typed texts
 * and expected values. A stubbed fetch answers the reads and collects in sent the requests that
 * change data, which is what the test compares.
 */
import { act, cleanup, fireEvent, render, screen } from "@testing-library/react";
import { type ReactNode, Suspense } from "react";
import { MemoryRouter } from "react-router";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import BrokerSharingDialog from "@/accounts/dialogs/BrokerSharingDialog";
import LedgerDialog from "@/accounts/dialogs/LedgerDialog";
import SharingPercentDialog from "@/accounts/dialogs/SharingPercentDialog";
import { ClientToolDialog } from "@/accounts/dialogs/tools/ClientToolDialog";
import type { ToolKind } from "@/accounts/dialogs/tools/tools";
import OptionSellMargin from "@/admin/sell-margin/OptionSellMargin";
import { BulkEditor } from "@/admin/symbols/bulk/BulkEditor";
import { BULK_FORMS } from "@/admin/symbols/bulk/forms";
import { RULE_FORMS, RuleEditor } from "@/admin/symbols/RuleEditor";
import { mergeSymbolParams, type SymbolParams } from "@/admin/symbols/rows";
import { type AnswerOf, changesData, type Operation } from "@/core/api/contract";
import type { Fields } from "@/core/read";
import { STAFF } from "@/core/roles";
import { SEGMENTS, type Segment } from "@/core/segments";
import { emptyDevice, storeSession } from "@/core/session/testing";
import { shownToasts } from "@/core/toast";
import { CashVoucherForm } from "@/finance/books/cash/CashVoucherForm";
import { LedgerEntryForm } from "@/finance/books/ledger/LedgerEntryForm";
import { readDivision } from "@/finance/sharing/panel/division";
import { SharingBrokerForm } from "@/finance/sharing/panel/SharingBrokerForm";
import Deposit from "@/funds/deposit/Deposit";
import Withdrawal from "@/funds/withdrawal/Withdrawal";
import { readAccountDetail } from "@/workspace/account/detail";
import { type Settings, SettingsContext } from "@/workspace/settings/context";
import { DollarRateSection } from "@/workspace/settings/DollarRateSection";
import { type DialogName, SettingsDialog } from "@/workspace/settings/dialogs/SettingsDialog";
import { RiskSettings } from "@/workspace/settings/RiskSettings";

// Without a factory, Vitest uses a mock from a __mocks__ folder beside the module, or else mocks
// its exports automatically. The call is hoisted above the imports, so the forms already see the
// mock.
vi.mock("@/core/ui/breakpoints");

const NSE = SEGMENTS[0] as Segment;
/**
 * Answers by operation, for forms that read something before they can be filled in. The stored
 * margin of 30,000 matters to the table below: typing the same figure sends nothing, and 35,000
 * does. The satisfies clause checks the answers against the contract, while the wider type allows
 * a lookup by any string.
 */
const READS: Record<string, object> = {
  single_user: { data: { deposit_current: 900 } },
  sharing_broker_list: { can_edit: true },
  load_user_balance: { balance: 5000 },
  load_bank_account: { data: [{ id: 3, bank: "River Bank" }] },
  option_sell_margin_get: {
    underlyings: { fo: ["NIFTY"] },
    rows: [{ type: "fo", underlying: "NIFTY", symbol_id: "0", margin: 30_000 }],
  },
} satisfies { [O in Operation]?: AnswerOf<O> };
/**
 * Bodies of the changing requests of the current test, in the order sent.
 */
let sent: Fields[];

beforeEach(() => {
  storeSession({ id: "1", userType: "1" });
  sent = [];
  // The operation is the last segment of the address. A JSON body holds its fields under data,
  // while form data, as used for uploads, is flattened into an object; a repeated name would keep
  // its last value only.
  vi.stubGlobal("fetch", async (address: string, { body }: { body: string | FormData }) => {
    const operation = address.split("/").at(-1) ?? "";
    const data = typeof body === "string" ? JSON.parse(body).data : Object.fromEntries(body);
    // Reads are left out, so a form that loads its own data still counts as having sent nothing.
    if (changesData(operation as Operation, data)) sent.push(data);
    // For an operation that is not in READS the spread adds nothing, and the answer is the bare
    // error member.
    return Response.json({ error: "False", ...READS[operation] });
  });
});
// The stored session and the toasts live outside the rendered tree, so unmounting alone would
// carry them into the next test.
afterEach(() => {
  cleanup();
  emptyDevice();
  shownToasts.setState([], true);
  vi.unstubAllGlobals();
});

const none = () => {};
const frame = { onClose: none };
const client = readAccountDetail({ id: 7, username: "asha", type: 4, b_nse: 0.05 });
const row = { ...client, name: "", sharing: 1, brokerSharing: 1, balance: 900, netProfitLoss: 0 };
const NO_BROKER = { id: "", username: "", name: "" };
const book = { account: { id: "7", name: "asha", role: "" }, roles: STAFF };
const loaded = { account: client, upline: undefined, brokers: [] };
const open = { ...loaded, apply: none, reload: async () => {}, readAgain: async () => loaded };
const settings = { ...open, permissions: { can: () => true }, openDialog: none } as unknown as Settings;
const [symbol] = mergeSymbolParams(NSE, [{ id: 1, symbol: "GOLD", margin: 40 }], []) as [SymbolParams];
const target = { accountId: "7", username: "asha", segment: NSE };

/**
 * The dialog takes either a name or a whole segment; the margin entry below passes the segment.
 * All permissions are granted, so a missing right is never why a request fails to appear.
 */
const setting = (dialog: DialogName | Segment) => (
  <SettingsDialog dialog={dialog} open={open} can={() => true} onClose={none} />
);
const tool = (kind: ToolKind) => (
  <ClientToolDialog kind={kind} client={row} candidates={[]} drafts={new Map()} reload={none} {...frame} />
);
const inTab = (section: ReactNode) => <SettingsContext value={settings}>{section}</SettingsContext>;

const press = (name: string | RegExp) => fireEvent.click(screen.getByRole("button", { name }));
/**
 * Sets the whole text in one edit. It serves the fields around the tested figure, which itself
 * goes through typeKeys.
 */
const fill = (label: string | RegExp, value: string) =>
  fireEvent.change(screen.getByLabelText(label), { target: { value } });

interface Form {
  view: ReactNode;
  label: string | RegExp;
  /** The request's member that carries the figure. */
  member: string;
  /** How the form is sent; by default with Enter. */
  send?: () => unknown;
}

/**
 * The satisfies clause checks the entries and still keeps their names, from which the table below
 * takes its type. The views are created when the module loads, so the helpers called here must
 * stand above. The functions sendDeposit and sendWithdrawal are named before they are written,
 * which works only while they remain function declarations.
 */
const FORMS = {
  sharing: {
    view: <SharingPercentDialog account={row} reload={none} {...frame} />,
    label: "Sharing percentage",
    member: "sharing",
  },
  brokerSharing: {
    view: <BrokerSharingDialog account={row} broker={NO_BROKER} cap={40} reload={none} {...frame} />,
    label: "Broker sharing",
    member: "broker_sharing",
  },
  ledger: {
    view: <LedgerDialog book="ledger" account={row} reload={none} {...frame} />,
    label: "Enter Amount",
    member: "amount",
    send: () => press("Add"),
  },
  interestRate: {
    view: <LedgerDialog book="interest" account={row} uplineRate={1} reload={none} {...frame} />,
    label: /^Daily Interest Rate/,
    member: "interest_rate",
    // The amount is filled in here, so that a missing amount cannot be what stops the request and
    // the rate alone decides.
    send() {
      fill(/Amount/, "500");
      press("Add");
    },
  },
  settlement: {
    view: tool("settle"),
    label: "Settlement Amount",
    member: "amount",
    send: () => sendTool("Settle Balance"),
  },
  brokerage: {
    view: tool("brokerage"),
    label: "New Brokerage Rate",
    member: "brokerage",
    send: () => sendTool("Update Brokerage"),
  },
  autoSquareOff: {
    view: setting("autoSquareOff"),
    label: "Enter New Percentage",
    member: "auto_sq_percentage",
  },
  userLimit: { view: setting("user_limit"), label: "User Limit", member: "user_limit" },
  depositLimit: { view: setting("deposit_limit"), label: "Deposit Limit", member: "deposit_limit" },
  margin: { view: setting(NSE), label: /^Margin/, member: "margin" },
  lossLimit: { view: inTab(<RiskSettings />), label: "New LOSS LIMIT", member: "loss_limit" },
  closingTime: { view: inTab(<RiskSettings />), label: "New SQ-OFF TIME", member: "sq_time" },
  dollarRate: { view: inTab(<DollarRateSection />), label: "New dollar rate", member: "dollar_rate" },
  ledgerEntry: { view: <LedgerEntryForm {...book} />, label: /^Amount/, member: "amount" },
  cashVoucher: {
    view: <CashVoucherForm {...book} />,
    label: "Cash Amount",
    member: "amount",
    send: () => press("CASH IN"),
  },
  sharingBroker: {
    view: <SharingBrokerForm ownerId="7" division={readDivision({ can_edit: true })} {...frame} />,
    label: /^Share %/,
    member: "percent",
  },
  deposit: { view: <Deposit />, label: "Enter Amount", member: "amount", send: sendDeposit },
  withdrawal: { view: <Withdrawal />, label: "Enter Amount", member: "amount", send: sendWithdrawal },
  sellMargin: { view: <OptionSellMargin />, label: /^NIFTY/, member: "margin" },
  symbolRule: {
    view: <RuleEditor form={RULE_FORMS.own} target={target} row={symbol} onSaved={none} {...frame} />,
    label: "Only SQ Day",
    member: "only_sq_day",
  },
  symbolMargin: {
    view: <RuleEditor form={RULE_FORMS.client} target={target} row={symbol} onSaved={none} {...frame} />,
    label: "Margin Buy",
    member: "margin_buy",
  },
  bulkQuantity: {
    view: <BulkEditor form={BULK_FORMS.own} target={target} rows={[symbol]} onSaved={none} {...frame} />,
    label: "Min Qty of GOLD",
    member: "min_qty",
    send: () => press(/^Update/),
  },
  bulkMargin: {
    view: <BulkEditor form={BULK_FORMS.own} target={target} rows={[symbol]} onSaved={none} {...frame} />,
    label: "Margin of GOLD",
    member: "margin",
    send: () => press(/^Update/),
  },
} satisfies Record<string, Form>;

/**
 * The password goes in after the figure was typed, so a request that stays away is not due to an
 * empty password field.
 */
function sendTool(button: string) {
  fill(/Transaction Password/, "246810");
  press(button);
}

/** Presses, and gives the form time for a request of its own. */
const pressAndWait = (name: string | RegExp) =>
  act(async () => {
    press(name);
    // Waiting inside act lets the state changes of the answer be applied before the caller looks
    // for the next step.
    await new Promise((done) => setTimeout(done, 20));
  });

async function sendWithdrawal() {
  await pressAndWait("Continue");
  // A refused amount keeps the form at its first step, so the method heading is absent and the
  // function ends with nothing sent. That is the expected end for "1500,50", and queryByText is
  // needed because getByText would throw there. With "1,500.50" the steps go on to the payout.
  if (!screen.queryByText("Select Withdrawal Method")) return;
  press(/^UPI/);
  fill(/^UPI ID/, "asha@bank");
  press("Confirm Payout");
}

async function sendDeposit() {
  press("Continue");
  // As in the withdrawal, a refused amount ends here. The bank pressed next comes from the
  // load_bank_account answer in READS.
  if (!screen.queryByText("Select Payment Bank")) return;
  await pressAndWait(/River Bank/);
  press("I've Transferred");
  fill(/^UTR/, "412345678901");
  fireEvent.change(screen.getByLabelText(/^Payment Proof/), {
    target: { files: [new File(["x"], "a.png")] },
  });
  // The file is taken over asynchronously, so submitting before its name appears could send the
  // form without the proof.
  await screen.findByText("a.png");
  press("Submit Deposit");
}

/** Each key is an edit of the text that the field then holds, as in a browser. */
function typeKeys(field: HTMLInputElement, keys: string) {
  // Clears a prefilled figure, which would otherwise become the start of the typed one.
  fireEvent.change(field, { target: { value: "" } });
  // The value is read from the field again for each key, because the form may have refused or
  // rewritten the last one. With the cap of 40, the text "45" arrives as "4" and then "45";
  // setting the whole text at once would skip the first step, in which the form has a valid
  // figure.
  for (const key of keys) fireEvent.change(field, { target: { value: field.value + key } });
}

/**
 * Marks rows in which no changing request may go out. A request that merely lacks the member would
 * give [undefined], which does not equal the expected empty list.
 */
const NOTHING = undefined;

// The type of the expected value counts: the ledger entry sends the number 1500.5, the loss limit
// the text "1500.50" with its last zero. Commas are accepted as grouping, also in the Indian form,
// so "1,00,000" gives 100000. A comma in the place of a decimal point must stop the request, since
// dropping it would turn "1500,50" into 150050.
test.each<[keyof typeof FORMS, string, unknown]>([
  ["sharing", "7,5", NOTHING],
  ["sharing", "7.5", 7.5],
  ["sharing", "-7", NOTHING],
  ["brokerSharing", "7,5", NOTHING],
  ["brokerSharing", "7.5", NOTHING],
  ["brokerSharing", "07", "07"],
  // The field keeps the 4, which nobody meant.
  ["brokerSharing", "45", NOTHING],
  ["ledger", "1500,50", NOTHING],
  ["ledger", "12.50", NOTHING],
  ["ledger", "1,00,000", 100_000],
  ["ledger", "1000000000", NOTHING],
  ["interestRate", "1,5", NOTHING],
  ["interestRate", "1.5", NOTHING],
  ["interestRate", "15", 15],
  ["settlement", "0,5", NOTHING],
  ["settlement", "-1,250.50", "-1250.5"],
  ["brokerage", "0,5", NOTHING],
  ["brokerage", "1,250", 1250],
  ["autoSquareOff", "7,5", NOTHING],
  ["autoSquareOff", "150", NOTHING],
  ["autoSquareOff", "07", "7%"],
  ["userLimit", "1,5", NOTHING],
  ["userLimit", "1,250", 1250],
  ["depositLimit", "1500,50", NOTHING],
  ["depositLimit", "5,00,000", 500_000],
  ["margin", "0,5", NOTHING],
  ["margin", "1,250", 1250],
  ["lossLimit", "1500,50", NOTHING],
  ["lossLimit", "1,500.50", "1500.50"],
  ["lossLimit", "5 000", NOTHING],
  ["closingTime", "15:20", "15:20"],
  ["dollarRate", "84,5", NOTHING],
  ["dollarRate", "84.5", 84.5],
  ["ledgerEntry", "1500,50", NOTHING],
  ["ledgerEntry", "1,500.50", 1500.5],
  ["cashVoucher", "1500,50", NOTHING],
  ["cashVoucher", "1,500.50", 1500.5],
  ["sharingBroker", "2,5", NOTHING],
  ["sharingBroker", "2.5", "2.5"],
  ["deposit", "1500,50", NOTHING],
  ["deposit", "1,500.50", "1500.50"],
  ["withdrawal", "1500,50", NOTHING],
  ["withdrawal", "1,500.50", 1500.5],
  ["sellMargin", "0,5", NOTHING],
  ["sellMargin", "30,000", NOTHING],
  ["sellMargin", "35,000", "35000"],
  ["symbolRule", "0,5", NOTHING],
  ["symbolRule", "1,250", 1250],
  ["symbolMargin", "0,5", NOTHING],
  ["symbolMargin", "1,250", 1250],
  ["symbolMargin", "10%", "10%"],
  ["bulkQuantity", "0,5", NOTHING],
  ["bulkQuantity", "1,250", 1250],
  ["bulkMargin", "0,5", NOTHING],
  ["bulkMargin", "1,250", 1250],
])("%s: %s typed key by key sends %j", async (name, keys, figure) => {
  // The annotation widens the entry to Form, as not every entry has a send member.
  const { view, label, member, send }: Form = FORMS[name];
  render(
    <MemoryRouter>
      <Suspense>{view}</Suspense>
    </MemoryRouter>,
  );
  // The field may appear only after a read has been answered, hence the waiting query. The
  // selector leaves out other elements that carry the same label.
  const field = await screen.findByLabelText<HTMLInputElement>(label, { selector: "input" });
  typeKeys(field, keys);
  if (send) await send();
  else if (field.form) fireEvent.submit(field.form);
  // That nothing is sent cannot be waited for, so a late request gets 20 ms to show up in sent. An
  // expected figure is polled for until exactly one request has been recorded.
  if (figure === NOTHING) await new Promise((done) => setTimeout(done, 20));
  else await vi.waitFor(() => expect(sent).toHaveLength(1));
  expect(sent.map((data) => data[member])).toEqual(figure === NOTHING ? [] : [figure]);
});
