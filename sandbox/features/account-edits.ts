import { type Fields, num, text } from "../../src/core/read.ts";
import type { Account } from "../accounts/account.ts";
import { clientBelow, requireBrokerFor } from "../accounts/clients.ts";
import type { Broker } from "../broker.ts";
import type { Feature } from "../feature.ts";
import { type Answer, Refused, success } from "../server/answers.ts";

type Edit = (account: Account, record: Fields, broker: Broker) => Answer;

/** A sharing percentage is part of the upline's, so it cannot be higher. */
function sharingUnder(upline: Account | undefined, value: unknown): number {
  const [percent, cap] = [num(value, -1), num(upline?.sharing)];
  if (percent < 0 || percent > cap) throw new Refused(`The sharing must be between 0% and ${cap}%.`);
  return percent;
}

/** The type words of `edit_user`. */
const edits = new Map<string, Edit>(
  Object.entries({
    edit_sharing(account, record, broker) {
      account.sharing = sharingUnder(broker.uplinesOf(account)[0], record.sharing);
      return success();
    },
  } satisfies Record<string, Edit>),
);

function clientOfMaster(broker: Broker, caller: Account, id: unknown): Account {
  if (caller.type === 5) throw new Refused("Only a master or a higher level can change this.");
  return clientBelow(broker, caller, id);
}

export default {
  changes: {
    edit_user({ caller, record }, broker) {
      const account = broker.target(caller, record.user_id);
      if (account === caller) throw new Refused("Only your upline can change this.");
      const edit = edits.get(text(record.type));
      if (!edit) throw new Refused("There is no such setting.");
      return edit(account, record, broker);
    },

    edit_user_broker({ caller, record }, broker) {
      const client = clientOfMaster(broker, caller, record.user_id);
      requireBrokerFor(broker, client, record.broker_id);
      client.broker_id = num(record.broker_id);
      broker.reloadFor(client);
      return success();
    },

    edit_user_broker_sharing({ caller, record }, broker) {
      const client = clientOfMaster(broker, caller, record.user_id);
      if (!client.broker_id) throw new Refused("This client has no broker.");
      client.bb_sharing = sharingUnder(broker.account(client.master_id), record.broker_sharing);
      return success();
    },
  },
} satisfies Feature;
