/*
 * Offers to close one open position at market and shows the running result on the button and in a
 * confirmation dialog. The exported component decides whether a close can be offered, then hands
 * its props to the inner one, which holds the dialog state and follows the quote. The price flows
 * through the estimate into the label, the colour and the details, so these agree at any moment. A
 * confirmed close goes through submit to squareOff, and its status decides whether the dialog goes
 * away and the parent is told.
 */
import { useState } from "react";
import { useSubmit } from "@/core/api/submit";
import { useQuote } from "@/core/channel/useSymbolQuote";
import { roundTo } from "@/core/format/numbers";
import { ConfirmDialog } from "@/core/overlay/ConfirmDialog";
import { dealText } from "@/core/placed-order";
import { text } from "@/core/read";
import { useSession } from "@/core/session/session";
import { expiryText } from "@/core/symbols/names";
import { findSymbol } from "@/core/symbols/symbols";
import { cx } from "@/core/ui/cx";
import { DetailList } from "@/core/ui/display/DetailList";
import { computeLivePnl } from "@/core/valuation/positions";
import { type OpenPosition, squareOff } from "../actions";
import { waitingOrdersNote } from "../waiting-orders";

/** The current closing price and the result at that price; undefined while that side has no price. */
function useEstimate(position: OpenPosition) {
  // A bought position is closed by selling, so it is valued at the bid; a sold one is bought back
  // at the ask.
  const side = position.side === "buy" ? "Bid" : "Ask";
  // A quote of 0 counts as no price; otherwise a bought position would be valued as if it had
  // become worthless.
  const price = useQuote(position.symbolId, (tick) => tick[side] || undefined);
  return { price, estimate: price && roundTo(computeLivePnl(position, { [side]: price }) ?? 0) };
}

interface ClosePositionButtonProps {
  position: OpenPosition;
  /**
   * Runs after the dialog has been told to close. Both order panels pass the contract's reload
   * here, which refreshes the position they show.
   */
  onClosed: () => void;
  className?: string;
}

/** Closes an open position at market, after a confirmation that shows the estimated result. */
export function ClosePositionButton(props: ClosePositionButtonProps) {
  const isViewOnly = useSession(({ viewOnly }) => viewOnly);
  // A view-only session, a position without a symbol id and a quantity of zero or less all give no
  // button, so the inner component can rely on having something to close.
  const { id, side, symbolId, qty } = props.position;
  // Its question is withdrawn when the position turns.
  return isViewOnly || !text(symbolId) || qty <= 0 ? null : <CloseButton key={`${id} ${side}`} {...props} />;
}

function CloseButton({ position, onClosed, className }: ClosePositionButtonProps) {
  const [isAsking, setAsking] = useState(false);
  const { price, estimate } = useEstimate(position);
  const { side, symbol, qty } = position;
  const { expiry = "" } = findSymbol(position.symbolId) ?? {};
  // An estimate of exactly 0 is no loss: it reads "CLOSE WITH PROFIT" and 0.00, while -0.01 turns
  // the label, the colour and the dialog's variant to loss.
  const isLoss = estimate !== undefined && estimate < 0;
  const result = estimate === undefined ? "--" : estimate.toFixed(2);
  const label = estimate === undefined ? "CLOSE POSITION" : `CLOSE WITH ${isLoss ? "LOSS" : "PROFIT"}`;
  const size = `${text(qty)} QTY`;

  const [submit, isClosing] = useSubmit(`square-off:${position.id}`);
  const close = async () => {
    const { status } = await submit(() => squareOff(position), {
      what: `Square off ${dealText({ side, symbol, expiry, qty })}`,
      where: "your positions",
      sound: side === "buy" ? "sell" : "buy",
      done: "Order processed successfully",
      refused: "Order validation failed",
      network: "Network error executing square off",
    });
    // After a failed or cancelled submit the dialog stays open with its details, so the user can
    // confirm again. With any other status it closes first and then onClosed runs.
    if (status === "failed" || status === "cancelled") return;
    setAsking(false);
    onClosed();
  };

  return (
    <>
      <button
        type="button"
        onClick={() => setAsking(true)}
        className={cx(
          "min-w-52 rounded-xl px-4 py-1.5 text-center text-white transition hover:brightness-110 active:scale-[0.98]",
          isLoss ? "bg-sell" : "bg-buy",
          className,
        )}
      >
        <span className="block text-xs font-bold tracking-wide">{label}</span>
        <span className="block text-xs tabular-nums">
          {size} {side.toUpperCase()} @ {result}
        </span>
      </button>
      <ConfirmDialog
        isOpen={isAsking}
        onClose={() => setAsking(false)}
        onConfirm={() => void close()}
        loading={isClosing}
        title="Confirm Square Off"
        message={`Are you sure you want to square off ${symbol || "this position"}?`}
        confirmText="Yes, Square Off"
        variant={isLoss ? "danger" : "warning"}
        detailsLabel="Position Details"
        showDetails={
          <>
            <DetailList>
              <dt>Symbol:</dt>
              <dd className="wrap-anywhere">
                {symbol.toUpperCase() || "--"} {expiryText({ expiry })}
              </dd>
              <dt>Position:</dt>
              <dd>
                {side.toUpperCase()} {size}
              </dd>
              <dt>Avg Rate:</dt>
              <dd>{text(position.rate)}</dd>
              <dt>Live Price:</dt>
              <dd>{price ?? "--"}</dd>
              <dt>Estimated P&amp;L:</dt>
              <dd className={isLoss ? "text-sell" : "text-buy"}>{result}</dd>
            </DetailList>
            <div className="mt-3">{waitingOrdersNote([position])}</div>
          </>
        }
      />
    </>
  );
}
