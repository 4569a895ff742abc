/** The types that a feature of the local broker implements. */
import type { Server, Socket } from "socket.io";
import type { Fields } from "../src/core/read.ts";
import type { Account } from "./accounts/account.ts";
import type { Broker } from "./broker.ts";
import type { Answer } from "./server/answers.ts";

/** A request that needs no session, such as a login. */
export interface OpenCall {
  /** The `data` member of the request body, or the fields of an upload. */
  record: Fields;
  headers: Record<string, string>;
  /** The brand of the request's host and entry key, such as "VELMORA". */
  brand: string;
}

export interface Call extends OpenCall {
  /** The logged-in account. */
  caller: Account;
  /** True for a login with the investor password. */
  viewOnly: boolean;
}

export type OpenOperation = (call: OpenCall, broker: Broker) => Answer | Promise<Answer>;
export type Operation = (call: Call, broker: Broker) => Answer | Promise<Answer>;

/** A file in `features/` exports one of these as its default. */
export interface Feature {
  /** Operations that need no session. Their changes are saved automatically. */
  open?: Record<string, OpenOperation>;
  /** Read-only operations. One that does store something calls `broker.save()`. */
  operations?: Record<string, Operation>;
  /** Operations that change data. They are saved automatically and refused to view-only logins. */
  changes?: Record<string, Operation>;
  /** Runs once when the broker starts. */
  start?(broker: Broker, channel: Server): void;
  /** Cleans up after `start`, such as its timers. */
  stop?(broker: Broker): void;
  /** Runs for each client of the event channel. */
  connect?(socket: Socket, broker: Broker): void;
}
