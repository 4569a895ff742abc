/*
 * Offers three ways to square off and asks for confirmation before anything is sent. Picking an
 * option only sets the choice, which brings up the confirmation in the footer and a note on
 * waiting orders. Confirming matches the positions against the masterPl tally once more and passes
 * them to squareOffChosen through useSquareOffBatch, which also closes the sheet. The counts
 * beside the options come from the same tally and move with the prices.
 */
import { Layers, TrendingDown, TrendingUp } from "lucide-react";
import { type ReactNode, useState } from "react";
import { BottomSheet } from "@/core/overlay/BottomSheet";
import { playSound } from "@/core/sound/sound";
import { OptionRow } from "@/core/ui/controls/OptionRow";
import { StyledButton } from "@/core/ui/controls/StyledButton";
import { oppositeSide } from "@/core/valuation/positions";
import { masterPl } from "@/core/valuation/tally";
import { waitingOrdersNote } from "@/trading";
import { squareOffChosen } from "./actions";
import { type Criterion, matchingPositions, targetsText, useCriterionCounts } from "./criteria";
import type { Position } from "./positions";
import { useSquareOffBatch } from "./useSquareOffBatch";

/**
 * Shown in this order. Everything but `choice` is spread into OptionRow, so a field added here
 * becomes a prop of that row.
 */
const OPTIONS: { choice: Criterion; title: string; sub: string; icon: ReactNode; tone?: "buy" | "sell" }[] = [
  { choice: "all", title: "All positions", sub: "Close every open position", icon: <Layers /> },
  {
    choice: "profit",
    title: "Only in profit",
    sub: "Book profit, keep losing trades",
    icon: <TrendingUp />,
    tone: "buy",
  },
  {
    choice: "loss",
    title: "Only in loss",
    sub: "Cut losses, keep winning trades",
    icon: <TrendingDown />,
    tone: "sell",
  },
];

interface SquareOffSheetProps {
  open: boolean;
  positions: readonly Position[];
  onClose: () => void;
}

/** Closes all of the client's positions, or only those in profit or in loss. */
export function SquareOffSheet({ open, positions, onClose }: SquareOffSheetProps) {
  // Undefined until an option is picked; there is then neither a footer nor a note.
  const [choice, setChoice] = useState<Criterion>();
  // Results of 120, 15, -40, 0 and one not yet valued give all 5, profit 2 and loss 1, so the last
  // two need not add up to the first.
  const counts = useCriterionCounts(positions, masterPl);
  // The choice lives in this component, not in the sheet's content. Without the reset, a parent
  // that keeps it mounted would open the sheet next time with the old confirmation showing.
  const leave = () => {
    setChoice(undefined);
    onClose();
  };
  return (
    <BottomSheet
      open={open}
      onClose={leave}
      title="Square off"
      subtitle="Close open positions at market price"
      footer={
        choice && (
          <Confirmation
            key={choice}
            choice={choice}
            which={choice === "all" ? `all ${positions.length}` : `${counts[choice]} ${choice}`}
            positions={positions}
            onBack={() => setChoice(undefined)}
            onClose={leave}
          />
        )
      }
    >
      <div className="grid gap-2.5">
        {OPTIONS.map(({ choice: own, ...option }) => (
          <OptionRow
            key={own}
            {...option}
            right={<span className="text-sm font-bold tabular-nums">{counts[own]}</span>}
            selected={choice === own}
            onClick={() => setChoice(own)}
          />
        ))}
        {choice &&
          waitingOrdersNote(choice === "all" ? undefined : matchingPositions(positions, masterPl, choice))}
      </div>
    </BottomSheet>
  );
}

interface ConfirmationProps extends Omit<SquareOffSheetProps, "open"> {
  choice: Criterion;
  /**
   * Wording for the question only, such as "all 5" or "2 profit"; it does not decide what gets
   * closed.
   */
  which: string;
  onBack: () => void;
}

function Confirmation({ choice, which, positions, onBack, onClose }: ConfirmationProps) {
  // The parent keys this component by choice, so another choice mounts a fresh one, as the hook
  // requires.
  const [squareOff, isRunning, refuseNone] = useSquareOffBatch(choice, onClose);
  const run = async () => {
    // Matched at the click, since results may have crossed zero while the question stood there: it
    // may have said 2 and now 3 match.
    const targets = matchingPositions(positions, masterPl, choice);
    const [first] = targets;
    if (!first) {
      refuseNone();
      return void playSound("error");
    }
    // One array serves the text, the count and the request, so they agree even if prices move on.
    // The sound follows the first target: closing a buy sounds like a sell. For profit and loss
    // the spread adds nothing, and the hook's own success text remains.
    await squareOff(targets, () => squareOffChosen(targets, choice), {
      what: `Square off ${targetsText(targets, choice)}`,
      where: "your positions",
      sound: oppositeSide(first.side),
      ...(choice === "all" && { done: "All positions squared off successfully" }),
    });
  };
  return (
    <div className="grid gap-3">
      <p role="status" className="text-center text-sm font-medium text-sell">
        Close {which} position(s) now? This can't be undone.
      </p>
      <div className="flex gap-3 *:flex-1">
        <StyledButton variant="outline" onClick={onBack}>
          Back
        </StyledButton>
        <StyledButton variant="danger" busy={isRunning} onClick={() => void run()}>
          {isRunning ? "Closing…" : "Yes, square off"}
        </StyledButton>
      </div>
    </div>
  );
}
