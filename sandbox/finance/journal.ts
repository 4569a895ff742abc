import type { InterestFields } from "../../src/core/api/records.ts";
import { num } from "../../src/core/read.ts";
import type { Account } from "../accounts/account.ts";
import { timestamp } from "../server/days.ts";
import type { Store } from "../server/store.ts";
import type { Table } from "../server/table.ts";
import { fromCents, toCents } from "../trading/money.ts";

const FIGURES = ["balance", "credit", "deposit_interest"] as const;

type Figure = (typeof FIGURES)[number];

/** The kinds of money movement, and the figures of the account that each one changes. */
const figuresOf = {
  /** Booked profit or loss of a trade. */
  result: ["balance"],
  brokerage: ["balance"],
  /** One night's interest: earned minus charged. */
  interest: ["balance"],
  /** Credit that an upline gives or takes back. */
  credit: ["balance", "credit"],
  /** A change of the balance alone, such as an amount settled outside the platform. */
  adjustment: ["balance"],
  /** An approved deposit or withdrawal. */
  wallet: ["balance"],
  /** Cash that earns interest. */
  interestDeposit: ["deposit_interest"],
  /** A voucher of the cash book. */
  cash: [],
} as const satisfies Record<string, readonly Figure[]>;

export type Kind = keyof typeof figuresOf;

export interface Entry {
  id: number;
  user_id: number;
  date_created: string;
  kind: Kind;
  /** Positive in the account's favour. */
  cents: number;
  remarks?: string;
  comment?: string;
  /** On results and brokerage: the trade and its segment. */
  trade_id?: number;
  segment?: string;
  /** On interest deposits: the rate agreed with it, in percent. */
  interest_rate?: number;
  /** On interest: the figures it was calculated from, as `load_interest` lists them. */
  calculation?: InterestFields;
}

export type Details = Partial<Omit<Entry, "id" | "user_id" | "kind" | "cents">>;

function apply(account: Account, kind: Kind, cents: number): void {
  for (const figure of figuresOf[kind]) {
    Object.assign(account, { [figure]: fromCents(toCents(num(account[figure])) + cents) });
  }
}

/** Every movement of money. Nothing else changes a balance, so all statements built on it agree. */
export class Journal {
  private readonly entries: Table<number, Entry>;

  constructor(private readonly store: Store) {
    this.entries = store.table<Entry>("journal");
  }

  of(account: Account): Entry[] {
    return this.entries.of(account);
  }

  post(account: Account, kind: Kind, cents: number, details: Details = {}): void {
    const id = this.store.nextId("journal");
    const date_created = details.date_created ?? timestamp();
    this.entries.set(id, { id, user_id: account.id, kind, cents, date_created, ...details });
    apply(account, kind, cents);
  }

  /** Removes entries and undoes them, so that their week reads as if they had never been posted. */
  remove(account: Account, matches: (entry: Entry) => boolean): void {
    for (const { id, kind, cents } of this.of(account).filter(matches)) {
      this.entries.delete(id);
      apply(account, kind, -cents);
    }
  }

  /** Posts the money that a new account starts with. */
  open(account: Account): void {
    const credit = toCents(account.credit);
    const openings: [Kind, number, string][] = [
      ["credit", credit, "Opening credit"],
      ["adjustment", toCents(account.balance) - credit, "Opening balance"],
      ["interestDeposit", toCents(num(account.deposit_interest)), "Opening cash deposit"],
    ];
    const date_created = String(account.date_created);
    this.recalculate(account);
    for (const [kind, cents, remarks] of openings) {
      const interest_rate = kind === "interestDeposit" ? num(account.deposit_interest_rate) : undefined;
      if (cents !== 0) this.post(account, kind, cents, { remarks, date_created, interest_rate });
    }
  }

  /** Sets the account's figures to the sums of its entries. */
  recalculate(account: Account): void {
    for (const figure of FIGURES) Object.assign(account, { [figure]: 0 });
    for (const { kind, cents } of this.of(account)) apply(account, kind, cents);
  }
}
