/*
 * Lets somebody who cannot log in set a new password with a code sent to the registered mobile
 * number. The calls follow one another: send the code, check it, then redeem it together with the
 * new password. Nothing is remembered here between them, so each call finds the account again from
 * username and mobile number, and the last one needs the code once more.
 */
import { type Fields, text } from "../../src/core/read.ts";
import type { Account } from "../accounts/account.ts";
import type { Broker } from "../broker.ts";
import type { Feature, OpenCall } from "../feature.ts";
import { hashPassword } from "../security/passwords.ts";
import { Refused, success } from "../server/answers.ts";
import { mobileNumber, newPassword } from "../server/validation.ts";

/** Username and mobile number must both match; the error does not reveal which one is wrong. */
function registeredAccount(
  { record, brand }: OpenCall<Fields<"username" | "mobile">>,
  broker: Broker,
): Account {
  const mobile = mobileNumber(record);
  const account = broker.find(brand, text(record.username));
  // An unknown username gives undefined, which differs from the number entered, so it ends in the
  // same refusal as a wrong number.
  if (account?.mobile !== mobile) throw new Refused("No account has this username and mobile number.");
  return account;
}

/**
 * Ties a code to one account. With the server in the label, equal usernames on two servers do not
 * share a code.
 */
const purpose = (account: Account) => `password of ${account.server}/${account.username}`;

export default {
  open: {
    cpassword_send_otp(call, broker) {
      const account = registeredAccount(call, broker);
      broker.codes.send(purpose(account), String(account.mobile));
      return success("OTP sent to your registered mobile number.");
    },

    cpassword_verify_otp(call, broker) {
      broker.codes.check(purpose(registeredAccount(call, broker)), call.record.otp);
      return success("OTP verified.");
    },

    cpassword_update(call, broker) {
      const account = registeredAccount(call, broker);
      // Checked before the code is redeemed, so a password that is turned down does not use up the
      // code.
      const password = newPassword(call.record);
      broker.codes.redeem(purpose(account), call.record.otp);
      account.password = hashPassword(password);
      broker.endSessions(account);
      return success("Your password was changed. Please log in.");
    },
  },
} satisfies Feature;
