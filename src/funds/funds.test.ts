/*
 * Checks the rules for deposits, withdrawals and bank accounts at their edges: what the readers
 * make of loosely typed rows, what the form checks refuse and what the actions send. Pure
 * functions are called directly, while the actions run against a stubbed backend or fetch, after
 * storeSession has set up who is acting. Session and globals are reset after each test, so that
 * neither reaches the next one.
 */
import { afterEach, expect, test, vi } from "vitest";
import { stubBackend } from "@/core/api/testing";
import { emptyDevice, storeSession } from "@/core/session/testing";
import { createBankAccount, toggleBankStatus } from "./banks/actions";
import { checkBankForm, EMPTY_BANK_FORM, ownerFields } from "./banks/bank-form";
import { readBanks } from "./banks/payment-bank";
import { addDeposit } from "./deposit/actions";
import { buildUpiLink } from "./deposit/payment";
import { decideDeposit, decideWithdrawal } from "./requests/actions";
import { readDeposits, readWithdrawals } from "./requests/fund-request";
import { addWithdrawal } from "./withdrawal/actions";
import {
  checkPayoutDetails,
  checkWithdrawalAmount,
  EMPTY_PAYOUT,
  readUserBalance,
} from "./withdrawal/payout";

afterEach(() => {
  emptyDevice();
  vi.unstubAllGlobals();
});

const NO_PARENTS = { admin: "", super: "", master: "", broker: "" };

// The id keeps its @, but &, = and # are escaped, so an id cannot add parameters of its own to the
// link. An empty name becomes Payee. The last name is half of a surrogate pair, on which
// encodeURIComponent would throw; it is expected as the replacement character, %EF%BF%BD.
test.each([
  ["a.b-c_1@upi", "A B", "pa=a.b-c_1@upi&pn=A%20B"],
  ["x@upi&am=1#", "R&D ₹", "pa=x@upi%26am%3D1%23&pn=R%26D%20%E2%82%B9"],
  ["x@upi", "", "pa=x@upi&pn=Payee"],
  ["x@upi", "\ud83d", "pa=x@upi&pn=%EF%BF%BD"],
])("the payment link for %s, %j", (upiId, accountName, payee) => {
  expect(buildUpiLink({ upiId, accountName, bank: "" }, 500)).toBe(
    `upi://pay?${payee}&am=500.00&tn=Deposit%20to%20trading%20account&cu=INR`,
  );
});

test("a deposit's UTR is sent as typed in the form and as ASCII in the header", async () => {
  const fetched = vi.fn(async (_url: string, _init: RequestInit) => Response.json({ error: "False" }));
  vi.stubGlobal("fetch", fetched);
  storeSession();
  await addDeposit({ amount: "500.50", utr: "₹1\t2", bankId: "3", proof: new File(["x"], "proof.png") });
  // If fetch was never called, the empty object lets the expectations below fail instead of the
  // destructuring.
  const { headers, body } = fetched.mock.lastCall?.[1] ?? {};
  // The rupee sign becomes its three UTF-8 bytes, %E2%82%B9, and the tab is dropped, which leaves
  // "12" behind it. The form below keeps the text untouched.
  expect(headers).toMatchObject({ amount: "500.50", bank_id: "3", utr: "%E2%82%B912" });
  expect([...(body as FormData).keys()]).toEqual(["image", "amount", "utr", "bank_id"]);
  expect((body as FormData).get("utr")).toBe("₹1\t2");
});

// The third session has the user type that decides successfully in the next test, so the invester
// key alone makes the difference.
test.each<Record<string, string>>([{ userType: "0" }, { userType: "5" }, { userType: "3", invester: "1" }])(
  "%j cannot decide on a deposit",
  async (keys) => {
    storeSession(keys);
    const [deposit] = readDeposits({ deposit: [{ id: 17 }] }).rows;
    // Should no row be read, the expression is undefined rather than a promise and the expectation
    // fails, so an empty list cannot pass.
    await expect(deposit && decideDeposit(deposit, "approve", "secret")).rejects.toThrow("cannot do this");
  },
);

test("a decision returns the ids in the type in which they came", async () => {
  const sent: unknown[] = [];
  const data = [{ id: 3, status: 1 }];
  // Each operation names its id differently, so the first one present is recorded. Loads of the
  // bank list are skipped, as only the changes count here.
  stubBackend((operation, { payment_id, withdrawal_id, bank_id, user_id }) => {
    if (operation !== "load_bank_account") sent.push([payment_id ?? withdrawal_id ?? bank_id, user_id]);
    return { error: "False", data };
  });
  storeSession({ userType: "3" });
  const [deposit] = readDeposits({ deposit: [{ id: 17, payment_id: "P1", user_id: 5 }] }).rows;
  if (deposit) await decideDeposit(deposit, "approve", "secret");
  const withdrawal = [{ id: 1, withdrawal_id: "70", user_id: "5" }, { id: 2 }];
  for (const row of readWithdrawals({ withdrawal }).rows) await decideWithdrawal(row, "reject", "secret");
  for (const bank of readBanks({ data }).banks) await toggleBankStatus(bank, "secret");
  // The deposit is sent under its own id 17 and not under "P1". "70" stays a string, the row
  // without a withdrawal_id falls back to its id 2 with an empty user id, and the bank goes out
  // with "7", which its row does not contain.
  expect(sent).toEqual([
    [17, 5],
    ["70", "5"],
    [2, ""],
    [3, "7"],
  ]);
});

