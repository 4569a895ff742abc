import type { Server } from "socket.io";
import { type Fields, num } from "../src/core/read.ts";
import { type Account, newAccount, type Opening } from "./accounts/account.ts";
import { uplineLevelOf } from "./accounts/levels.ts";
import { Journal } from "./finance/journal.ts";
import { OneTimeCodes } from "./security/codes.ts";
import { seedAccounts } from "./seeds/accounts.ts";
import { Refused } from "./server/answers.ts";
import { Store } from "./server/store.ts";
import type { Table } from "./server/table.ts";
import type { Settings } from "./settings.ts";

interface Session {
  account: number;
  viewOnly: boolean;
}

/** Names travel in headers, so they keep to the letters that those can carry. */
const LOGIN_NAME = /^[\w.@-]{3,40}$/;

/** What every feature shares: the accounts and their tree, tables that outlive a restart, and notices. */
export class Broker {
  readonly accounts: Map<number, Account>;
  readonly sessions: Map<string, Session>;
  readonly journal: Journal;
  readonly codes = new OneTimeCodes();
  /** Files made for a caller, by the path at which he fetches them. */
  readonly documents = new Map<string, Buffer>();
  channel: Server | undefined;
  private readonly store: Store;
  private readonly owners = new Map<string, Account>();

  constructor(readonly settings: Settings) {
    this.store = new Store(settings.dataFile);
    this.accounts = this.table<Account>("accounts");
    this.sessions = this.table<Session, string>("sessions");
    seedAccounts(
      this.accounts,
      settings.brands.map((brand) => brand.server),
    );
    this.journal = new Journal(this.store);
    for (const account of this.accounts.values()) {
      if (account.type === 0) this.owners.set(account.server, account);
      if (this.journal.of(account).length === 0) this.journal.open(account);
    }
  }

  /**
   * A table of one feature, kept in the data folder. What a change or an operation without a session does to it is
   * stored by itself; whatever else changes it calls `save()`.
   */
  table<T, K extends string | number = number>(name: string): Table<K, T> {
    return this.store.table<T, K>(name);
  }

  nextId(table: string): number {
    return this.store.nextId(table);
  }

  save(): void {
    this.store.save();
  }

  /** Ids arrive as numbers and as texts. */
  account(id: unknown): Account | undefined {
    return this.accounts.get(num(id));
  }

  find(server: string, username: string): Account | undefined {
    const wanted = username.trim().toLowerCase();
    for (const account of this.accounts.values()) {
      if (account.server === server && account.username.toLowerCase() === wanted) return account;
    }
    return undefined;
  }

  isBelow(account: Account, upline: Account): boolean {
    return isBelow(upline)(account);
  }

  /** The accounts under an account, at any depth. */
  below(account: Account): Account[] {
    return [...this.accounts.values()].filter(isBelow(account));
  }

  /** Everybody above an account, the nearest first and the top owner last. */
  uplinesOf(account: Account): Account[] {
    const { broker_id, master_id, super_id, admin_id, server } = account;
    const chain = [broker_id, master_id, super_id, admin_id].map((id) => this.accounts.get(id));
    return [...chain, this.owners.get(server)].filter(
      (upline): upline is Account => upline !== undefined && upline.id !== account.id,
    );
  }

  /** Nobody acts outside his own tree: himself and everybody below him. */
  mayActOn(caller: Account, id: unknown): boolean {
    const target = this.account(id);
    return target !== undefined && (target.id === caller.id || this.isBelow(target, caller));
  }

  /** The account an operation is about: the one named, which must be in the caller's tree, else the caller. */
  target(caller: Account, id: unknown): Account {
    if (id === undefined || id === null || id === "") return caller;
    const target = this.account(id);
    if (!target || !this.mayActOn(caller, id)) throw new Refused("You have no access to this account.");
    return target;
  }

  /** Throws unless a new account may take this login name. */
  requireFreeName(server: string, username: string): void {
    if (!LOGIN_NAME.test(username))
      throw new Refused("A username has at least 3 letters, digits, dots, hyphens or underscores.");
    if (this.find(server, username)) throw new Refused("This username is already registered.");
  }

  /** Opens an account directly under `parent` and tells the account lists. */
  openAccount(parent: Account, opening: Opening): Account {
    this.requireFreeName(opening.server, opening.username);
    const account = newAccount(Math.max(...this.accounts.keys()) + 1, parent, opening);
    this.accounts.set(account.id, account);
    this.journal.open(account);
    const { admin_id, super_id, master_id, broker_id } = account;
    this.notify("add_user", {
      admin_id,
      super_id,
      master_id,
      broker_id,
      user_id: account.id,
      parent_id: parent.id,
    });
    return account;
  }

  /**
   * Ends the sessions of an account on all devices, but for the one that asks. The notice makes the others load
   * something, and the answer to that logs them out.
   */
  endSessions(account: Account, keptToken?: string): void {
    for (const [token, session] of this.sessions) {
      if (session.account === account.id && token !== keptToken) this.sessions.delete(token);
    }
    this.reloadFor(account);
  }

  notify(event: string, payload: Fields = {}): void {
    this.channel?.emit(event, payload);
  }

  /** Tells an account and everybody above it to load their lists again. */
  reloadFor(account: Account): void {
    this.notify("reload", {
      admin: account.admin_id,
      super: account.super_id,
      master: account.master_id,
      broker: account.broker_id,
      ...ownField(account),
    });
  }
}

/** What the notice `reload` calls an account itself; readers of a sharing broker's know two names. */
function ownField({ id, type }: Account): Fields {
  if (type === 4) return { id };
  if (type === 6) return { sub_broker: id, subbroker: id };
  const level = uplineLevelOf(type);
  return level ? { [level]: id } : {};
}

/** Reads the upline once, since lists run the test on every account for each of their rows. */
function isBelow({ id, type, server }: Account): (account: Account) => boolean {
  if (type === 0) return (account) => account.server === server && account.id !== id;
  const level = uplineLevelOf(type);
  if (!level) return () => false;
  const field = `${level}_id` as const;
  return (account) => account[field] === id;
}
