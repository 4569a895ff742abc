/*
 * Opens client accounts at a visitor's own request, either a demo account at once or an account
 * with a chosen username after a code sent to the mobile number. Both ways end in the same helper,
 * which places the client under a master of the brand. For the second way, the code must be
 * requested first, and the registration must then repeat the same username and mobile number under
 * the same brand.
 */
import { randomBytes, randomInt } from "node:crypto";
import { type Fields, num, text } from "../../src/core/read.ts";
import { UserRole } from "../../src/core/roles.ts";
import { type Account, type Opening, paperMoney } from "../accounts/account.ts";
import type { Broker } from "../broker.ts";
import type { Feature } from "../feature.ts";
import { hashPassword } from "../security/passwords.ts";
import { Refused, success } from "../server/answers.ts";
import { mobileNumber, newPassword, requiredText } from "../server/validation.ts";

/** Starting balance of a demo account opened through sign-up. */
const PAPER_MONEY = 1_000_000;

/** Self-registered clients go under the brand's first active master. */
function openClient(broker: Broker, opening: Omit<Opening, "type">): Account {
  // A map yields its values in insertion order, so "first" means the earliest one added. If the
  // brand has no active master, sign-up is refused.
  const master = [...broker.accounts.values()].find(
    ({ server, type, status }) => server === opening.server && type === UserRole.master && status === 1,
  );
  if (!master) throw new Refused("New accounts cannot be opened at the moment.");
  return broker.openAccount(master, { ...opening, type: UserRole.client } as Opening);
}

/**
 * Ties a code to brand, username and mobile number, so changing any of them between the two calls
 * gives a different purpose. The name is lower-cased, so `Trader1` and `trader1` share one.
 */
const purpose = (brand: string, username: string, mobile: string) =>
  `sign-up ${brand}/${username.toLowerCase()}/${mobile}`;

/**
 * The upper bound of `randomInt` is exclusive, so the number has five digits, from 10000 to 99999.
 * A name already taken in this brand leads to another draw.
 */
function freeDemoName(broker: Broker, brand: string): string {
  const name = `DEMO${randomInt(10_000, 100_000)}`;
  return broker.find(brand, name) ? freeDemoName(broker, brand) : name;
}

const contactsIn = (record: Fields<"email" | "city">): Partial<Account> => ({
  email: text(record.email),
  city: text(record.city),
});

export default {
  open: {
    demo({ record, brand }, broker) {
      const firstName = requiredText(record, "first_name", "Please enter your first name.");
      const lastName = text(record.last_name).trim();
      const deposit = num(record.deposit);
      if (!(deposit > 0)) throw new Refused("Please choose a deposit.");
      // Anything other than exactly `USD` becomes `INR`.
      const currency = record.currency === "USD" ? "USD" : "INR";
      // Four random bytes give eight hex digits. The plain text is kept in a variable because the
      // answer has to show it, while the account receives only the hash.
      const password = randomBytes(4).toString("hex");
      const investorPassword = randomBytes(4).toString("hex");
      const account = openClient(broker, {
        ...contactsIn(record),
        ...paperMoney(deposit),
        server: brand,
        username: freeDemoName(broker, brand),
        name: `${firstName} ${lastName}`.trim(),
        password: hashPassword(password),
        investorPassword: hashPassword(investorPassword),
        // A demo account may have a foreign number.
        mobile: mobileNumber(record, 8),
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
      // Checked before sending, so that no code goes out for a name that is already taken.
      broker.requireFreeName(brand, username);
      broker.codes.send(purpose(brand, username, mobile), mobile);
      return success("OTP sent to your mobile number.");
    },

    /** Creates a real account when `real` is set, else a demo account. */
    signup_register({ record, brand }, broker) {
      const username = requiredText(record, "username", "Please enter a username.");
      const name = requiredText(record, "name", "Please enter your name.");
      const mobile = mobileNumber(record);
      const password = hashPassword(newPassword(record));
      // Comes after the field checks, so a missing name or an unacceptable password is refused
      // before the code is touched, and before the account is opened, so a wrong code leaves no
      // account behind.
      broker.codes.redeem(purpose(brand, username, mobile), record.otp);
      const account = openClient(broker, {
        ...contactsIn(record),
        ...(num(record.real) === 1 ? {} : paperMoney(PAPER_MONEY)),
        server: brand,
        username,
        name,
        password,
        investorPassword: hashPassword(text(record.investor_password)),
        mobile,
      });
      return success("Your account is open.", { username: account.username });
    },
  },
} satisfies Feature;
