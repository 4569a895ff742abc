import { randomInt } from "node:crypto";
import { Refused } from "../server/answers.ts";

const LIFETIME = 5 * 60_000;
const MAX_TRIES = 5;

interface Code {
  digits: string;
  expires: number;
  wrongTries: number;
}

/** One-time codes by what they are for. In place of a text message they appear on the console, never in an answer. */
export class OneTimeCodes {
  private readonly codes = new Map<string, Code>();

  send(purpose: string, mobile: string): void {
    const digits = String(randomInt(1_000_000)).padStart(6, "0");
    this.codes.set(purpose, { digits, expires: Date.now() + LIFETIME, wrongTries: 0 });
    console.log(`One-time code for ${mobile} (${purpose}): ${digits}`);
  }

  /** Throws unless `typed` is the code last sent for this purpose. */
  check(purpose: string, typed: unknown): void {
    const code = this.codes.get(purpose);
    if (!code || code.expires < Date.now())
      throw new Refused("The OTP has expired. Please ask for a new one.");
    if (typed === code.digits) return;
    code.wrongTries += 1;
    if (code.wrongTries >= MAX_TRIES) this.codes.delete(purpose);
    throw new Refused("Invalid OTP.");
  }

  /** As `check`, and the code is used up. */
  redeem(purpose: string, typed: unknown): void {
    this.check(purpose, typed);
    this.codes.delete(purpose);
  }
}
