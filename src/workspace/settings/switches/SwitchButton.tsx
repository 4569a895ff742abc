import type { ComponentProps } from "react";
import type { Permission } from "@/core/accounts/permissions";
import { useSubmit } from "@/core/api/submit";
import { getSession, updateProfile } from "@/core/session/session";
import { emit } from "@/core/signals";
import { cx } from "@/core/ui/cx";
import { TONE_TINT } from "@/core/ui/tones";
import { setSwitch } from "../../account/actions";
import type { SwitchField } from "../../account/detail";
import { useSettings } from "../context";

interface SwitchButtonProps extends ComponentProps<"button"> {
  /** Undefined for an action, which is always red. */
  isOn?: boolean;
  busy: boolean;
}

/** The dot is filled while on, so that the state does not depend on colour alone. */
export const SwitchButton = ({ isOn, busy, children, ...rest }: SwitchButtonProps) => (
  <button
    type="button"
    aria-pressed={isOn}
    aria-busy={busy}
    {...rest}
    className={cx(
      "flex h-10 items-center gap-1.5 text-left leading-tight rounded-md border border-current/20 px-2 font-semibold text-2xs transition hover:border-current aria-busy:opacity-50 lg:h-8",
      TONE_TINT[isOn ? "buy" : "sell"],
    )}
  >
    {isOn !== undefined && (
      <span className={cx("size-2 shrink-0 rounded-full border border-current", isOn && "bg-current")} />
    )}
    {children}
  </button>
);

/** A grid of switches of equal width. */
export const switchGridClass = "grid grid-cols-[repeat(auto-fill,minmax(7rem,1fr))] gap-1.5";

export const switchTexts = (label: string) => ({
  done: () => `${label} updated successfully`,
  refused: "Failed to update status",
  network: "Network error while updating status",
});

interface AccountSwitchProps {
  field: SwitchField;
  label: string;
  /** Precedes the label in the toast: the segment that a tag belongs to. */
  subject?: string;
  permission?: Permission;
}

/** Flips one field of the account. */
export function AccountSwitch({ field, label, subject, permission }: AccountSwitchProps) {
  const { account, apply, reload, permissions } = useSettings();
  const [submit, busy] = useSubmit(`setting:${account.id}:${field}`);
  const fullLabel = subject ? `${subject} ${label}` : label;
  const isMode = field === "lot_volume";

  const toggle = async () => {
    const next = !account[field];
    const { status } = await submit(() => setSwitch(account.id, field, next), switchTexts(fullLabel));
    if (status === "unknown") void reload();
    if (status !== "done") return;
    apply({ [field]: next });
    if (isMode) {
      // The rates of the other mode are not known until the account has reloaded.
      apply({ b_mcx_lot: 0, b_mcx_volume: 0, bb_mcx: 0 });
      void reload();
    }
    if (account.id === getSession().id) {
      updateProfile({ [field]: Number(next) });
      emit("auth_state_changed");
    }
  };
  return (
    <SwitchButton
      aria-label={fullLabel}
      isOn={isMode ? !account.lot_volume : account[field]}
      busy={busy}
      onClick={() => (permission ? permissions.guard(permission, toggle) : toggle())}
    >
      {label}
    </SwitchButton>
  );
}
