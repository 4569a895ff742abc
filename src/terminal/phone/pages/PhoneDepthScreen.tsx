/*
 * Shows the depth of market for one instrument, with buttons to sell, buy and close at market.
 * useLadder supplies the rows, the lots, the quote, the positions and a staged order, while this
 * screen adds the volume format and the sheets. A staged order waits in a sheet: confirming it
 * places the order, and closing the sheet unstages it. Closing a position goes through act from
 * the terminal state.
 */
import { useState } from "react";
import { closePosition, priceText } from "@/chart";
import { formatMoney } from "@/core/format/numbers";
import { DecimalInput } from "@/core/ui/fields/DecimalInput";
import type { Position } from "@/portfolio";
import { LadderRows } from "../../LadderRows";
import { dealText } from "../../model/deals";
import type { Listing } from "../../model/instruments";
import { shortVolume } from "../../model/ladder";
import { moneyText, moveClass, SIDE_FILL, SIDE_TEXT } from "../../parts";
import { useTerminal } from "../../state/terminal";
import { useLadder } from "../../state/useOrderEntry";
import { BackButton, HeaderTextButton, TerminalHeader } from "../ui/bars";
import { TerminalActionSheet, TerminalScreen } from "../ui/overlays";
import { ActionButton, BidAndAsk, Chooser, CLOSE_FILL, InertStepper } from "./parts";

/**
 * Formats one volume of the ladder in the unit chosen in the header.
 */
function volumeText(volume: number, isInLots: boolean): string {
  // A volume of 0 leaves the cell blank.
  if (!volume) return "";
  // The fallback applies when shortVolume gives no short form. In lots, 3 is then written without
  // decimals and 2.5 with two.
  if (isInLots) return shortVolume(volume, 2) ?? formatMoney(volume, Number.isInteger(volume) ? 0 : 2);
  // Amounts fall back to whole numbers, so 1234.6 becomes 1235.
  return shortVolume(volume, 2) ?? String(Math.round(volume));
}

export function PhoneDepthScreen({ instrument, onClose }: { instrument: Listing; onClose: () => void }) {
  const { act, tally } = useTerminal();
  const ladder = useLadder(instrument);
  const { positions, staged, digits } = ladder;
  const [isInLots, setInLots] = useState(true);
  // Both sheets list the same positions. "positions" is for viewing, and "close" makes each item
  // close its position.
  const [sheet, setSheet] = useState<"positions" | "close">();
  const { name } = instrument;

  const close = (position: Position) => act(() => closePosition(position));
  // Builds a sheet item for a position. It reads the sheet state, so run is set only in the close
  // sheet.
  const positionItem = (position: Position) => {
    // The tally may have no entry for the position yet. The colour then treats the profit as 0,
    // while moneyText still receives undefined and can tell the two apart.
    const profit = tally.entry(position.id)?.pf;
    return {
      key: position.id,
      label: `#${position.id} ${dealText(position)} · ${priceText(position.rate, digits)} → ${moneyText(profit)}`,
      className: moveClass(profit ?? 0),
      run: sheet === "close" ? () => close(position) : undefined,
    };
  };
  // Two entries are enough to tell none, one and several positions apart.
  const [first, second] = positions;

  // The Close button depends on that count: with no position it is disabled, with one it closes
  // that position at once, and with two or more it opens the sheet to choose from. Sell and Buy
  // skip the staging sheet and place a market order directly.
  return (
    <TerminalScreen label={`Depth of ${name}`} onClose={onClose}>
      <TerminalHeader
        title={
          first ? <Chooser label={name} className="text-brand" onClick={() => setSheet("positions")} /> : name
        }
        left={<BackButton onClick={onClose} />}
        right={<HeaderTextButton label={isInLots ? "Lots" : "Amount"} onClick={() => setInLots(!isInLots)} />}
      />
      <div className="grid grid-cols-3 gap-2 border-line border-b p-2 *:h-10 *:rounded-lg *:border *:border-line">
        <InertStepper label="sl" />
        <DecimalInput
          label="Volume in lots"
          value={ladder.lots}
          onChange={ladder.setLots}
          className="font-semibold"
        />
        <InertStepper label="tp" />
      </div>
      <LadderRows
        ladder={ladder}
        volumeText={(volume) => volumeText(volume, isInLots)}
        rowClass="h-9 grid-cols-[1fr_7rem_3.25rem_3.25rem] text-sm"
      />
      <div className="flex gap-2 border-line border-t px-2 pt-2">
        <ActionButton className={SIDE_FILL.sell} onPress={() => ladder.place("sell", "market")}>
          Sell
        </ActionButton>
        <ActionButton
          className={first ? CLOSE_FILL : "bg-off"}
          disabled={!first}
          onPress={() => (first && !second ? close(first) : setSheet("close"))}
        >
          Close
        </ActionButton>
        <ActionButton className={SIDE_FILL.buy} onPress={() => ladder.place("buy", "market")}>
          Buy
        </ActionButton>
      </div>
      <BidAndAsk quote={ladder.quote} digits={digits} />
      {staged && (
        <TerminalActionSheet
          title="Place pending order"
          subtitle={staged.label}
          items={[{ label: staged.label, className: SIDE_TEXT[staged.side], run: staged.place }]}
          onClose={ladder.unstage}
        />
      )}
      {sheet && (
        <TerminalActionSheet
          title={sheet === "close" ? "Select position to close" : `${name} positions`}
          items={positions.map(positionItem)}
          onClose={() => setSheet(undefined)}
        />
      )}
    </TerminalScreen>
  );
}
