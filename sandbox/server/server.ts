/*
 * Runs the local broker as two HTTP servers: one answers operations sent by POST and serves pages
 * and files, the other carries the socket.io event channel. `startSandbox` merges the operations
 * of the loaded features into one route map and hands API requests to `respond`, which chooses
 * between preflight, `answer` and `get`. The handlers and features share a single `Broker`.
 * Start-up order matters: channel, features, ports, then the first save; closing ends with a
 * flush.
 */
import { readdir } from "node:fs/promises";
import {
  createServer,
  type Server as HttpServer,
  type IncomingMessage,
  type ServerResponse,
} from "node:http";
import type { AddressInfo } from "node:net";
import { join } from "node:path";
import { pathToFileURL } from "node:url";
import { promisify } from "node:util";
import { gzip } from "node:zlib";
import { Server } from "socket.io";
import { Broker } from "../broker.ts";
import type { Call, Feature, OpenCall } from "../feature.ts";
import type { Settings } from "../settings.ts";
import { type Answer, Refused, refusal } from "./answers.ts";
import { brandOf } from "./brands.ts";
import type { Channel } from "./channel.ts";
import { ipLocation, mapPage, placeAt } from "./geolocation.ts";
import { logoPicture, uploadedLogo } from "./logo.ts";
import { readRecord } from "./request.ts";
import { VIDEO_PAGE } from "./video.ts";

const compress = promisify(gzip);

type Run<AnyCall> = (call: AnyCall, broker: Broker) => Answer | Promise<Answer>;

/**
 * The `access` tag fixes which call `run` receives, so the compiler lets an open operation see
 * only an `OpenCall`, without a caller.
 */
type Route =
  | { access: "open"; run: Run<OpenCall> }
  /** "change" routes are refused to view-only logins. */
  | { access: "session" | "change"; run: Run<Call> };

interface Sandbox {
  broker: Broker;
  /** The names of the operations it answers. */
  operations: string[];
  apiPort: number;
  channelPort: number;
  close(): Promise<void>;
}

/**
 * Loads each non-test .ts file of the features folder, which must have a feature as its default
 * export. Sorting fixes the order in which features later start, connect and stop, and
 * `Promise.all` keeps it whichever import finishes first.
 */
async function loadFeatures(): Promise<Feature[]> {
  const folder = join(import.meta.dirname, "../features");
  const files = (await readdir(folder)).filter((file) => file.endsWith(".ts") && !file.endsWith(".test.ts"));
  const modules = files
    .sort()
    .map((file) => import(/* @vite-ignore */ pathToFileURL(join(folder, file)).href));
  return (await Promise.all(modules)).map((module) => module.default);
}

/**
 * The three groups share one namespace, so a name that is open in one feature and a change in
 * another stops the start-up instead of one silently replacing the other.
 */
function routesOf(features: Feature[]): Map<string, Route> {
  const routes = new Map<string, Route>();
  const add = (name: string, route: Route) => {
    if (routes.has(name)) throw new Error(`Two features answer the operation "${name}".`);
    routes.set(name, route);
  };
  for (const { open = {}, operations = {}, changes = {} } of features) {
    for (const [name, run] of Object.entries(open)) add(name, { access: "open", run });
    for (const [name, run] of Object.entries(operations)) add(name, { access: "session", run });
    for (const [name, run] of Object.entries(changes)) add(name, { access: "change", run });
  }
  return routes;
}

/** The request's session. The token, server, id and username headers must all match. */
function sessionOf(broker: Broker, { brand, headers }: OpenCall) {
  const session = broker.sessions.get(headers.token ?? "");
  const account = broker.account(session?.account);
  const isValid =
    account?.status === 1 &&
    account.server === brand &&
    account.server === headers.server?.toUpperCase() &&
    String(account.id) === headers.id &&
    account.username === headers.username;
  return session && isValid ? { caller: account, viewOnly: session.viewOnly } : undefined;
}

/**
 * The session check comes before the view-only check, and only its refusal carries `logout: 1`. On
 * success the caller and `viewOnly` are merged into the call, which makes it the `Call` that
 * non-open routes expect.
 */
