/** The types that a feature of the local broker implements. */
import type { Operation as OperationName, OwnAnswerOf, RequestOf } from "../src/core/api/contract.ts";
import type { Fields } from "../src/core/read.ts";
import type { Account } from "./accounts/account.ts";
import type { Broker } from "./broker.ts";
import type { Answer } from "./server/answers.ts";
import type { Channel, Connection } from "./server/channel.ts";

/** A request that needs no session, such as a login. */
export interface OpenCall<Request = Fields> {
  /** The `data` member of the request body, or the fields of an upload. */
  record: Request;
  headers: Record<string, string>;
  /** The brand of the request's host and entry key, such as "VELMORA". */
  brand: string;
}

export interface Call<Request = Fields> extends OpenCall<Request> {
  /** The logged-in account. */
  caller: Account;
  /** True for a login with the investor password. */
  viewOnly: boolean;
}

/** What arrived as the request of an operation: nothing is sure to be there. */
export type Received<O extends OperationName> = Partial<RequestOf<O>>;

/** What a list in an operation's response consists of. */
export type RowOf<O extends OperationName, List extends keyof OwnAnswerOf<O>> = Extract<
  OwnAnswerOf<O>[List],
  readonly unknown[]
>[number];

type Responds<O extends OperationName> = Answer<OwnAnswerOf<O>> | Promise<Answer<OwnAnswerOf<O>>>;
type OpenOperation<O extends OperationName> = (call: OpenCall<Received<O>>, broker: Broker) => Responds<O>;
export type Operation<O extends OperationName> = (call: Call<Received<O>>, broker: Broker) => Responds<O>;

type OpenOperations = { [O in OperationName]?: OpenOperation<O> };
type Operations = { [O in OperationName]?: Operation<O> };

/** A file in `features/` exports one of these as its default. */
export interface Feature {
  /** Operations that need no session. Their changes are saved automatically. */
  open?: OpenOperations;
  /** Read-only operations. One that does store something calls `broker.save()`. */
  operations?: Operations;
  /** Operations that change data. They are saved automatically and refused to view-only logins. */
  changes?: Operations;
  /** Runs once when the broker starts. */
  start?(broker: Broker, channel: Channel): void;
  /** Cleans up after `start`, such as its timers. */
  stop?(broker: Broker): void;
  /** Runs for each client of the event channel. */
  connect?(socket: Connection, broker: Broker): void;
}
