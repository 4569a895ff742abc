import { afterAll, beforeAll, expect, test } from "vitest";
import writeExcelFile from "write-excel-file/node";
import { record, records } from "../../src/core/read.ts";
import { TRANSACTION_PASSWORD as tpassword } from "../seeds/accounts.ts";
import { startTestBroker, type TestBroker } from "../testing.ts";
import { book } from "./books.ts";

let broker: TestBroker;

beforeAll(async () => {
  broker = await startTestBroker(undefined, { ticksPerSecond: 0 });
});
afterAll(() => broker.close());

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
  await set("0", "");
  expect(await order("1")).toContain("no sell margin");
  await set("0", "1000");
  await set(symbol_id, "90000000");
  expect(await order("1")).toMatch(/^Insufficient margin: 9,00,00,0/);
  await set(symbol_id, "0");
  expect(await order("1")).toContain("executed");
});

test("a bulk edit keeps the terms of a rule that it does not carry", async () => {
  const admin = await broker.login("admin");
  await admin("edit_user_symbols", { symbol: "LEAD", type: "mcx", block: 1, brokerage: 7 });
  await admin("edit_symbols", { symbol: "LEAD", exchange: "MCX-FUTURE", min_qty: 5 });
  expect((await admin("user_symbols")).usersymbol).toMatchObject([{ block: 1, brokerage: 7, min_qty: 5 }]);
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
  await order("0");
  expect(await upload("rates.csv", 'Symbol,Rate\r\nGOLD,"76,000"\r\nZINC,280\r\n')).toContain("for 2 symbol");
  expect(await upload("rates.csv", "GOLD,76000\nTEA,1")).toContain("Row 2");
  expect(await upload("rates.xlsx", "no workbook")).toContain("cannot be read");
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
  for (const day of records(record(index).schedule))
    await owner("edit_market_time", { ...day, id_market: day.id, status: 0 });
  expect(await order("0")).toBe("The market is closed.");
});
