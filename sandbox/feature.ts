/** What a feature of the local broker is written against. */
import type { Server, Socket } from "socket.io";
import type { Fields } from "../src/core/read.ts";
import type { Account } from "./accounts/account.ts";
import type { Broker } from "./broker.ts";
import type { Answer } from "./server/answers.ts";

/** A request that needs no session, such as a login. */
export interface OpenCall {
  /** The `data` member of the request, or the parts of an upload. */
  record: Fields;
  headers: Record<string, string>;
  /** The brand whose address and entry key the request used, such as "VELMORA". */
  brand: string;
}

export interface Call extends OpenCall {
  /** The account whose session sent it. */
  caller: Account;
  /** True for a login with the investor password: it may look, never act. */
  viewOnly: boolean;
}

export type OpenOperation = (call: OpenCall, broker: Broker) => Answer | Promise<Answer>;
export type Operation = (call: Call, broker: Broker) => Answer | Promise<Answer>;

/** A file in `features/` exports one of these as its default. */
export interface Feature {
  /** Operations that need no session. What they change is stored before they are answered. */
  open?: Record<string, OpenOperation>;
  /** Operations that look. One that keeps something all the same calls `broker.save()`. */
  operations?: Record<string, Operation>;
  /** As `open`, for a session; the server refuses them to a view-only login before they run. */
  changes?: Record<string, Operation>;
  /** Runs once when the broker starts. */
  start?(broker: Broker, channel: Server): void;
  /** Ends what `start` set going, such as timers. */
  stop?(broker: Broker): void;
  /** Runs for each client of the event channel. */
  connect?(socket: Socket, broker: Broker): void;
}