// A zero balance has its own message even for a valid amount, and an unknown balance refuses like
// one that is too small.
test.each([
  ["150.5", 150.75, undefined],
  ["151", 150.75, "Insufficient balance"],
  ["99.99", 150.75, "Minimum withdrawal amount is 100"],
  ["", 150.75, "Minimum withdrawal amount is 100"],
  ["100", 0, "Withdrawal is not allowed. Your balance is 0."],
  ["100", undefined, "Insufficient balance"],
])("withdrawing %j of %s", (typed, balance, error) => {
  expect(checkWithdrawalAmount(typed, balance)).toBe(error);
});

test("the whole balance can be withdrawn, however the backend has added it up", () => {
  // The sum falls a trillionth short of 5000, so a plain comparison would refuse the full amount.
  const { balance } = readUserBalance({ balance: "4999.999999999999" });
  expect(checkWithdrawalAmount("5000", balance)).toBeUndefined();
});

/**
 * A bank payout that passes every check; each case below overrides only what it is about.
 */
const PAYOUT = {
  ...EMPTY_PAYOUT,
  holder: "A",
  accountNumber: "123456789",
  ifsc: "HDFC0001234",
  bankName: "B",
};

// Only the first problem is reported: with a short account number and no holder, the number's
// message wins. Blanks around a code are accepted, while a name of blanks counts as missing.
test.each([
  [{}, undefined],
  [{ ifsc: " hdfc0001234 " }, undefined],
  [{ accountNumber: "12345678", holder: "" }, "Account number should be 9-18 digits"],
  [{ holder: " " }, "Please enter account holder name"],
  [{ ifsc: "HDFC000123" }, "IFSC code should be 11 characters"],
  [{ method: "upi", upi: " " }, "Please enter your UPI ID"],
  [{ method: "upi", upi: "asha" }, "Please enter a valid UPI ID (e.g., example@upi)"],
] as const)("payout details %j", (changes, error) => {
  expect(checkPayoutDetails({ ...PAYOUT, ...changes })?.[0]).toBe(error);
});

test("a pasted IFSC code is sent whole, in capitals and without blanks", async () => {
  const sent: unknown[] = [];
  // The two actions send the code under different names, and either one ends up in the list.
  stubBackend((_, { ifsc, ifscCode }) => {
    sent.push(ifsc ?? ifscCode);
    return { error: "False" };
  });
  storeSession({ userType: "3" });
  const pasted = " hdfc0001234 ";
  await addWithdrawal({ ...PAYOUT, ifsc: pasted });
  await createBankAccount({ ...EMPTY_BANK_FORM, ifscCode: pasted }, NO_PARENTS);
  expect(sent).toEqual(["HDFC0001234", "HDFC0001234"]);
});

test("support contacts cannot change where their links lead", () => {
  const { channels } = readUserBalance({ whatsapp: "+91 98/../x", telegram: "../a?b", cs: "null" });
  // Only the digits of a phone number remain, the slash and question mark of a Telegram name are
  // escaped into one path segment, and the text "null" gives no contact at all.
  expect(channels.map(({ href }) => href)).toEqual(["https://wa.me/9198", "https://t.me/..%2Fa%3Fb"]);
});

// The acting account, id 9, fills its own level. Levels above it are null and those below come
// from the choice, so role 2 gives null, "9" and the chosen "3". user_id equals the master's id in
// each case.
test.each([
  [0, { admin: "1", super: "2", master: "3" }, ["1", "2", "3"]],
  [2, { master: "3" }, [null, "9", "3"]],
  [3, {}, [null, null, "9"]],
] as const)(
  "a bank added by role %i belongs to a master",
  (role, chosen, [admin_id, super_id, master_id]) => {
    expect(ownerFields({ id: "9", role }, { ...NO_PARENTS, ...chosen })).toEqual({
      user_id: master_id,
      admin_id,
      super_id,
      master_id,
    });
  },
);

test("the bank form reports all its errors at once", () => {
  // The name consists of a blank and the number has one digit too many; both count along with the
  // fields left empty.
  const errors = checkBankForm({ ...EMPTY_BANK_FORM, accountName: " ", accountNumber: "1".repeat(19) });
  expect(Object.values(errors).filter(Boolean)).toHaveLength(5);
  expect(errors.accountNumber).toBe("Account number should be 9-18 digits");
});

test("rows are read under their alternative names", () => {
  const { banks } = readBanks({
    data: [{ status: "7", qr_code: "javascript:x", admin: "ravi", super: "0" }],
  });
  // An address with a script scheme is not taken as a picture, a parent of "0" means none, and a
  // status that is not known is kept as "unknown" instead of failing.
  expect(banks).toMatchObject([
    { status: "unknown", qrPicture: "", chain: { admin: { username: "ravi" }, super: { username: "" } } },
  ]);
  const withdrawal = [
    { id: 1, withdrawal_id: 70, status: "0", account_name: "A" },
    { id: 2, status: "SUCCESS", upi: "a@b" },
    { id: 3 },
  ];
  // The key comes from id while the shown id prefers withdrawal_id, hence "1" and 70 in the first
  // row. An account name marks a bank payout, a UPI address the other kind.
  expect(readWithdrawals({ withdrawal }).rows).toMatchObject([
    { key: "1", id: 70, status: "pending", isBankPayout: true },
    { id: 2, status: "success", upiId: "a@b", isBankPayout: false },
    { status: "unknown" },
  ]);
});
