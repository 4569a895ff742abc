/*
 * Draws the grid of switches and reset buttons for the account in the settings context. Plain
 * on/off fields come from switchesOf and are flipped by AccountSwitch; the two resets and the
 * support channel need requests of their own and are separate components here. Each of those wraps
 * its request in useSubmit under a key made of the account id and the action, and shows the busy
 * flag it gets back.
 */
import type { AnswerOf } from "@/core/api/contract";
import { useSubmit } from "@/core/api/submit";
import { useLoad } from "@/core/api/useLoad";
import { flag } from "@/core/read";
import { BELOW_OWNER, UserRole } from "@/core/roles";
import { useSession } from "@/core/session/session";
import { resetTransactionPassword, setSupportAccess, setSwitch } from "../../account/actions";
import { type AccountDetail, hasRole } from "../../account/detail";
import { useSettings } from "../context";
import { AccountSwitch, SwitchButton, switchGridClass } from "./SwitchButton";
import { switchesOf } from "./switches";

const SUPPORT_ROLES = [UserRole.super, UserRole.master, UserRole.broker];

export function SwitchRow() {
  const { account } = useSettings();
  // The role of the person looking, not of the account shown: it decides which alert field the
  // ALERT switch writes.
  const viewerRole = useSession((session) => session.role);
  return (
    <div className={switchGridClass}>
      <PasswordReset account={account} />
      {switchesOf(account, viewerRole).map(({ field, label, permission }) => (
        <AccountSwitch key={field} field={field} label={label} permission={permission} />
      ))}
      {hasRole(account, SUPPORT_ROLES) && <SupportAccess account={account} />}
      {hasRole(account, BELOW_OWNER) && <TransactionPasswordReset account={account} />}
    </div>
  );
}

/**
 * Goes through the same setSwitch request as a real switch, with reset_password as the field.
 * Since no isOn is passed, the button is red, has no dot and sets no aria-pressed.
 */
function PasswordReset({ account: { id, username } }: { account: AccountDetail }) {
  const [submit, busy] = useSubmit(`setting:${id}:reset_password`);
  const reset = () =>
    submit(() => setSwitch(id, "reset_password", false), {
      what: `Reset the password of ${username}`,
      where: `the login of ${username}`,
      done: () => "RESET PASSWORD updated successfully",
      refused: "Failed to update status",
      network: "Network error while updating status",
    });
  return (
    <SwitchButton busy={busy} onClick={reset}>
      RESET PASSWORD
    </SwitchButton>
  );
}

function TransactionPasswordReset({ account: { id, username } }: { account: AccountDetail }) {
  const [submit, busy] = useSubmit(`setting:${id}:reset_tpassword`);
  // Unlike the login password reset, this one supplies a confirm text, because the account holder
  // has to choose a new password afterwards.
  const reset = () =>
    submit(() => resetTransactionPassword(id), {
      what: `Reset the transaction password of ${username}`,
      where: `the login of ${username}`,
      confirm: {
        title: "Reset T-Password",
        message: `Reset the transaction password of ${username}? They must set a new strong one at their next login.`,
        confirmText: "Reset",
      },
      done: "Done",
      refused: "Could not reset",
    });
  return (
    <SwitchButton busy={busy} onClick={reset}>
      <span>
        RESET <span className="whitespace-nowrap">T-PASSWORD</span>
      </span>
    </SwitchButton>
  );
}

/**
 * Reads both the loaded record and the answer to a change, so the two must keep the same fields.
 */
const readAccess = (answer: AnswerOf<"support_channel_perm">) => ({
  allowed: flag(answer.allowed),
  canToggle: flag(answer.can_toggle),
});

function SupportAccess({ account: { id, username } }: { account: AccountDetail }) {
  const {
    data: access,
    patch,
    reload,
  } = useLoad("support_channel_perm", { user_id: id }, { read: readAccess });
  // Has to stay above the early return below, since hooks must run in the same order on every
  // render.
  const [submit, busy] = useSubmit(`setting:${id}:support`);
  if (!access?.canToggle) return null;
  // The new state is taken from the answer and patched into the loaded data, so the switch is
  // right at once and stays so if the reload that follows fails.
  const send = async () => {
    const answer = await setSupportAccess(id, !access.allowed);
    patch(() => readAccess(answer));
    return answer;
  };
  const toggle = () =>
    submit(send, {
      what: `Switch SUPPORT CHANNEL of ${username} ${access.allowed ? "off" : "on"}`,
      where: `the settings of ${username}`,
      done: "Updated",
      refused: "Could not change support channel access",
      reload,
    });
  return (
    <SwitchButton
      title="Let this account set its own WhatsApp / Telegram / call support contacts"
      isOn={access.allowed}
      busy={busy}
      onClick={toggle}
    >
      SUPPORT CHANNEL
    </SwitchButton>
  );
}
