import type { Page, Route } from "@playwright/test";
import { type Fields, isRecord } from "../../src/core/read.ts";
import { SEGMENTS } from "../../src/core/segments.ts";
import { damageLists, damageMembers, toMissing, toNonsense, toNull, toOtherType } from "./damage.ts";

export interface Trouble {
  name: string;
  /** Called before the page loads. */
  cause: (page: Page) => Promise<unknown>;
  /** Requests stay open for ever, so nobody should wait for them. */
  hangs?: boolean;
}

const OPERATION_URL = /\.localhost:\d+\/\w+$/;

const intercept = (page: Page, handler: (route: Route) => unknown) => page.route(OPERATION_URL, handler);

/** These profile flags open routes and segments. Damaged, they would close the screens under test. */
const GATES = ["mtrade", "intraday_sq", ...SEGMENTS.map(({ flag }) => flag)];

function keepGates(real: Fields, damaged: Fields): Fields {
  const profile = real.data;
  if (!isRecord(profile) || !isRecord(damaged.data)) return damaged;
  const gates = Object.fromEntries(GATES.map((gate) => [gate, profile[gate]]));
  return { ...damaged, data: { ...damaged.data, ...gates } };
}

/** Lets the broker answer, and changes its response on the way. */
export const rewrite = (change: (response: Fields) => Fields) => (page: Page) =>
  intercept(page, async (route) => {
    // Node, unlike the browser, does not resolve subdomains of localhost.
    const url = route
      .request()
      .url()
      .replace(/\w+\.localhost/, "127.0.0.1");
    const real: Fields = await (await route.fetch({ url })).json();
    const isProfile = url.endsWith("/single_user");
    return route.fulfill({ json: isProfile ? keepGates(real, change(real)) : change(real) });
  });

const FAILURES = [
  { contentType: "text/html", body: "<h1>Bad Gateway</h1>" },
  { body: "" },
  { status: 500, body: "Internal Server Error" },
  { json: { error: "True" } },
];

function failInTurn(page: Page) {
  let count = 0;
  return intercept(page, (route) => route.fulfill(FAILURES[count++ % FAILURES.length]));
}

/** The login, its gates and the profile stay; every other key, stored or not, reads as broken JSON. */
const damageStorage = (page: Page) =>
  page.addInitScript(() => {
    const login =
      /^(id|token|username|server|selectedServer|userType|IsLoggedIn|tpassword|userdata|rules_accepted|tp_ok_.*)$/;
    const read = Storage.prototype.getItem;
    Storage.prototype.getItem = function (key) {
      return login.test(key) ? read.call(this, key) : '{"';
    };
  });

const dropChannel = (page: Page) =>
  page.addInitScript(() => {
    setInterval(() => window.dispatchEvent(new Event("online")), 1500);
  });

export const TROUBLES: readonly Trouble[] = [
  { name: "members are null", cause: rewrite((response) => damageMembers(response, toNull)) },
  { name: "members are missing", cause: rewrite((response) => damageMembers(response, toMissing)) },
  {
    name: "numbers and texts are swapped",
    cause: rewrite((response) => damageMembers(response, toOtherType)),
  },
  { name: "members are nonsense", cause: rewrite((response) => damageMembers(response, toNonsense)) },
  { name: "lists are null", cause: rewrite((response) => damageLists(response, toNull)) },
  { name: "lists are not arrays", cause: rewrite((response) => damageLists(response, toNonsense)) },
  { name: "requests fail", cause: failInTurn },
  { name: "requests hang", cause: (page) => intercept(page, () => {}), hangs: true },
  {
    name: "the storage is damaged and the channel keeps reconnecting",
    cause: (page) => Promise.all([damageStorage(page), dropChannel(page)]),
  },
];
