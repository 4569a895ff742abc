/*
 * Opens client accounts from a request and a brand alone, with no caller involved. A demo account
 * is opened in one call, with a generated name and passwords. A regular sign-up takes two: the
 * first sends a code to the mobile number, the second redeems it and opens the account. Both kinds
 * are placed under the same house account of the brand.
 */
import { randomBytes, randomInt } from "node:crypto";
import { Refused, success } from "../answers.ts";
import type { Broker } from "../broker.ts";
import { seal } from "../passwords.ts";
import { mobileNumber, newPassword, requiredText, text } from "../text.ts";
import type { Account, Feature } from "../types.ts";

/** New clients belong to the house: the first master of the brand. */
function houseOf(brand: string, broker: Broker): Account {
  // A Map is read in the order of insertion, so the first match is the master that was added
  // earliest. Without one, nothing can be opened for the brand.
  const house = [...broker.accounts.values()].find(
    (account) => account.server === brand && account.type === 3,
  );
  if (!house) throw new Refused("New accounts cannot be opened at the moment.");
  return house;
}

/**
 * Ties a code to one sign-up, so both calls must build it from the same brand, username and
 * mobile. Capitals in the username do not matter: for brand acme, Anna and anna with mobile 123
 * both give "sign-up acme/anna/123".
 */
const purpose = (brand: string, username: string, mobile: string) =>
  `sign-up ${brand}/${username.toLowerCase()}/${mobile}`;

/**
 * The upper bound is exclusive, so names run from DEMO10000 to DEMO99999. A name already taken in
 * the brand leads to another draw.
 */
function freeDemoName(brand: string, broker: Broker): string {
  const name = `DEMO${randomInt(10_000, 100_000)}`;
  return broker.find(brand, name) ? freeDemoName(brand, broker) : name;
}

const accountOpening: Feature = {
  open: {
    demo({ record, brand }, broker) {
      const firstName = requiredText(record, "first_name", "Please enter your first name.");
      const lastName = text(record, "last_name").trim();
      const deposit = Number(record.deposit);
      // Written as a negation so that NaN is refused too. A missing deposit becomes NaN, and a
      // test for deposit <= 0 would let it through.
      if (!(deposit > 0)) throw new Refused("Please choose a deposit.");
      const currency = record.currency === "USD" ? "USD" : "INR";
      // Four random bytes give eight hex characters. The plain text is kept for the answer below,
      // while the account receives only the sealed form.
      const password = randomBytes(4).toString("hex");
      const investorPassword = randomBytes(4).toString("hex");
      const account = broker.openAccount(houseOf(brand, broker), {
        server: brand,
        username: freeDemoName(brand, broker),
        name: `${firstName} ${lastName}`.trim(),
        type: 4,
        password: seal(password),
        investorPassword: seal(investorPassword),
        mobile: mobileNumber(record),
        email: text(record, "email"),
        balance: deposit,
        credit: deposit,
        demo: 1,
        isDollar: currency === "USD" ? 1 : 0,
      });
      return success("Your demo account is open.", {
        username: account.username,
        password,
        investor_password: investorPassword,
        server: brand,
        deposit,
        currency,
      });
    },

    signup_send_otp({ record, brand }, broker) {
      const username = requiredText(record, "username", "Please enter a username.");
      const mobile = mobileNumber(record);
      // Checked before sending, so no code goes out for a name that is already taken.
      if (broker.find(brand, username)) throw new Refused("This username is already registered.");
      broker.codes.send(purpose(brand, username, mobile), mobile);
      return success("OTP sent to your mobile number.");
    },

    signup_register({ record, brand }, broker) {
      const username = requiredText(record, "username", "Please enter a username.");
      const name = requiredText(record, "name", "Please enter your name.");
      const mobile = mobileNumber(record);
      const password = seal(newPassword(record));
      // Runs after the fields are read and before the account is opened. Its result is not used,
      // so only an exception from it can stop the sign-up.
      broker.codes.redeem(purpose(brand, username, mobile), record.otp);
      const account = broker.openAccount(houseOf(brand, broker), {
        server: brand,
        username,
        name,
        type: 4,
        password,
        investorPassword: seal(text(record, "investor_password")),
        mobile,
        email: text(record, "email"),
        city: text(record, "city"),
      });
      return success("Your account is open.", { username: account.username });
    },
  },
};

export default accountOpening;
