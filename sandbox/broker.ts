import type { Server } from "socket.io";
import { newAccount, type Opening, seedAccounts } from "./accounts.ts";
import { Refused } from "./answers.ts";
import { OneTimeCodes } from "./codes.ts";
import type { Settings } from "./settings.ts";
import { Store } from "./store.ts";
import type { Account, Fields } from "./types.ts";

export interface Session {
  account: number;
  viewOnly: boolean;
}

const uplines = ["admin_id", "super_id", "master_id", "broker_id"] as const;

/** The field of an account's record that names the members of its tree, by role. */
const uplineOfRole: Partial<Record<number, (typeof uplines)[number]>> = {
  1: "admin_id",
  2: "super_id",
  3: "master_id",
  5: "broker_id",
};

/** What every feature shares: the accounts and their tree, tables that outlive a restart, and notices. */
export class Broker {
  readonly accounts: Map<number, Account>;
  readonly sessions: Map<string, Session>;
  readonly codes = new OneTimeCodes();
  channel: Server | undefined;
  private readonly store: Store;

  constructor(readonly settings: Settings) {
    this.store = new Store(settings.dataFolder);
    this.accounts = this.table<Account>("accounts");
    this.sessions = this.table<Session, string>("sessions");
    seedAccounts(
      this.accounts,
      settings.brands.map((brand) => brand.server),
    );
    this.save();
  }

  /**
   * A table of one feature, kept in the data folder. Changes made by an operation are saved by themselves;
   * a change made by a timer needs `save()`.
   */
  table<T, K extends string | number = number>(name: string): Map<K, T> {
    return this.store.table<T, K>(name);
  }

  save(): void {
    this.store.save();
  }

  flush(): void {
    this.store.flush();
  }

  /** Ids arrive as numbers and as texts. */
  account(id: unknown): Account | undefined {
    return this.accounts.get(Number(id));
  }

  find(server: string, username: string): Account | undefined {
    const wanted = username.trim().toLowerCase();
    for (const account of this.accounts.values()) {
      if (account.server === server && account.username.toLowerCase() === wanted) return account;
    }
    return undefined;
  }

  isBelow(account: Account, upline: Account): boolean {
    if (account.server !== upline.server || account.id === upline.id) return false;
    if (upline.type === 0) return true;
    const field = uplineOfRole[upline.type];
    return field !== undefined && account[field] === upline.id;
  }

  /** Everybody under an account, at any depth. */
  below(account: Account): Account[] {
    return [...this.accounts.values()].filter((other) => this.isBelow(other, account));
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

  /** Opens an account directly under `parent` and tells the account lists. */
  openAccount(parent: Account, opening: Opening): Account {
    if (this.find(opening.server, opening.username))
      throw new Refused("This username is already registered.");
    const account = newAccount(Math.max(...this.accounts.keys()) + 1, parent, opening);
    this.accounts.set(account.id, account);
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

  /** Ends the sessions of an account on all devices, but for the one that asks. */
  endSessions(account: Account, keptToken?: string): void {
    for (const [token, session] of this.sessions) {
      if (session.account === account.id && token !== keptToken) this.sessions.delete(token);
    }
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

const reloadFieldOfRole: Record<number, string | undefined> = {
  1: "admin",
  2: "super",
  3: "master",
  4: "id",
  5: "broker",
  6: "sub_broker",
};

function ownField(account: Account): Fields {
  const field = reloadFieldOfRole[account.type];
  return field ? { [field]: account.id } : {};
}
