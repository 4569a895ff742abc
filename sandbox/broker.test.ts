// @vitest-environment node
import { fork } from "node:child_process";
import { once } from "node:events";
import { existsSync, mkdtempSync, readFileSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { dirname, join } from "node:path";
import { io } from "socket.io-client";
import { afterAll, afterEach, beforeAll, describe, expect, it, vi } from "vitest";
import { OPERATIONS } from "../src/core/api/contract.ts";
import { num, record, records } from "../src/core/read.ts";
import { INVESTOR_PASSWORD, MOBILE, PASSWORD, TRANSACTION_PASSWORD } from "./seeds/accounts.ts";
import { Store } from "./server/store.ts";
import { startTestBroker, type TestBroker, type TestCall } from "./testing.ts";

/** Shared by the tests that need no fresh data. Its prices stand still, and with them what a client can withdraw. */
let shared: TestBroker;

beforeAll(async () => {
  shared = await startTestBroker(undefined, { ticksPerSecond: 0 });
});
afterAll(() => shared.close());

/**
 * Brokers started by the current test through `start`, to be closed after it.
 */
const running: TestBroker[] = [];

async function start(dataFile?: string): Promise<TestBroker> {
  const broker = await startTestBroker(dataFile);
  running.push(broker);
  return broker;
}

afterEach(async () => {
  // `splice(0)` empties the list as it hands the brokers over, so a later test does not close them
  // again.
  await Promise.all(running.splice(0).map((broker) => broker.close()));
  vi.restoreAllMocks();
});

/** Captures the one-time code printed to the console. */
function codeOnConsole(): () => string {
  // Set this up before the request that prints the code. The returned function reads the last call
  // only, so call it before anything else is logged. It gives an empty string when that call does
  // not end in six digits.
  const log = vi.spyOn(console, "log").mockImplementation(() => {});
  return () => /(\d{6})$/.exec(String(log.mock.lastCall?.[0]))?.[1] ?? "";
}

it("answers exactly the operations that the application can send", () => {
  // Comparing the sorted lists finds an operation without a handler as well as a handler that the
  // application has no operation for.
  expect(shared.operations.toSorted()).toEqual(Object.keys(OPERATIONS).toSorted());
});

describe("signing in", () => {
  it.each([
    ["owner", 0, 0],
    ["admin", 1, 1],
    ["super", 2, 1],
    ["master", 3, 1],
    ["broker", 5, 1],
    ["sharing", 6, 1],
    ["client", 4, 0],
    ["demo", 4, 0],
  ])("%s has role %i; asks for the transaction password: %i", async (username, type, tpassword) => {
    const { open, login } = shared;
    const answer = await open("login", { username, password: PASSWORD });
    expect(answer).toMatchObject({ error: "False", type, tpassword, invester: 0, server: "VELMORA" });
    expect(Object.keys(record(answer.userdata))).not.toContain("password");
    const { data } = await (await login(username))("single_user");
    expect(data).toMatchObject({ username, type });
  });

  it.each([
    ["a wrong password", "VELMORA", "client", "wrong"],
    ["an unknown name", "VELMORA", "nobody", PASSWORD],
    ["a locked account", "VELMORA", "locked", PASSWORD],
    ["another brand's server", "DUNMARK", "client", PASSWORD],
    ["an account that is no demo account as one", "DEMO", "client", PASSWORD],
  ])("refuses %s", async (_, server, username, password) => {
    const { open } = shared;
    const answer = await open("login", { server, username, password });
    expect(answer.error).toBe("True");
    expect(answer.token).toBeUndefined();
  });

  it("requires the entry key of the brand and matching session headers", async () => {
    const { login } = shared;
    const client = await login("client");
    expect(await client("profile", {}, { EntryKey: "f".repeat(32) })).toMatchObject({ error: "True" });
    // Replaces one session header at a time while the others stay right, so each of them must be
    // checked by itself.
    for (const header of ["token", "id", "username", "server"]) {
      expect(await client("profile", {}, { [header]: "1001" })).toMatchObject({ error: "True", logout: 1 });
    }
    // The mismatches above must not have ended the real session.
    expect(await client("profile")).toMatchObject({ error: "False" });
  });
});

describe("rights", () => {
  it("lets a view-only login see and not act", async () => {
    const { login } = await start();
    const viewer = await login("master", INVESTOR_PASSWORD);
    expect(await viewer("load_users")).toMatchObject({ error: "False" });
    // Even the right transaction password counts as not accepted in a view-only session.
    expect(await viewer("check_tpassword", { password: TRANSACTION_PASSWORD })).toMatchObject({
      tpassword: 0,
    });
    const changes: TestCall[] = [
      ["add_marquee", { msg: "Hello" }],
      ["change_password", { old_password: PASSWORD, password: "another1" }],
      ["lock_my_account", {}],
    ];
    for (const [operation, record] of changes) {
      const { error, logout } = await viewer(operation, record);
      // `logout` must be absent: the change is refused, but the viewer stays logged in. The
      // operation is part of the comparison so that a failure names it.
      expect([operation, error, logout]).toEqual([operation, "True", undefined]);
    }
  });

  it("limits every account to its own part of the tree", async () => {
    const { broker, login } = await start();
    const idOf = (username: string) => broker.find("VELMORA", username)?.id;
    const [master, client] = await Promise.all([login("master"), login("client")]);
    expect(await master("single_user", { user_id: idOf("meera") })).toMatchObject({ error: "False" });
    for (const stranger of ["super", "arjun", "master2"]) {
      expect(await master("single_user", { user_id: idOf(stranger) })).toMatchObject({ error: "True" });
    }
    expect(await client("single_user", { user_id: idOf("asha") })).toMatchObject({ error: "True" });
    // Searches the whole answer as text. The quotes restrict the match to complete strings, so
    // keys such as `master_id`, which a client does get, do not count.
    const own = JSON.stringify(await client("single_user"));
    for (const name of ["master", "broker", "broker2"]) expect(own).not.toContain(`"${name}"`);
  });

  it("takes a permission from an account and from everybody below it", async () => {
    const { broker, login } = await start();
    const [admin, master] = await Promise.all([login("admin"), login("master")]);
    // Revoked for `super` but tried out by `master`, who is below him and has no revocation of his
    // own.
    const perm = { user_id: broker.find("VELMORA", "super")?.id, perm: "create_rules" };
    expect(await master("add_rules", { msg: "One" })).toMatchObject({ error: "False" });
    expect(await admin("user_permissions_set", { ...perm, allowed: false })).toMatchObject({
      allowed: false,
    });
    expect(await master("add_rules", { msg: "Two" })).toMatchObject({ error: "True" });
    // Only the revoked permission turns to 0; `mtrade` stands for those that remain.
    expect((await master("user_permissions_get")).my).toMatchObject({ create_rules: 0, mtrade: 1 });
  });
});

describe("passwords", () => {
  it("locks out after five wrong transaction passwords, the right one included", async () => {
    const { login } = await start();
    const owner = await login("owner");
    const verify = (tpassword: string) => owner("tpassword_verify", { tpassword });
    for (let attempts = 0; attempts < 5; attempts++)
      expect(await verify("wrong")).toMatchObject({ error: "True" });
    // The sixth attempt has the right password and is still refused, so the lock is tested before
    // the password can help.
    expect(await verify(TRANSACTION_PASSWORD)).toMatchObject({ error: "True" });
    const { locked_until } = await owner("tpassword_status");
    expect(Date.parse(String(locked_until))).toBeGreaterThan(Date.now());
  });

  it("locks out after five wrong logins, until the password is a new one", async () => {
    const { broker, login } = await start();
    // All five attempts get the same message; the waiting time appears only with the next one,
    // though its password is right.
    for (let attempts = 0; attempts < 5; attempts++)
      await expect(login("client", "wrong")).rejects.toThrow("Invalid username or password.");
    await expect(login("client")).rejects.toThrow("try again in 15 min");
    const user_id = broker.find("VELMORA", "client")?.id;
    // A new password set by the owner ends the lock at once, without the 15 minutes.
    await (await login("owner"))("edit_user", { user_id, type: "edit_password", password: "Another-1" });
    await login("client", "Another-1");
  });

  it("does not let the holder of the investor password guess the full one", async () => {
    const { login } = await start();
    for (let attempts = 0; attempts < 5; attempts++) {
      await expect(login("client", "guess")).rejects.toThrow("Invalid username or password.");
      // A successful view-only login between the guesses must not reset their count; otherwise
      // guessing could go on without end.
      await login("client", INVESTOR_PASSWORD);
    }
    await expect(login("client")).rejects.toThrow("try again in 15 min");
    // The lock applies to the full password only, so the view-only login still works.
    await login("client", INVESTOR_PASSWORD);
  });

  it("logs the other devices out after a change, and all of them when the account is locked", async () => {
    const { broker, login } = await start();
    // Two sessions of the same account: the one that changes the password stays logged in, the
    // other is ended.
    const [phone, desktop] = await Promise.all([login("client"), login("client")]);
    const changed = await phone("change_password", { old_password: PASSWORD, password: "Another-1" });
    expect(changed).toMatchObject({ error: "False" });
    expect(await phone("profile")).toMatchObject({ error: "False" });
    expect(await desktop("profile")).toMatchObject({ error: "True", logout: 1 });

    expect(await phone("lock_my_account")).toMatchObject({ error: "False" });
    expect(await phone("profile")).toMatchObject({ logout: 1 });
    // The password is the new, right one, so the refusal comes from the account's lock alone.
    await expect(login("client", "Another-1")).rejects.toThrow("locked");

    const upline = await login("broker");
    const user_id = broker.find("VELMORA", "client")?.id;
    // Lists send the switch's state before the click, here off.
    expect(await upline("update_status", { user_id, status_name: "STATUS", status: false })).toMatchObject({
      error: "False",
    });
    await login("client", "Another-1");
  });

  it("resets a forgotten password with the code from the console, once", async () => {
    // Installed before the broker starts, so that the code is captured when it is printed.
    const code = codeOnConsole();
    const { open, login } = await start();
    const account = { username: "client", mobile: MOBILE };
    expect(await open("cpassword_send_otp", { ...account, mobile: "9000000000" })).toMatchObject({
      error: "True",
    });
    const sent = await open("cpassword_send_otp", account);
    const otp = code();
    expect(sent.error).toBe("False");
    // The answer must not give the code away. This also fails if no code was captured, because
    // every text contains the empty string.
    expect(JSON.stringify(sent)).not.toContain(otp);
    const update = { ...account, otp, password: "forgotten" };
    // A wrong code is refused without using up the right one, which works in the next request.
    expect(await open("cpassword_update", { ...update, otp: "none" })).toMatchObject({ error: "True" });
    expect(await open("cpassword_update", update)).toMatchObject({ error: "False" });
    // Repeats the successful request unchanged: the code is valid for one change only.
    expect(await open("cpassword_update", update)).toMatchObject({ error: "True" });
    await login("client", "forgotten");
  });
});

it.each([
  ["real", { real: 1 }, { deposit_current: 0, demo: 0 }],
  ["paper", {}, { deposit_current: 1_000_000, demo: 1 }],
])("opens a %s account after the mobile number is verified", async (_, kind, expected) => {
  const code = codeOnConsole();
  const { open, login } = await start();
  // The number has a country code, spaces and a hyphen, so the registration must cope with the way
  // people write it.
  const visitor = { username: "NEW1234", mobile: "+91 98200-12345" };
  const registration = { ...visitor, ...kind, name: "New Client", password: "secret12" };
  // Tried before a code was sent: an empty code must not match a missing one.
  expect(await open("signup_register", { ...registration, otp: "" })).toMatchObject({ error: "True" });
  expect(await open("signup_send_otp", visitor)).toMatchObject({ error: "False" });
  expect(await open("signup_register", { ...registration, otp: code() })).toMatchObject({ error: "False" });
  expect((await (await login("NEW1234", "secret12"))("profile")).data).toMatchObject(expected);
  // The name is taken now, so not even a code is sent for it.
  expect((await open("signup_send_otp", visitor)).message).toContain("already registered");
});

it("lists online accounts for their uplines and notifies them of changes", async () => {
  const { broker, channelPort, login } = await start();
  const [master, other] = await Promise.all([login("master"), login("master2")]);
  const client = broker.find("VELMORA", "client");
  // `forceNew` gives the monitor and the device a connection each, so that one can leave without
  // the other. Without reconnection, neither tries to come back after it is closed.
  const connect = () => io(`http://127.0.0.1:${channelPort}`, { forceNew: true, reconnection: false });
  const [monitor, device] = [connect(), connect()];
  const notice = () => new Promise<unknown>((resolve) => monitor.once("online_user", resolve));
  // The monitor has to be connected before the device reports itself, or it would miss the notice.
  await new Promise<void>((ready) => monitor.once("connect", ready));

  // Starts to listen before the event is sent; waiting only afterwards could miss a quick notice.
  const arrived = notice();
  device.emit("active", { id: String(client?.id), server: "VELMORA", platform: "android", source: "gps" });
  // The notice names just the server and the admin, not the client. Who is online comes from the
  // `online_user` request, which answers each upline for its own downline.
  expect(await arrived).toEqual({ server: "VELMORA", admin_id: client?.admin_id });
  expect(await master("online_user")).toMatchObject({
    active_users: 1,
    data: [{ username: "client", device: "android" }],
  });
  expect(await other("online_user")).toMatchObject({ active_users: 0 });

  const left = notice();
  device.disconnect();
  // The broker learns of the disconnection with a delay, so the list is requested only after the
  // notice.
  await left;
  expect(await master("online_user")).toMatchObject({ active_users: 0 });
  monitor.disconnect();
});

describe("a restart", () => {
  // Each call makes a new folder, so a test that needs the same file twice has to keep the path.
  const file = () => join(mkdtempSync(join(tmpdir(), "broker-")), "data.json");

  it("keeps the changes that were written before a crash", async () => {
    const data = file();
    // The first broker is still running when the second starts, which simulates a crash.
    const first = await start(data);
    const master = await first.login("master");
    await master("add_marquee", { msg: "Holiday on Friday" });
    const { token, id } = await first.open("login", { username: "client", password: PASSWORD });
    // Saving happens some time after the answer. The test waits until the token of the latest
    // request is in the file before it starts the second broker.
    await expect.poll(() => readFileSync(data, "utf8"), { timeout: 10_000 }).toContain(String(token));
    const second = await start(data);
    // The session survives too, so clients need not log in again after a restart.
    expect(second.broker.sessions.get(String(token))?.account).toBe(id);
    const marquee = await (await second.login("client"))("marquee");
    expect(marquee.data).toEqual({ text: "Holiday on Friday" });
  });

  it("writes what is still unsaved when its process is stopped", async () => {
    const folder = dirname(file());
    // Port 0 lets the system choose free ports, so the child process cannot collide with a broker
    // that is already running.
    const env = { ...process.env, SANDBOX_DATA: folder, SANDBOX_API_PORT: "0", SANDBOX_CHANNEL_PORT: "0" };
    const child = fork("sandbox/main.ts", { execArgv: ["--import", "tsx"], env, silent: true });
    // The child sends a message once it has started; a signal before that could stop it with
    // nothing to save.
    await once(child, "message");
    child.kill("SIGINT");
    // The file is complete only when the process has ended, so it must not be read earlier.
    await once(child, "exit");
    expect(new Store(join(folder, "0.json")).table("accounts").size).toBeGreaterThan(0);
  }, 60_000);

  // The contents range from an empty and a cut-off file to valid JSON of the wrong shape. In the
  // last one only a single row is wrong, and even then no part of the file is used.
  it.each(["", "{", "null", '{"a":1}', "[1,2]", '[["accounts",[[1,null]]]]'])(
    "starts afresh from the damaged file %j and keeps that aside",
    (content) => {
      vi.spyOn(console, "warn").mockImplementation(() => {});
      const data = file();
      writeFileSync(data, content);
      expect(new Store(data).table("accounts").size).toBe(0);
      // The damaged file is moved, not copied, and keeps its content under the new name for a
      // later look.
      expect(existsSync(data)).toBe(false);
      expect(readFileSync(`${data}.damaged`, "utf8")).toBe(content);
    },
  );
});

it.each([
  "http://localhost:5173",
  "http://velmora.localhost:4173",
  "capacitor://localhost",
  "https://localhost",
])("allows requests from the origin %s", async (origin) => {
  const { apiPort } = shared;
  const address = `http://127.0.0.1:${apiPort}/login`;
  // The preflight must allow all of these, as a browser holds back a request if one of its headers
  // is not allowed. The list includes form fields such as `amount` and `utr`.
  const asked = "entrykey,content-type,server,token,id,username,amount,bank_id,utr";
  const preflight = await fetch(address, {
    method: "OPTIONS",
    headers: { Origin: origin, "Access-Control-Request-Headers": asked },
  });
  expect(preflight.headers.get("access-control-allow-origin")).toBe(origin);
  expect(preflight.headers.get("access-control-allow-headers")).toBe(asked);
});

// The second address only begins like a local one, so comparing the start of the host is not
// enough. Browsers send the text `null` for pages without an origin of their own, such as
// sandboxed frames.
it.each(["https://example.com", "http://localhost.example.com", "null"])(
  "answers no page from %s",
  async (origin) => {
    // Both servers have to refuse: the one for requests and the one for the live channel, here
    // with the first request of a Socket.IO connection.
    for (const port of [shared.apiPort, shared.channelPort]) {
      const address = `http://127.0.0.1:${port}/${port === shared.apiPort ? "login" : "socket.io/?EIO=4&transport=polling"}`;
      const response = await fetch(address, { headers: { Origin: origin } });
      expect(response.status).toBe(403);
    }
  },
);

it("credits a deposit when the upline approves it, once", async () => {
  const { login } = shared;
  const [client, master] = await Promise.all([login("client"), login("master")]);
  const [bank] = records((await client("load_bank_account")).data);
  const form = new FormData();
  form.set("image", new File([new Uint8Array([1, 2, 3])], "proof.png", { type: "image/png" }));
  form.set("amount", "750.50");
  form.set("utr", "123456789012");
  form.set("bank_id", String(bank?.id));
  expect(await client("add_deposit", form)).toMatchObject({ error: "False" });

  const { deposit } = await master("load_deposit");
  expect(deposit).toMatchObject([{ username: "client", amount: 750.5, status: 0 }]);
  // The id 1 is right only while this is the first deposit in the shared broker, so a test placed
  // before this one must not add another there.
  const decision = { payment_id: 1, status: 1, tpassword: TRANSACTION_PASSWORD };
  expect(await master("update_deposit_status", { ...decision, tpassword: "wrong" })).toMatchObject({
    error: "True",
  });
  expect(await master("update_deposit_status", decision)).toMatchObject({ error: "False" });
  // The same approval again is refused, and the balance below shows a single credit: 1,000,000 and
  // 750.50 make 1,000,750.50.
  expect(await master("update_deposit_status", decision)).toMatchObject({ error: "True" });
  expect((await client("profile")).data).toMatchObject({ deposit_current: 1_000_750.5 });
});

it("offers and pays out what no position and no other withdrawal needs", async () => {
  const client = await shared.login("client");
  // Loaded anew on each call, because a withdrawal that is still waiting already lowers the offer.
  const offered = async () => num((await client("load_user_balance")).balance);
  const withdraw = (amount: number) =>
    client("add_withdrawal", { amount, withdrawal_type: "upi", upi: "client@bank" });
  const margin = num(record((await client("single_user")).data).limit_blocked);
  // Asks for the margin of the open positions on top of the offer. This must fail although the
  // money is in the account.
  expect(await withdraw((await offered()) + margin)).toMatchObject({ error: "True" });
  expect(await withdraw(await offered())).toMatchObject({ error: "False" });
  // Hardly anything is left to offer after the full withdrawal. A tenth of the margin serves as
  // the bound instead of an exact 0.
  expect(await offered()).toBeLessThan(margin / 10);
  expect(await withdraw(margin)).toMatchObject({ error: "True" });
});

it("makes a client's bill as a document that can be fetched without a session", async () => {
  const { apiPort, login } = shared;
  const { url } = await (await login("client"))("generatepdf", { start: "2020-01-01", end: "2099-12-31" });
  // A plain fetch without session headers, as when a browser opens the link. The `url` in the
  // answer is a path, so the host is put before it.
  const document = await fetch(`http://127.0.0.1:${apiPort}${url}`);
  expect(document.headers.get("content-type")).toBe("application/pdf");
  // A PDF document starts with these five characters, so an error page sent under the same content
  // type would not pass.
  expect((await document.text()).slice(0, 5)).toBe("%PDF-");
});
