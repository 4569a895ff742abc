/*
 * Changes the margins and commission rates of one account in one segment. The request becomes
 * lists of field names with values, and the same lists serve to find the permissions needed, to
 * compare with the upline's terms and finally to write the account. Writing comes last, so a
 * refused request leaves the account's terms as they were.
 */
import type { TermName } from "../../src/core/api/records.ts";
import { roundTo } from "../../src/core/format/numbers.ts";
import { num } from "../../src/core/read.ts";
import { UserRole } from "../../src/core/roles.ts";
import type { SegmentKey } from "../../src/core/segments.ts";
import type { Account } from "../accounts/account.ts";
import { type Permission, requirePermission } from "../accounts/permissions.ts";
import { notifyAccount, termsUplineOf } from "../accounts/profile.ts";
import type { Feature, Received } from "../feature.ts";
import { segments } from "../market/segments.ts";
import { Refused, success } from "../server/answers.ts";
import { refuseIf } from "../server/validation.ts";

type Term = [name: TermName, value: number];
type Typed = Received<"edit_user_exchange">;

function marginsIn(record: Typed, account: Account, flag: SegmentKey): Term[] {
  // The fallback of -1 makes an unreadable number fail the later check for negative values, so it
  // is not stored as a rate of 0.
  const margins: Term[] = [[`margin_${flag}`, num(record.margin, -1)]];
  if (num(account.intraday_sq) === 1) margins.push([`margin_${flag}_carry`, num(record.marginCarry, -1)]);
  return margins;
}

/** Staff hold both MCX rates; a client's request carries the rate of its own mode. */
function ratesIn(record: Typed, account: Account, flag: SegmentKey): Term[] {
  const commission = num(record.commission, -1);
  if (flag !== "mcx") return [[`b_${flag}`, commission]];
  if (account.type !== UserRole.client)
    return [
      ["b_mcx", commission],
      ["b_mcx_lot", num(record.lot_commission, -1)],
      ["b_mcx_volume", num(record.volume_commission, -1)],
    ];
  // Here the one commission sent is the volume rate, and the account's other two MCX rates stay
  // untouched.
  if (num(account.lot_volume) !== 0) return [["b_mcx_volume", commission]];
  return [
    ["b_mcx", commission],
    ["b_mcx_lot", commission],
  ];
}

export default {
  changes: {
    edit_user_exchange({ caller, record }, broker) {
      const account = broker.target(caller, record.user_id);
      if (account === caller && caller.type !== UserRole.owner)
        throw new Refused("Only your upline can change this.");
      const flag = segments.find((segment) => segment.flag === record.type)?.flag;
      if (!flag) throw new Refused("There is no such segment.");
      const upline = termsUplineOf(broker, account);
      const [margins, rates] = [marginsIn(record, account, flag), ratesIn(record, account, flag)];
      const brokerRate: Term[] = account.broker_id ? [[`bb_${flag}`, num(record.broker_sharing, -1)]] : [];
      const terms = [...margins, ...rates, ...brokerRate];

      const requireFor = (sent: Term[], permission: Permission) => {
        // Values equal to the stored ones need no permission, so someone who may edit only margins
        // can send the whole form back with its rates unchanged.
        if (sent.some(([name, value]) => value !== num(account[name])))
          requirePermission(broker, caller, permission);
      };
      requireFor(margins, "edit_margin");
      requireFor([...rates, ...brokerRate], "edit_brokerage");

      // The smallest markup limits the broker's rate: client rates of 5 and 5 over upline rates of
      // 3 and 4 leave 2 and 1, so the broker may get at most 1. Rounding matters because 0.3 - 0.1
      // gives 0.19999999999999998, which would refuse a broker's rate of 0.2.
      const markups = rates.map(([name, rate]) => roundTo(rate - num(upline?.[name]), 6));
      refuseIf(
        [terms.some(([, value]) => value < 0), "Please enter valid numbers."],
        [
          margins.some(([name, margin]) => upline && margin > num(upline[name])),
          "The margin cannot be higher than the upline's.",
        ],
        [Math.min(...markups) < 0, "The commission cannot be lower than the upline's."],
        [
          brokerRate.some(([, rate]) => rate > Math.min(...markups)),
          "The broker's rate cannot be more than the client pays above the upline's.",
        ],
      );
      for (const [name, value] of terms) account[name] = value;
      notifyAccount(broker, account);
      broker.reloadFor(account);
      return success();
    },
  },
} satisfies Feature;