function run(broker: Broker, route: Route, call: OpenCall): Answer | Promise<Answer> {
  if (route.access === "open") return route.run(call, broker);
  const session = sessionOf(broker, call);
  if (!session) return refusal("Your session has expired. Please log in again.", { logout: 1 });
  if (session.viewOnly && route.access === "change") return refusal("A view-only login cannot do this.");
  return route.run({ ...call, ...session }, broker);
}

/**
 * Settles the brand, then the route, and only then reads the body. A refusal thrown on the way is
 * left to `respond`, which turns it into a response.
 */
async function answer(broker: Broker, routes: Map<string, Route>, request: IncomingMessage): Promise<Answer> {
  const headers = Object.fromEntries(
    Object.entries(request.headers).map(([name, value]) => [name, String(value)]),
  );
  const brand = brandOf(broker.settings.brands, headers.entrykey, headers.host)?.server;
  if (!brand) return refusal("This entry key is not valid here.");
  // The base address only makes the relative URL parseable: "/login?x=1" gives the operation
  // "login".
  const operation = new URL(request.url ?? "/", "http://localhost").pathname.slice(1);
  const route = routes.get(operation);
  if (!route) return refusal(`The local broker does not know the operation "${operation}" yet.`);

  // Read outside the `try`, because a malformed body fails before the operation has run and leaves
  // nothing to save.
  const call = { record: await readRecord(request), brand, headers };
  try {
    // The `await` matters: without it, `finally` would run while an asynchronous operation was
    // still pending.
    return await run(broker, route, call);
  } finally {
    // A refused request may have changed data too.
    if (route.access !== "session") broker.save();
  }
}

/**
 * A `Refused` message reaches the client word for word. Other errors are logged here, and the
 * client gets only a general message.
 */
function errorResponse(error: unknown, request: IncomingMessage): Answer {
  if (error instanceof Refused) return refusal(error.message);
  console.error(`${request.method} ${request.url} failed:`, error);
  return refusal("The local broker failed; its console says why.");
}

/**
 * Whether a request comes from a page of this machine: the development server, the built application or the phone app.
 * Tools send no origin. Any other page in the browser could trade with the accounts, whose passwords are public.
 */
function isOfThisMachine({ headers: { origin } }: IncomingMessage): boolean {
  const host = origin && URL.canParse(origin) ? new URL(origin).hostname : "";
  return !origin || /^(localhost|.+\.localhost|127\.0\.0\.1|\[::1\])$/.test(host);
}

/**
 * Called before the method is examined, so error responses carry the header too; without it the
 * browser would hide them from the page. `Vary` keeps a cache from reusing a response for another
 * origin.
 */
function allowOrigin(request: IncomingMessage, response: ServerResponse): void {
  response.setHeader("Access-Control-Allow-Origin", request.headers.origin ?? "*");
  response.setHeader("Vary", "Origin");
}

/**
 * Browsers ask first because the operations use custom headers such as `token`. The requested
 * names are echoed back, and the browser may remember the reply for 600 seconds.
 */
function preflight(request: IncomingMessage, response: ServerResponse): void {
  response.setHeader("Access-Control-Allow-Methods", "GET, HEAD, POST, OPTIONS");
  response.setHeader(
    "Access-Control-Allow-Headers",
    request.headers["access-control-request-headers"] ?? "*",
  );
  response.setHeader("Access-Control-Max-Age", "600");
  response.writeHead(204).end();
}

const JSON_TYPE = "application/json; charset=utf-8";

function send(response: ServerResponse, body: unknown): void {
  response.setHeader("Content-Type", JSON_TYPE).end(JSON.stringify(body));
}

/** Compresses a long response, as web servers do. */
async function sendAnswer(request: IncomingMessage, response: ServerResponse, answer: Answer): Promise<void> {
  const json = JSON.stringify(answer);
  // With 999 characters the JSON goes out plain; from 1000 it is compressed, provided the client
  // accepts gzip.
  const isLong = json.length >= 1000 && request.headers["accept-encoding"]?.includes("gzip");
  const body = isLong ? await compress(json, { level: 1 }) : json;
  if (isLong) response.setHeader("Content-Encoding", "gzip");
  response.setHeader("Content-Type", JSON_TYPE).end(body);
}

