/*
 * Draws one pending order as a phone card whose lower part follows the order's state. An open
 * order shows a live price with buttons to modify or cancel it; a finished one shows its outcome,
 * the backend's message if there is one, and the time it ended. The buttons sit in a component of
 * their own, so the cancelling hook runs only for open orders.
 */
import { AccountLink } from "@/core/accounts/AccountLink";
import { openOrderPanel } from "@/core/entry-points";
import { LivePrice } from "@/core/live/LivePrice";
import { kindText } from "@/core/placed-order";
import { text } from "@/core/read";
import { useSession } from "@/core/session/session";
import { Button } from "@/core/ui/controls/Button";
import { cx } from "@/core/ui/cx";
import { Chip } from "@/core/ui/display/Chip";
import { Divider } from "@/core/ui/display/Divider";
import { RowCard } from "@/core/ui/display/RowCard";
import { SideBadge } from "@/core/ui/display/SideBadge";
import { clientLabel, symbolOf, termOf } from "../records";
import { cancelledText, createdText, executedText, type PendingOrder } from "./orders";
import { CARD_TEXTS, useCancelOrder } from "./useCancelOrder";

function State({ order }: { order: PendingOrder }) {
  const { state } = order;
  if (state === "done") return <span className="font-semibold text-buy">EXECUTED</span>;
  if (state === "cancel") return <span className="font-semibold text-sell">REJECTED</span>;
  // Reached by open orders only, as the other two states have returned above; a state added to
  // OrderState would also land here and read as waiting.
  return (
    <span className="text-muted">
      LTP:{" "}
      <LivePrice symbolId={order.symbolId} before={text(order.price)} className="font-semibold text-ink" />{" "}
      (WAITING)
    </span>
  );
}

/**
 * Modify passes on the side from order.placed, which may be undefined, and not order.side, which
 * shows an unknown side as a sell. Swapping them would start a modification as a sell nobody
 * chose.
 */
function Actions({ order }: { order: PendingOrder }) {
  const isViewOnly = useSession(({ viewOnly }) => viewOnly);
  // Any change of this order in progress disables both buttons, but Cancel shows itself as busy
  // only when the cancellation was started from this card.
  const [cancel, isBusy, isCancelling] = useCancelOrder(order, CARD_TEXTS);
  // Stays below the hooks: React needs the same hooks on each render, even if viewOnly changes.
  if (isViewOnly) return null;
  return (
    <span data-tour="order-actions" className="flex gap-2">
      <Button
        size="small"
        disabled={isBusy}
        onClick={() => openOrderPanel(symbolOf(order), order.placed.side, order.placed)}
      >
        Modify
      </Button>
      <Button
        size="small"
        variant="danger"
        disabled={isBusy}
        busy={isCancelling}
        onClick={() => void cancel()}
      >
        Cancel
      </Button>
    </span>
  );
}

/**
 * The text prop is renamed to time inside, because text is already the imported formatting
 * function.
 */
const Timestamp = ({ label, text: time }: { label: string; text: string }) => (
  <span>
    {label} <span className="block text-ink">{time}</span>
  </span>
);

/** A pending order on phones. */
export function PendingCard({ order, namesClient }: { order: PendingOrder; namesClient?: boolean }) {
  const { state } = order;
  const term = termOf(order);
  // False for an open order and an empty string for a finished one without a message; React
  // renders neither, so the paragraph is left out in both cases.
  const message = state !== "open" && order.message;
  return (
    <RowCard>
      <div className="flex flex-wrap items-center gap-x-2 gap-y-1">
        <span className="font-semibold text-sm uppercase">{order.symbol}</span>
        {term && <Chip>{term}</Chip>}
        <span className="ml-auto flex shrink-0 items-center gap-1.5 text-dense font-semibold tabular-nums">
          <SideBadge buy={order.side === "buy"} />
          {text(order.qty)} QTY @ {text(order.price)}
        </span>
      </div>
      {namesClient && (
        <AccountLink account={order.client} className="mt-1 text-xs font-semibold">
          {clientLabel(order)}
        </AccountLink>
      )}
      <div className="mt-2 flex items-center justify-between gap-2 text-xs tabular-nums">
        <Chip>{kindText(order)}</Chip>
        <State order={order} />
      </div>
      {message && (
        <p className={cx("mt-2 text-xs", state === "done" ? "text-muted" : "text-sell")}>{message}</p>
      )}
      <Divider />
      <div className="flex items-center justify-between gap-3 text-2xs text-muted tabular-nums">
        {state === "open" && <Actions order={order} />}
        {state === "done" && <Timestamp label="Done:" text={executedText(order)} />}
        {state === "cancel" && <Timestamp label="Cancelled:" text={cancelledText(order)} />}
        <span className="ml-auto text-right">
          <Timestamp label="Create Time:" text={createdText(order)} />
        </span>
      </div>
    </RowCard>
  );
}
