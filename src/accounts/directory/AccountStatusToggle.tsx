/*
 * Renders one switch for either of an account's two flags and sends the change when it is clicked.
 * The position comes from `SwitchesContext`, not from the account row or from local state, and a
 * click goes through `useSubmit` to `updateStatus`. The outcome then returns to the context, which
 * either records the new position or loads the list again. Whatever renders this switch must
 * therefore provide that context.
 */
import { use } from "react";
import { useSubmit } from "@/core/api/submit";
import { useSession } from "@/core/session/session";
import { useOwnPlace } from "@/core/table/useOwnPlace";
import { cx } from "@/core/ui/cx";
import { Spinner } from "@/core/ui/states/Spinner";
import { TONE_TINT } from "@/core/ui/tones";
import type { AccountRow } from "./account-row";
import { type StatusFlag, updateStatus } from "./actions";
import { SwitchesContext } from "./switches";

const GLOW = "shadow-[0_0_4px_currentColor]";

/**
 * `state` names the present position and `click` what a click would do, so the two are opposites:
 * a switch that is on for `STATUS` reads "Status: Active" and offers "Suspend".
 */
const SWITCHES = {
  STATUS: {
    done: "Account status updated",
    on: {
      label: "Active",
      state: "Status: Active",
      click: "Suspend",
      // Pulses under the pointer only: an animation in every row slows down scrolling.
      dot: `${GLOW} motion-safe:in-[button:hover]:animate-pulse`,
    },
    off: { label: "Suspended", state: "Status: Suspended", click: "Activate", dot: "" },
  },
  ONLY_SQ: {
    done: "Close-Only mode updated",
    on: { label: "SQ Only", state: "Close Only: Active", click: "Allow All Trade", dot: "" },
    off: { label: "SQ Only", state: "Close Only: Inactive", click: "Enable SQ Only", dot: GLOW },
  },
};

/** Switches an account's status or its close-only mode. It moves only once the backend has confirmed. */
export function AccountStatusToggle({ account, flag }: { account: AccountRow; flag: StatusFlag }) {
  const switches = use(SwitchesContext);
  // Fails at once when the provider is absent, since without it the position and the form to send
  // are both unknown.
  if (!switches) throw new Error("AccountStatusToggle needs a SwitchesContext.");
  const isOn = switches.isOn(account, flag);
  const button = useOwnPlace<HTMLButtonElement>(isOn);
  const viewOnly = useSession((session) => session.viewOnly);
  // The key holds both flag and account, for example `update_status:STATUS:42`, so the two
  // switches of one account have different keys.
  const [submit, isSending] = useSubmit(`update_status:${flag}:${account.id}`);
  const { label, state, click, dot } = SWITCHES[flag][isOn ? "on" : "off"];

  const toggle = async () => {
    // `isOn` is the position before the click, and `updateStatus` works out what to send. For a
    // switch that is on, the form "previous" sends true and "next" sends 0.
    const { status } = await submit(() => updateStatus(account.receivedId, flag, isOn, switches.form), {
      what:
        flag === "STATUS"
          ? `${click} ${account.username}`
          : `Switch close-only mode of ${account.username} ${isOn ? "off" : "on"}`,
      where: "the account list",
      done: SWITCHES[flag].done,
      refused: "Failed to update status",
      network: "Network connection error encountered.",
    });
    // `isOn` still has its value from the render that was clicked, so its negation is the position
    // just confirmed.
    if (status === "done") switches.confirm(account, flag, !isOn);
    // The change may or may not have happened, so the list is loaded again instead of guessing.
    // With any other status the switch stays where it was.
    if (status === "unknown") switches.reload();
  };

  return (
    <button
      ref={button}
      type="button"
      role="switch"
      aria-checked={isOn}
      aria-busy={isSending || undefined}
      title={viewOnly ? state : `${state} (Click to ${click})`}
      disabled={viewOnly}
      onClick={toggle}
      className={cx(
        "inline-flex h-8 shrink-0 items-center justify-center gap-1.5 rounded-full align-middle font-semibold text-3xs uppercase lg:h-6",
        "enabled:hover:ring-1 enabled:hover:ring-current disabled:cursor-default",
        flag === "STATUS" ? "w-23" : "w-19",
        TONE_TINT[isOn ? "buy" : "sell"],
      )}
    >
      {isSending ? (
        <Spinner className="size-3!" />
      ) : (
        // Filled when on and hollow when off, so the position does not depend on colour alone.
        <span className={cx("size-2 rounded-full border border-current", isOn && "bg-current", dot)} />
      )}
      {isSending ? "..." : label}
    </button>
  );
}
