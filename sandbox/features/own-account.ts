import { Refused, success } from "../answers.ts";
import { passwordMatches, seal } from "../passwords.ts";
import { profileOf } from "../profile.ts";
import { newPassword, text } from "../text.ts";
import type { Feature } from "../types.ts";

const noticeKinds = ["all", "trade", "pending", "pass", "cancel", "fsq", "market", "move"];

type NoticeSwitches = Record<string, 0 | 1>;

const ownAccount: Feature = {
  operations: {
    single_user: ({ caller, record }, broker) =>
      success("", { data: profileOf(broker.target(caller, record.user_id), broker) }),

    profile: ({ caller }, broker) => success("", { data: profileOf(caller, broker) }),

    load_user_balance: ({ caller, record }, broker) =>
      success("", {
        balance: broker.target(caller, record.user_id).balance,
        whatsapp: "",
        telegram: "",
        cs: "",
      }),

    verify_password({ caller, viewOnly, record }) {
      if (!passwordMatches(record.password, viewOnly ? caller.investorPassword : caller.password))
        throw new Refused("Wrong password.");
      return success();
    },

    notify_settings({ caller }, broker) {
      const chosen = broker.table<NoticeSwitches>("notice_switches").get(caller.id);
      const allOn = Object.fromEntries(noticeKinds.map((kind) => [kind, 1]));
      return success("", { settings: { ...allOn, ...chosen } });
    },
  },

  changes: {
    lock_my_account({ caller }, broker) {
      caller.status = 0;
      broker.endSessions(caller);
      return success("Your account is locked. Your broker can unlock it.");
    },

    change_password({ caller, headers, record }, broker) {
      if (!passwordMatches(record.old_password, caller.password))
        throw new Refused("The current password is wrong.");
      caller.password = seal(newPassword(record));
      broker.endSessions(caller, headers.token);
      return success("Your password was changed.");
    },

    notify_settings_save({ caller, record }, broker) {
      const kind = text(record, "key");
      if (!noticeKinds.includes(kind)) throw new Refused("There is no such notification.");
      const switches = broker.table<NoticeSwitches>("notice_switches");
      switches.set(caller.id, { ...switches.get(caller.id), [kind]: Number(record.on) === 1 ? 1 : 0 });
      return success("Saved.");
    },
  },
};

export default ownAccount;
