/*
 * Checks what uplines and the owner administer, such as sell margins, symbol terms, closing rates
 * and market hours, by its effect on a client's orders and positions. All tests share one broker
 * with a frozen market, so what one sets stays for the next. Each therefore works on a symbol of
 * its own, and a new test should do the same.
 */
import { afterAll, beforeAll, expect, test } from "vitest";
import writeExcelFile from "write-excel-file/node";
import { record, records } from "../../src/core/read.ts";
import { marketOf } from "../market/market-of.ts";
import { TRANSACTION_PASSWORD as tpassword } from "../seeds/accounts.ts";
import { startTestBroker, type TestBroker } from "../testing.ts";
import { book } from "./books.ts";

let broker: TestBroker;

beforeAll(async () => {
  broker = await startTestBroker(undefined, { ticksPerSecond: 0 });
});
afterAll(() => broker.close());

/**
 * Takes the first search result, so the search must be narrow enough to put the wanted contract on
 * top. The returned order function sends one unit and gives back only the message; type "0" buys
 * and "1" sells.
 */
async function clientOf(search: string) {
  const send = await broker.login("client");
  const [found] = records((await send("search_watchlist", { search })).symbol);
  const { symbol_id } = record(found);
  const order = async (type: "0" | "1") =>
    (await send("buy_sell", { symbol_id, type, buy_sell: 0, qty_order: "1" })).message;
  return { send, symbol_id, order };
}

test("an option is sold only with a margin: the strike's before the underlying's, the nearest upline's first", async () => {
  const { symbol_id, order } = await clientOf("INDIA50 24300 PE");
  const master = await broker.login("master");
  const set = (id: unknown, margin: string) =>
    master("option_sell_margin_set", { type: "fo", underlying: "INDIA50", symbol_id: id, margin });
  // Clearing the underlying's margin first makes the refusal independent of what the broker starts
  // with.
  await set("0", "");
  expect(await order("1")).toContain("no sell margin");
  await set("0", "1000");
  // The strike now has its own margin beside the 1,000 of the underlying, and the refusal shows
  // which of the two was used. Brokerage is added to the needed sum, so the pattern stops before
  // the last digits.
  await set(symbol_id, "90000000");
  expect(await order("1")).toMatch(/^Insufficient margin: 9,00,00,0/);
  // A zero removes the strike's margin rather than making the sale free: the order goes through on
  // the underlying's 1,000, whereas a margin of 0 would be refused.
  await set(symbol_id, "0");
  expect(await order("1")).toContain("executed");
});

test("terms hold for all expiries of a name, those of a bulk edit for one contract alone", async () => {
  const [admin, client] = [await broker.login("admin"), await broker.login("client")];
  // Two expiries under one display name, needed to tell a rule for the name from a rule for one
  // contract.
  const [near, far] = marketOf(broker.broker)
    .instruments.filter(({ record }) => record.type === "mcx" && record.symbol_display === "LEAD")
    .map(({ record }) => record);
  const inForce = async () => {
    const answers = [near, far].map((lead) => client("symbol_qty", { symbol_id: lead?.symbol_id }));
    return (await Promise.all(answers)).map(({ data }) => data);
  };
  const lead = { symbol: "LEAD", type: "mcx", block: 1 };
  // The name's rule blocks both expiries. The next call gives a minimum of 5 to the far one alone,
  // which must keep the block as well.
  await admin("edit_user_symbols", lead);
  await admin("edit_symbols", { symbol: "LEAD", symbol_id: far?.symbol_id, min_qty: 5 });
  expect(await inForce()).toMatchObject([
    { block: 1, min_qty: near?.min_qty },
    { block: 1, min_qty: 5 },
  ]);
  // The first rule that fits a contract holds.
  expect((await admin("user_symbols")).usersymbol).toMatchObject([
    { symbol: far?.symbol, block: 1, min_qty: 5 },
    { symbol: "LEAD", block: 1 },
  ]);
  expect(await admin("edit_symbols", { symbol: "LEAD", exchange: "MCX-FUTURE" })).toMatchObject({
    error: "True",
  });

  // A later edit for the whole name also replaces the minimum of 5 that the far contract had to
  // itself.
  await admin("edit_user_symbols", { ...lead, min_qty: 7 });
  expect(await inForce()).toMatchObject([{ min_qty: 7 }, { min_qty: 7 }]);
});

