/*
 * Asks for confirmation before an open position is closed. Whatever position the terminal state
 * holds as `closing` decides if a question is drawn; its button sends the close through `act`,
 * while dismissing it calls `endClosing`.
 */
import { closePosition } from "@/chart";
import { formatMoney } from "@/core/format/numbers";
import type { Position } from "@/portfolio";
import { waitingOrdersNote } from "@/trading";
import { dealText } from "./model/deals";
import { TerminalAlert } from "./phone/ui/overlays";
import { useProfit } from "./state/live";
import { useTerminal } from "./state/terminal";

function Result({ position }: { position: Position }) {
  const profit = useProfit(position);
  // An unknown profit makes the condition false, and React draws nothing for false. Exactly 0
  // counts as "Profit", while -250 gives "Loss".
  return profit !== undefined && <p>{`${profit >= 0 ? "Profit" : "Loss"}: ${formatMoney(profit)}`}</p>;
}

function Question({ position }: { position: Position }) {
  const { act, endClosing } = useTerminal();
  return (
    <TerminalAlert
      title={`Close position #${position.id}`}
      ok={{
        label: "Close",
        className: "text-[color:var(--orange,var(--sell-ink))]",
        run: () => act(() => closePosition(position)),
      }}
      onClose={endClosing}
    >
      {position.symbol}, {dealText(position)}
      <Result position={position} />
      <div className="mt-2">{waitingOrdersNote([position])}</div>
    </TerminalAlert>
  );
}

/** The question before a position is closed, above everything in either layout. */
export function ClosingQuestion() {
  const { closing } = useTerminal();
  // The key makes a question about another position start afresh instead of reusing the open one.
  return closing && <Question key={closing.id} position={closing} />;
}
