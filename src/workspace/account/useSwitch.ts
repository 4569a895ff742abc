import { type SubmitOptions, useSubmit } from "@/core/api/submit";
import type { SegmentKey } from "@/core/segments";
import { getSession, updateProfile } from "@/core/session/session";
import { emit } from "@/core/signals";
import { setSwitch } from "./actions";
import type { SwitchField } from "./detail";
import type { OpenAccount } from "./useAccount";

/** The lock of a segment's terms. */
export const termsLock = (accountId: string, key: SegmentKey): string => `terms:${accountId}:${key}`;

/** The mode of the MCX Future commission is one of that segment's terms. */
export const switchLock = (accountId: string, field: SwitchField): string =>
  field === "lot_volume" ? termsLock(accountId, "mcx") : `setting:${accountId}:${field}`;

/** Flips one field of the account, as the user sees it. */
export function useSwitch(
  { account, apply, reload }: OpenAccount,
  field: SwitchField,
  texts: Pick<SubmitOptions, "what" | "done" | "refused" | "network">,
): [flip: () => void, isSending: boolean] {
  const [submit, isSending] = useSubmit(switchLock(account.id, field));
  const isOn = account[field];
  const send = async () => {
    const answer = await setSwitch(account.id, field, !isOn);
    // The rates of the other mode come with the reload.
    if (field !== "lot_volume") apply({ [field]: !isOn });
    if (account.id === getSession().id) {
      updateProfile({ [field]: Number(!isOn) });
      emit("auth_state_changed");
    }
    return answer;
  };
  const flip = () => void submit(send, { ...texts, where: `the settings of ${account.username}`, reload });
  return [flip, isSending];
}
