import { roundTo } from "../../src/core/format/numbers.ts";
import { type Fields, num } from "../../src/core/read.ts";
import { UserRole } from "../../src/core/roles.ts";
import type { Account } from "../accounts/account.ts";
import { type Permission, requirePermission } from "../accounts/permissions.ts";
import { notifyAccount, termsUplineOf } from "../accounts/profile.ts";
import type { Feature } from "../feature.ts";
import { segments } from "../market/segments.ts";
import { Refused, success } from "../server/answers.ts";
import { refuseIf } from "../server/validation.ts";

type Values = Record<string, number>;

function marginsIn(record: Fields, account: Account, flag: string): Values {
  const margins = { [`margin_${flag}`]: num(record.margin, -1) };
  if (num(account.intraday_sq) === 1) margins[`margin_${flag}_carry`] = num(record.marginCarry, -1);
  return margins;
}

/** Staff hold both MCX rates; a client's request carries the rate of its own mode. */
function ratesIn(record: Fields, account: Account, flag: string): Values {
  const commission = num(record.commission, -1);
  if (flag !== "mcx") return { [`b_${flag}`]: commission };
  if (account.type !== UserRole.client)
    return {
      b_mcx: commission,
      b_mcx_lot: num(record.lot_commission, -1),
      b_mcx_volume: num(record.volume_commission, -1),
    };
  return num(account.lot_volume) === 0
    ? { b_mcx: commission, b_mcx_lot: commission }
    : { b_mcx_volume: commission };
}

export default {
  changes: {
    edit_user_exchange({ caller, record }, broker) {
      const account = broker.target(caller, record.user_id);
      if (account === caller && caller.type !== UserRole.owner)
        throw new Refused("Only your upline can change this.");
      const flag = segments.find((segment) => segment.flag === record.type)?.flag;
      if (!flag) throw new Refused("There is no such segment.");
      const upline = termsUplineOf(account, broker);
      const [margins, rates] = [marginsIn(record, account, flag), ratesIn(record, account, flag)];
      const brokerRate: Values = account.broker_id ? { [`bb_${flag}`]: num(record.broker_sharing, -1) } : {};

      const requireFor = (values: Values, permission: Permission) => {
        if (Object.entries(values).some(([field, value]) => value !== num(account[field])))
          requirePermission(broker, caller, permission);
      };
      requireFor(margins, "edit_margin");
      requireFor({ ...rates, ...brokerRate }, "edit_brokerage");

      const markups = Object.entries(rates).map(([field, rate]) => roundTo(rate - num(upline?.[field]), 6));
      refuseIf(
        [
          Object.values({ ...margins, ...rates, ...brokerRate }).some((value) => value < 0),
          "Please enter valid numbers.",
        ],
        [
          Object.entries(margins).some(([field, margin]) => upline && margin > num(upline[field])),
          "The margin cannot be higher than the upline's.",
        ],
        [Math.min(...markups) < 0, "The commission cannot be lower than the upline's."],
        [
          Object.values(brokerRate).some((rate) => rate > Math.min(...markups)),
          "The broker's rate cannot be more than the client pays above the upline's.",
        ],
      );
      Object.assign(account, margins, rates, brokerRate);
      notifyAccount(broker, account);
      broker.reloadFor(account);
      return success();
    },
  },
} satisfies Feature;