/**
 * Also receives HEAD, for which Node sends no body. An uploaded icon is tried before the drawn
 * one, so the drawing serves only names without an upload.
 */
function get(broker: Broker, request: IncomingMessage, response: ServerResponse): void {
  const { pathname, searchParams } = new URL(request.url ?? "/", "http://localhost");
  const document = broker.documents.get(pathname);
  const logo = /^\/public\/Logo\/([\w-]+\.png)$/.exec(pathname)?.[1];
  const upload = logo && uploadedLogo(broker, logo);
  if (document) {
    response.setHeader("Content-Type", "application/pdf").end(document);
  } else if (pathname === "/ip-location") {
    send(response, ipLocation);
  } else if (pathname === "/reverse-geocoding/reverse") {
    // A missing coordinate becomes 0. Position 0, 0 is more than 15 degrees from the listed
    // cities, so the collection is then empty.
    send(response, placeAt(Number(searchParams.get("lat")), Number(searchParams.get("lon"))));
  } else if (pathname === "/map/maps") {
    response.setHeader("Content-Type", "text/html; charset=utf-8").end(mapPage(searchParams.get("q") ?? ""));
  } else if (pathname.startsWith("/video/")) {
    response.setHeader("Content-Type", "text/html; charset=utf-8").end(VIDEO_PAGE);
  } else if (upload) {
    response.setHeader("Content-Type", "image/png").end(upload);
  } else if (logo) {
    response.setHeader("Content-Type", "image/svg+xml").end(logoPicture(logo));
  } else {
    response.writeHead(pathname === "/" ? 200 : 404).end();
  }
}

async function respond(
  broker: Broker,
  routes: Map<string, Route>,
  request: IncomingMessage,
  response: ServerResponse,
): Promise<void> {
  if (!isOfThisMachine(request)) return void response.writeHead(403).end();
  allowOrigin(request, response);
  // If a kept-alive connection drops unanswered, browsers send the request, such as an order, again on the next one.
  response.setHeader("Connection", "close");
  // `createServer` ignores the promise of `respond`, so an error that escaped here would be an
  // unhandled rejection.
  try {
    if (request.method === "OPTIONS") preflight(request, response);
    else if (request.method === "POST")
      await sendAnswer(request, response, await answer(broker, routes, request));
    else get(broker, request, response);
  } catch (error) {
    send(response, errorResponse(error, request));
  }
}

/**
 * Rejects if the port is taken. The port is read back from the server because port 0 lets the
 * system choose one.
 */
async function listen(server: HttpServer, port: number): Promise<number> {
  await new Promise<void>((ready, failed) => {
    server.once("error", failed);
    // Loopback only, because the accounts' passwords are public.
    server.listen(port, "127.0.0.1", ready);
  });
  return (server.address() as AddressInfo).port;
}

export async function startSandbox(settings: Settings): Promise<Sandbox> {
  const broker = new Broker(settings);
  const features = await loadFeatures();
  const routes = routesOf(features);

  const api = createServer((request, response) => respond(broker, routes, request, response));
  const channelServer = createServer();
  const channel: Channel = new Server(channelServer, {
    cors: { origin: true },
    // Browsers do not apply CORS to WebSocket handshakes, so the origin is checked here as well.
    allowRequest: (request, decide) => decide(null, isOfThisMachine(request)),
  });
  // Set before the features start, so that code reached from `start` finds the channel on the
  // broker.
  broker.channel = channel;
  for (const feature of features) feature.start?.(broker, channel);
  channel.on("connection", (socket) => {
    for (const feature of features) feature.connect?.(socket, broker);
  });

  const [apiPort, channelPort] = await Promise.all([
    listen(api, settings.apiPort),
    listen(channelServer, settings.channelPort),
  ]);
  // Saved only after listening, so a second broker on the same ports fails before it overwrites the file.
  broker.save();
  return {
    broker,
    operations: [...routes.keys()],
    apiPort,
    channelPort,
    async close() {
      // `api.close` waits for open connections, so they are dropped first. The features stop once
      // both servers are down, and the flush comes last to include what they change while
      // stopping.
      api.closeAllConnections();
      await Promise.all([channel.close(), new Promise((done) => api.close(done))]);
      for (const feature of features) feature.stop?.(broker);
      broker.flush();
    },
  };
}
