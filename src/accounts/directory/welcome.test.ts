/*
 * Checks the text of the staff and client welcome messages, and the loading of missing terms
 * before a copy. The clipboard is replaced by a mock that reports success, so the copied text can
 * be read from its last call. Each test stores the session it needs, and the session and global
 * stubs are cleared after each one.
 */
import { afterEach, expect, test, vi } from "vitest";
import type { AccountFields } from "@/core/api/records";
import { stubBackend } from "@/core/api/testing";
import { copyText } from "@/core/device/clipboard";
import { emptyDevice, storeSession } from "@/core/session/testing";
import { readAccountRow } from "./account-row";
import { cardWelcome, clientWelcome, copyWelcomeMessage, shortWelcome } from "./welcome";

vi.mock("@/core/device/clipboard", () => ({ copyText: vi.fn(async () => true) }));
// Only the passwords are replaced; the other settings stay real, since the messages also print
// brand values.
vi.mock("#settings", async (original) => {
  const { default: settings } = await original<{ default: object }>();
  return { default: { ...settings, accountPasswords: { general: "common1", HALV22: "halv1" } } };
});
afterEach(() => {
  emptyDevice();
  vi.unstubAllGlobals();
});

const account = (fields: AccountFields = {}) =>
  readAccountRow({ id: 9, username: "ravi", name: "", ...fields });

test("the staff forms print the general password and the brand's address", () => {
  storeSession({ server: "HALV22" });
  expect(shortWelcome(account(), "Master")).toBe(
    "\nWelcome To Velmora\n\nName :   \nMaster User Username : ravi\nMaster User Password : common1\n\nPlatform: https://velmora.example",
  );
  expect(cardWelcome(account(), "Super")).toContain(
    "Name : ravi  \nSuper Username : ravi\nPassword : common1\n",
  );
});

// The server name matches despite spaces and lower case. A server without its own entry falls back
// to the general password.
test.each([
  [" halv22 ", "halv1"],
  ["TORVANE", "common1"],
])("a client of %j gets the password %s", (server, password) => {
  storeSession({ server });
  expect(clientWelcome(account(), {})).toContain(`Password : ${password}\n`);
});

// The segments print in the fixed order of the terms, not in the order of the fields, and `sgx: 2`
// is left out because only 1 means enabled. A balance of 99999.5 is rounded to 100000 and grouped
// the Indian way as 1,00,000.
test.each<[AccountFields, string]>([
  [{}, "Exchanges\nNo Exchange Enabled\n\n🌐 Auto SQ.OFF : ❌ Disabled \n"],
  [{ auto_sq: "1" }, "✅ Enabled \n"],
  [
    { options: 1, b_options: "0.50", nse: "1", b_nse: 20, mcx: 1, lot_volume: 0, b_mcx_lot: "", sgx: 2 },
    "• NSE-FUTURE → Brokerage: 20\n• MCX-FUTURE → Brokerage: 0 (Lot wise)\n• NSE-OPTIONS → Brokerage: 0.50\n\n",
  ],
  [{ mcx: 1, lot_volume: null, b_mcx_lot: 40 }, "40 (Lot wise)"],
  [{ mcx: 1, lot_volume: 1, b_mcx_lot: 40, b_mcx_volume: 15 }, "15 (Volume wise)"],
  [{ mcx: 1, b_mcx_lot: 40, b_mcx_volume: 0 }, "40 (Volume wise)"],
  [{ deposit_total: "99999.5 INR" }, "Balance : 1,00,000\n"],
  [{ deposit_total: "none" }, "Balance : 0\n"],
])("the client form of %j", (fields, expected) => {
  const row = account(fields);
  expect(clientWelcome(row, row.readTerms())).toContain(expected);
});

test("missing terms are loaded before the copy, and a failed request does not stop it", async () => {
  storeSession({ userType: "3" });
  const backend = vi.fn(() => ({ data: { nse: 1, b_nse: 7, tpassword: "s3cret" } }));
  stubBackend(backend);
  // The mock may have received a promise or plain text, and the async function unwraps either.
  const copied = async () => vi.mocked(copyText).mock.lastCall?.[0];

  // Zeros count as known terms, so no request is needed.
  await copyWelcomeMessage(account({ nse: 0, mcx: 0, auto_sq: 0 }));
  expect(backend).not.toHaveBeenCalled();

  // `nse` is absent here, which is enough to trigger the request. The answer's `tpassword` must
  // not reach the message.
  await copyWelcomeMessage(account({ mcx: 0, auto_sq: 0 }));
  expect(await copied()).toContain("NSE-FUTURE → Brokerage: 7");
  expect(await copied()).not.toContain("s3cret");

  // With the backend offline, the message is built from the row alone, and the missing rate prints
  // as 0.
  stubBackend(() => Promise.reject(new TypeError("offline")));
  await copyWelcomeMessage(account({ sgx: 1 }));
  expect(await copied()).toContain("SGX → Brokerage: 0");
});
