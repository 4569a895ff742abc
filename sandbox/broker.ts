import type { ReceivedEvents, ReloadNotice } from "../src/core/channel/events.ts";
import { num } from "../src/core/read.ts";
import { UserRole } from "../src/core/roles.ts";
import { type Account, newAccount, type Opening } from "./accounts/account.ts";
import { uplineLevelOf } from "./accounts/levels.ts";
import { Journal } from "./finance/journal.ts";
import { OneTimeCodes } from "./security/codes.ts";
import { seedAccounts } from "./seeds/accounts.ts";
import { Refused } from "./server/answers.ts";
import type { Channel } from "./server/channel.ts";
import { Store } from "./server/store.ts";
import type { Table } from "./server/table.ts";
import type { Settings } from "./settings.ts";

interface Session {
  account: number;
  viewOnly: boolean;
}

/** Login names are sent in HTTP headers, so they are limited to ASCII. */
const LOGIN_NAME = /^[\w.@-]{3,40}$/;

/** State shared by all features: the account tree, the journal, persistent tables and the event channel. */
export class Broker {
  readonly accounts: Map<number, Account>;
  readonly sessions: Map<string, Session>;
  readonly journal: Journal;
  readonly codes = new OneTimeCodes();
  /** Generated files by their URL path. */
  readonly documents = new Map<string, Buffer>();
  channel: Channel | undefined;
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
      if (account.type === UserRole.owner) this.owners.set(account.server, account);
      if (this.journal.of(account).length === 0) this.journal.open(account);
    }
  }

  /**
   * A persistent table. It is saved automatically after `open` and `changes` operations; any other writer must call
   * `save()`.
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

  /** Writes unsaved changes at once; `save()` waits a moment. */
  flush(): void {
    this.store.flush();
  }

  /** Ids arrive as numbers or as strings. */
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

  /** An account's uplines, from its parent up to the owner. */
  uplinesOf(account: Account): Account[] {
    const { broker_id, master_id, super_id, admin_id, server } = account;
    const chain = [broker_id, master_id, super_id, admin_id].map((id) => this.accounts.get(id));
    return [...chain, this.owners.get(server)].filter(
      (upline): upline is Account => upline !== undefined && upline.id !== account.id,
    );
  }

  /** A caller may act on itself and its downline only. */
  mayActOn(caller: Account, id: unknown): boolean {
    const target = this.account(id);
    return target !== undefined && (target.id === caller.id || this.isBelow(target, caller));
  }

  /** The account with this id, which must be in the caller's tree. Without an id, the caller. */
  target(caller: Account, id: unknown): Account {
    if (id === undefined || id === null || id === "") return caller;
    const target = this.account(id);
    if (!target || !this.mayActOn(caller, id)) throw new Refused("You have no access to this account.");
    return target;
  }

  /** Throws unless the login name is valid and unused. */
  requireFreeName(server: string, username: string): void {
    if (!LOGIN_NAME.test(username))
      throw new Refused("A username has at least 3 letters, digits, dots, hyphens or underscores.");
    if (this.find(server, username)) throw new Refused("This username is already registered.");
  }

  /** Creates an account directly under `parent` and emits `add_user`. */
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
   * Ends all sessions of an account except `keptToken`. The reload makes the other devices send a request, whose
   * response logs them out.
   */
  endSessions(account: Account, keptToken?: string): void {
    for (const [token, session] of this.sessions) {
      if (session.account === account.id && token !== keptToken) this.sessions.delete(token);
    }
    this.reloadFor(account);
  }

  notify<Event extends keyof ReceivedEvents>(
    event: Event,
    ...payload: Parameters<ReceivedEvents[Event]>
  ): void {
    this.channel?.emit(event, ...payload);
  }

  /** Makes the account and its uplines reload their lists. */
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

/** The field that identifies the account itself in a `reload` event. A sharing broker's is read under two names. */
function ownField({ id, type }: Account): ReloadNotice {
  if (type === UserRole.client) return { id };
  if (type === UserRole.sharingBroker) return { sub_broker: id, subbroker: id };
  const level = uplineLevelOf(type);
  return level ? { [level]: id } : {};
}

/** Reads the upline once, since lists run the test on every account for each of their rows. */
function isBelow({ id, type, server }: Account): (account: Account) => boolean {
  if (type === UserRole.owner) return (account) => account.server === server && account.id !== id;
  const level = uplineLevelOf(type);
  if (!level) return () => false;
  const field = `${level}_id` as const;
  return (account) => account[field] === id;
}