test("an upline's terms are shown without an id, since only he can reset them", async () => {
  const [owner, admin] = [await broker.login("owner"), await broker.login("admin")];
  await owner("edit_user_symbols", { symbol: "NICKEL", type: "mcx", min_qty: 5 });
  const shown = async () => {
    const rule = records((await admin("user_symbols")).usersymbol).find(({ symbol }) => symbol === "NICKEL");
    return [rule?.id, rule?.min_qty, rule?.margin];
  };
  // The owner's minimum reaches the admin, but without an id there is nothing he could pass to a
  // reset.
  expect(await shown()).toEqual([undefined, 5, undefined]);
  await admin("edit_user_symbols", { symbol: "NICKEL", type: "mcx", margin: 9 });
  // Both rules are merged into one line: 5 comes from the owner and 9 from the admin, whose own
  // rule now supplies the id.
  const [id, ...terms] = await shown();
  expect(terms).toEqual([5, 9]);
  // The reset takes away only the admin's margin, and the owner's minimum shows through again.
  expect(await admin("reset_user_symbol", { symbol_id: id })).toMatchObject({ error: "False" });
  expect(await shown()).toEqual([undefined, 5, undefined]);
});

test("the closing uses the uploaded rates, from a workbook or a CSV file", async () => {
  const { send, symbol_id, order } = await clientOf("ZINC");
  const admin = await broker.login("admin");
  const upload = async (name: string, content: string | Uint8Array<ArrayBuffer>) => {
    const form = new FormData();
    form.append("file", new File([content], name));
    form.append("type", "mcx_future");
    form.append("tpassword", tpassword);
    return (await admin("update_rate", form)).message;
  };
  // The position has to exist before the closing, or there would be nothing to close at the
  // uploaded rate.
  await order("0");
  // The header row is not counted, and the quoted "76,000" must be read as one number despite its
  // comma.
  expect(await upload("rates.csv", 'Symbol,Rate\r\nGOLD,"76,000"\r\nZINC,280\r\n')).toContain("for 2 symbol");
  // Without a header the first row is data, so the unknown TEA is reported as row 2.
  expect(await upload("rates.csv", "GOLD,76000\nTEA,1")).toContain("Row 2");
  expect(await upload("rates.xlsx", "no workbook")).toContain("cannot be read");
  // A later upload replaces the earlier one: the closing below must use 281.5 and not the 280 of
  // the CSV file.
  const workbook = await writeExcelFile([["ZINC", 281.5]]).toBuffer();
  expect(await upload("rates.xlsx", new Uint8Array(workbook))).toContain("for 1 symbol");

  await admin("closing_symbol", { symboltype: "mcx_future", tpassword });
  expect(records((await send("load_position")).standing).filter(({ type }) => type === "mcx")).toEqual([]);
  const trades = [...book(broker.broker, "trades").values()];
  expect(trades).toContainEqual(expect.objectContaining({ symbol_id, type: "CLOSED", rate: 281.5 }));
});

test("a day that the owner has closed refuses orders", async () => {
  const { order } = await clientOf("US30");
  const owner = await broker.login("owner");
  const { index } = record((await owner("market_time")).exchanges);
  // Each day of the schedule is closed, so the result does not depend on the weekday of the run.
  for (const day of records(record(index).schedule))
    await owner("edit_market_time", { ...day, id_market: day.id, status: 0 });
  expect(await order("0")).toBe("The market is closed.");
});
