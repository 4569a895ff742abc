/*
 * Starts a real sandbox server for tests and talks to it over HTTP, so a request takes the same
 * way as one from the app. Logging in goes through open and returns a sender bound to that
 * session; both end in post, which returns the parsed answer without judging it. A test must close
 * the broker it started.
 */
import type { Operation, OwnAnswerOf, RequestOf } from "../src/core/api/contract.ts";
import { marketOf } from "./market/market-of.ts";
import { PASSWORD } from "./seeds/accounts.ts";
import type { Answer } from "./server/answers.ts";
import { startSandbox } from "./server/server.ts";
import { type MarketSettings, readSettings } from "./settings.ts";

/** An operation with its request, for tables of several. */
export type TestCall = { [O in Operation]: [operation: O, record: Partial<RequestOf<O>>] }[Operation];

/** Starts a broker for a test on free ports, with helpers to send requests. */
export async function startTestBroker(dataFile?: string, market: Partial<MarketSettings> = {}, clients = 0) {
  const usual = readSettings({});
  // Port 0 lets the system choose a free port, so several brokers can run side by side. The market
  // is merged field by field, so a test names only what it changes.
  const settings = {
    ...usual,
    apiPort: 0,
    channelPort: 0,
    dataFile,
    clients,
    market: { ...usual.market, ...market },
  };
  const sandbox = await startSandbox(settings);

  async function post<O extends Operation>(
    operation: O,
    record: Partial<RequestOf<O>> | FormData,
    headers: Record<string, string>,
  ): Promise<Answer<OwnAnswerOf<O>>> {
    // The port is read from the running sandbox, since the one in the settings is still 0.
    const address = `http://127.0.0.1:${sandbox.apiPort}/${operation}`;
    // A form goes out as it is, and fetch adds the multipart header with its boundary.
    const body = record instanceof FormData ? record : JSON.stringify({ data: record });
    const response = await fetch(address, { method: "POST", headers, body });
    return (await response.json()) as Answer<OwnAnswerOf<O>>;
  }

  const keyOf = (server: string) => settings.brands.find((brand) => brand.server === server)?.entryKey ?? "";

  const open = <O extends Operation>(operation: O, record: Partial<RequestOf<O>>, server = "VELMORA") =>
    post(operation, { server, ...record }, { EntryKey: keyOf(server) });

  /** Logs in and returns a function that sends operations with that session. A `FormData` is sent as an upload. */
  async function login(username: string, password = PASSWORD, server = "VELMORA") {
    const answer = await open("login", { username, password }, server);
    // The error member is a string, so a plain truth test would take "False" for a failure.
    if (answer.error !== "False") throw new Error(answer.message);
    const session = { server, token: String(answer.token), id: String(answer.id), username };
    // The session comes first in both the record and the headers, so a test can override a part of
    // it, such as the id. A form carries the session in the headers alone.
    return <O extends Operation>(
      operation: O,
      record: Partial<RequestOf<O>> | FormData = {},
      headers: Record<string, string> = {},
    ) =>
      post(operation, record instanceof FormData ? record : { ...session, ...record }, {
        EntryKey: keyOf(server),
        ...session,
        ...headers,
      });
  }

  /** Moves one symbol of a frozen market (`ticksPerSecond: 0`) to this quote, where it stays. */
  function setQuote(type: string, name: string, { bid, ask }: { bid: number; ask: number }): void {
    const prices = marketOf(sandbox.broker);
    const instrument = prices.named(type, name);
    if (!instrument) throw new Error(`${name} is not listed.`);
    // The market's own quote object is changed in place, so later reads see the new prices. LTP
    // follows the bid, and the price limits stay as they were.
    const quote = prices.quote(instrument);
    quote.Bid = bid;
    quote.Ask = ask;
    quote.LTP = bid;
    sandbox.broker.channel?.emit(`trade${quote.symbol_id}`, quote);
  }

  return { ...sandbox, settings, open, login, setQuote };
}

export type TestBroker = Awaited<ReturnType<typeof startTestBroker>>;
