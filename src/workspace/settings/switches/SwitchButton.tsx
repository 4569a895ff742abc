import type { ComponentProps } from "react";
import type { Permission } from "@/core/accounts/permissions";
import { useIsGroupSending } from "@/core/api/submit";
import { useOwnPlace } from "@/core/table/useOwnPlace";
import { cx } from "@/core/ui/cx";
import { TONE_TINT } from "@/core/ui/tones";
import type { AccountDetail, SwitchField } from "../../account/detail";
import { useSwitch } from "../../account/useSwitch";
import { useSettings } from "../context";

interface SwitchButtonProps extends ComponentProps<"button"> {
  /** Undefined for an action, which is always red. */
  isOn?: boolean;
  busy: boolean;
}

/** The dot is filled while on, so that the state does not depend on colour alone. */
export const SwitchButton = ({ isOn, busy, children, ...rest }: SwitchButtonProps) => (
  <button
    ref={useOwnPlace(isOn)}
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

interface AccountSwitchProps {
  field: SwitchField;
  label: string;
  /** Precedes the label in texts: the segment that a tag belongs to. */
  subject?: string;
  permission?: Permission;
}

function describe(field: SwitchField, label: string, { [field]: isOn, username }: AccountDetail): string {
  if (field === "status") return `${isOn ? "Suspend" : "Activate"} ${username}`;
  if (field === "lot_volume")
    return `Charge the MCX Future commission of ${username} by ${isOn ? "lot" : "volume"}`;
  return `Switch ${label} of ${username} ${isOn ? "off" : "on"}`;
}

/** Flips one field of the account. */
export function AccountSwitch({ field, label, subject, permission }: AccountSwitchProps) {
  const settings = useSettings();
  const { account, permissions } = settings;
  const fullLabel = subject ? `${subject} ${label}` : label;
  const [flip, busy] = useSwitch(settings, field, {
    what: describe(field, fullLabel, account),
    done: () => `${fullLabel} updated successfully`,
    refused: "Failed to update status",
    network: "Network error while updating status",
  });
  // Terms that are being saved leave out the carry margin, or not, by this switch.
  const isSavingTerms = useIsGroupSending(`terms:${account.id}`) && field === "intraday_sq";
  return (
    <SwitchButton
      aria-label={fullLabel}
      disabled={isSavingTerms}
      isOn={field === "lot_volume" ? !account.lot_volume : account[field]}
      busy={busy || isSavingTerms}
      onClick={() => (permission ? permissions.guard(permission, flip) : flip())}
    >
      {label}
    </SwitchButton>
  );
}
