import { randomInt } from "node:crypto";
import { Refused } from "../server/answers.ts";

const LIFETIME = 5 * 60_000;
const MAX_ATTEMPTS = 5;

interface Code {
  digits: string;
  expires: number;
  failedAttempts: number;
}

/**
 * One-time codes by purpose. They are printed to the console instead of sent by SMS, and never appear in a
 * response.
 */
export class OneTimeCodes {
  private readonly codes = new Map<string, Code>();

  send(purpose: string, mobile: string): void {
    const digits = String(randomInt(1_000_000)).padStart(6, "0");
    this.codes.set(purpose, { digits, expires: Date.now() + LIFETIME, failedAttempts: 0 });
    console.log(`One-time code for ${mobile} (${purpose}): ${digits}`);
  }

  /** Throws unless `typed` is the code last sent for this purpose. */
  check(purpose: string, typed: unknown): void {
    const code = this.codes.get(purpose);
    if (!code || code.expires < Date.now())
      throw new Refused("The OTP has expired. Please ask for a new one.");
    if (typed === code.digits) return;
    code.failedAttempts += 1;
    if (code.failedAttempts >= MAX_ATTEMPTS) this.codes.delete(purpose);
    throw new Refused("Invalid OTP.");
  }

  /** Like `check`, and invalidates the code. */
  redeem(purpose: string, typed: unknown): void {
    this.check(purpose, typed);
    this.codes.delete(purpose);
  }
}
