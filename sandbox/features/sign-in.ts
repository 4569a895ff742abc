import { randomBytes } from "node:crypto";
import { text } from "../../src/core/read.ts";
import { UserRole } from "../../src/core/roles.ts";
import type { Account } from "../accounts/account.ts";
import { recordLogin } from "../accounts/logins.ts";
import { ownProfileOf } from "../accounts/profile.ts";
import type { Broker } from "../broker.ts";
import type { Feature, OpenCall, Received } from "../feature.ts";
import { matchingPassword } from "../security/attempts.ts";
import { Refused, success } from "../server/answers.ts";

/**
 * Finds the account of a login request. The entry key already determines the brand: another brand's server name is
 * refused, a theme's name stands for the brand, and "DEMO" matches its demo accounts only.
 */
function namedAccount({ record, brand }: OpenCall<Received<"login">>, broker: Broker): Account | undefined {
  const server = text(record.server).toUpperCase();
  if (server !== brand && broker.settings.brands.some((other) => other.server === server))
    throw new Refused("This server is not known here.");
  const account = broker.find(brand, text(record.username));
  return server === "DEMO" && account?.demo !== 1 ? undefined : account;
}

/** Staff enter the transaction password after login; the owner has a separate check. */
const asksTransactionPassword = (account: Account) =>
  account.type !== UserRole.client && account.type !== UserRole.owner;

const INVALID = "Invalid username or password.";

export default {
  open: {
    login(call, broker) {
      const account = namedAccount(call, broker);
      if (!account) throw new Refused(INVALID);
      let matching: string | undefined;
      try {
        matching = matchingPassword(broker, account, call.record.password, [
          account.password,
          account.investorPassword,
        ]);
      } finally {
        recordLogin(broker, account, call.record, matching && account.status === 1 ? 1 : 0);
      }
      if (!matching) throw new Refused(INVALID);
      if (account.status !== 1) throw new Refused("Your account is locked. Please contact your broker.");

      const full = matching === account.password;
      const token = randomBytes(24).toString("hex");
      broker.sessions.set(token, { account: account.id, viewOnly: !full });
      return success("Login successful.", {
        userdata: ownProfileOf(broker, account),
        id: account.id,
        server: account.server,
        username: account.username,
        token,
        type: account.type,
        tpassword: asksTransactionPassword(account) ? 1 : 0,
        invester: full ? 0 : 1,
        fcm_token: text(call.record.fcm_token),
      });
    },

    /** Echoes the caller's version, so that no update is ever offered. */
    update({ record }) {
      const version = text(record.version);
      return success("", { data: { android: version, windows: version, mac: version } });
    },

    update_fcm_token({ record, brand }, broker) {
      const account = broker.account(record.id);
      if (account?.server !== brand) throw new Refused("This account is not known here.");
      account.fcm_token = text(record.fcm_token);
      return success();
    },
  },
} satisfies Feature;
