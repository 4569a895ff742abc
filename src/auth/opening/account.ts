import { num } from "@/core/read";

/** The account-opening rules, independent of the forms. */

export type AccountKind = "real" | "demo";
export type Currency = "INR" | "USD";

export interface OpeningFields {
  first_name: string;
  last_name: string;
  /** Year-month-day. For a real account it is only used for the age check. */
  dob: string;
  mobile: string;
  email: string;
  currency: Currency;
  /** An amount picked from the list is text. */
  deposit: number | string;
}

/** The credentials of a newly opened account, shown once. */
export interface OpenedAccount {
  kind: AccountKind;
  username: string;
  password: string;
  investor_password: string;
  server: string;
  /** No answer came, so it is not known whether the account was opened. */
  isUnconfirmed?: true;
  /** The virtual money of a demo account. */
  deposit?: number | string;
  currency?: string;
}

export const DEMO_DEPOSIT_CHOICES: Record<Currency, readonly number[]> = {
  INR: [100_000, 500_000, 1_000_000, 2_500_000, 5_000_000, 10_000_000],
  USD: [1000, 5000, 10_000, 25_000, 50_000, 100_000],
};

export const DEFAULT_DEMO_DEPOSIT: Record<Currency, number> = { INR: 1_000_000, USD: 10_000 };

export const noFields: OpeningFields = {
  first_name: "",
  last_name: "",
  dob: "",
  mobile: "",
  email: "",
  currency: "INR",
  deposit: DEFAULT_DEMO_DEPOSIT.INR,
};

export function formatDepositAmount(amount: number | string, currency = "INR"): string {
  const isDollar = currency === "USD";
  return `${num(amount).toLocaleString(isDollar ? "en-US" : "en-IN")} ${isDollar ? "USD" : "INR"}`;
}

const YEAR = 31_557_600_000;
const ADULT = 18;

export function ageInYears(date: string, now = Date.now()): number {
  const born = Date.parse(date);
  return Number.isNaN(born) ? 0 : (now - born) / YEAR;
}

/** The latest birth date of an adult. */
export const latestBirthDate = (now = Date.now()): string =>
  new Date(now - ADULT * YEAR).toISOString().slice(0, 10);

export const isTooYoung = (dob: string): boolean => dob !== "" && ageInYears(dob) < ADULT;

/** Real accounts are identified by the last ten digits, whatever country code precedes them. */
export const tenDigits = (mobile: string): string => mobile.replace(/\D/g, "").slice(-10);

export const demoMobile = (mobile: string): string => mobile.replace(/[\s-]/g, "");

export const isMobileValid = (kind: AccountKind, mobile: string): boolean =>
  kind === "real" ? tenDigits(mobile).length === 10 : /^\+?\d{8,15}$/.test(demoMobile(mobile));

/** Whether the personal details allow an account of this kind. */
export function areDetailsComplete(kind: AccountKind, fields: OpeningFields): boolean {
  return (
    fields.first_name.trim() !== "" &&
    fields.last_name.trim() !== "" &&
    ageInYears(fields.dob) >= ADULT &&
    isMobileValid(kind, fields.mobile) &&
    /^[^\s@]+@[^\s@]+\.[^\s@]+$/.test(fields.email.trim())
  );
}

/** A uniformly random whole number below `limit`. */
function randomBelow(limit: number): number {
  const range = 2 ** 32 - (2 ** 32 % limit);
  const [value = 0] = crypto.getRandomValues(new Uint32Array(1));
  return value < range ? value % limit : randomBelow(limit);
}

export function generateLoginName(firstName: string): string {
  const letters = firstName.replace(/[^A-Za-z]/g, "").toUpperCase() || "USER";
  return letters.slice(0, 4) + (1000 + randomBelow(9000));
}

/** Leaves out characters that are easily confused. */
const PASSWORD_CHARACTERS = "abcdefghjkmnpqrstuvwxyzABCDEFGHJKLMNPQRSTUVWXYZ23456789";

export const generatePassword = (length: number): string =>
  Array.from({ length }, () => PASSWORD_CHARACTERS[randomBelow(PASSWORD_CHARACTERS.length)]).join("");

export const accountType = ({ kind, currency }: Pick<OpenedAccount, "kind" | "currency">): string =>
  kind === "real" ? "Live · INR" : `Demo · ${currency || "INR"}`;

/** The server name as shown, with the kind of account. */
export const serverOf = (kind: AccountKind, server: string): string =>
  `${server}-${kind === "real" ? "Live" : "Demo"}`;

export const accountText = (account: OpenedAccount, server: string): string =>
  [
    `Server: ${serverOf(account.kind, server)}`,
    `Account: ${accountType(account)}`,
    `Login: ${account.username}`,
    `Password: ${account.password}`,
    `Investor password: ${account.investor_password || "-"}`,
  ].join("\n");
