/*
 * Shows the depth of market for one instrument in a side panel, with order buttons beneath it. The
 * ladder from `useLadder` is the shared state: the stepper edits its lots, a press in the rows
 * stages an order, and the box for the staged order then offers Cancel or Place. Market orders and
 * the close go out directly, without staging. Every request is handed to `unstageAfter`, so the
 * staged order is dealt with in one place.
 */
import { closePosition } from "@/chart";
import { formatMoney } from "@/core/format/numbers";
import { cx } from "@/core/ui/cx";
import { LadderRows } from "../LadderRows";
import type { Listing } from "../model/instruments";
import { shortVolume } from "../model/ladder";
import { SIDE_FILL, SIDE_TEXT } from "../parts";
import { useTerminal } from "../state/terminal";
import { useLadder } from "../state/useOrderEntry";
import { ActionButton, LotsStepper, SidePanel } from "./widgets";

/**
 * Zero gives a dash. A short form is tried first, and the full figure without decimals is used
 * when `shortVolume` returns null or undefined.
 */
const volumeText = (volume: number): string =>
  volume ? (shortVolume(volume, 1) ?? formatMoney(volume, 0)) : "–";

export function DepthOfMarket({ instrument, onClose }: { instrument: Listing; onClose: () => void }) {
  const { act } = useTerminal();
  const ladder = useLadder(instrument);
  const { staged, positions, unstageAfter } = ladder;
  // Close works only when there is exactly one position, since with two or more it would be
  // unclear which is meant. With none or several this is undefined and the button is disabled; the
  // tooltip pointing to the Trade list appears just for several.
  const only = positions.length === 1 ? positions[0] : undefined;
  return (
    <SidePanel title={`Depth Of Market · ${instrument.name}`} onClose={onClose}>
      <div className="border-line border-b p-2">
        <LotsStepper instrument={instrument} entry={ladder} />
      </div>
      <LadderRows ladder={ladder} volumeText={volumeText} rowClass="h-6 grid-cols-[1fr_5.5rem_2rem_2rem]" />
      {staged && (
        <div className="mx-2 mb-2 grid grid-cols-2 gap-2 rounded-md border border-line bg-(--head) p-2">
          <p className={cx("col-span-2 font-semibold", SIDE_TEXT[staged.side])}>{staged.label}</p>
          <button
            type="button"
            onClick={ladder.unstage}
            className="rounded-md border border-line hover:bg-hover"
          >
            Cancel
          </button>
          <ActionButton className="bg-brand text-white" onPress={() => unstageAfter(staged.place())}>
            Place
          </ActionButton>
        </div>
      )}
      <div className="flex gap-1.5 border-line border-t p-2">
        <ActionButton className={SIDE_FILL.sell} onPress={() => unstageAfter(ladder.place("sell", "market"))}>
          Sell
        </ActionButton>
        <ActionButton
          className="border border-line"
          disabled={!only}
          title={positions.length > 1 ? "Close from the Trade list" : undefined}
          onPress={() => only && unstageAfter(act(() => closePosition(only)))}
        >
          Close
        </ActionButton>
        <ActionButton className={SIDE_FILL.buy} onPress={() => unstageAfter(ladder.place("buy", "market"))}>
          Buy
        </ActionButton>
      </div>
    </SidePanel>
  );
}
