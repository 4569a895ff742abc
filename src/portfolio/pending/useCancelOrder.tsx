/*
 * Cancels a pending order once the user has confirmed, and supplies the wording for it. A client
 * answers a question, while other roles enter a transaction password; the role is looked up when
 * the dialog's content is built. The table row and the phone card use the same hook and differ
 * only in their texts. The dialog's content can be rebuilt from the latest order, and load_pending
 * is named for reloading afterwards.
 */
import { useState } from "react";
import type { FailureTexts } from "@/core/api/request";
import { useSubmit } from "@/core/api/submit";
import { dateText } from "@/core/format/periods";
import type { ConfirmTexts } from "@/core/overlay/ConfirmDialog";
import { kindText } from "@/core/placed-order";
import { text } from "@/core/read";
import { UserRole } from "@/core/roles";
import { getSession } from "@/core/session/session";
import { DetailList } from "@/core/ui/display/DetailList";
import { TONE_TEXT } from "@/core/ui/tones";
import { cancelOrder } from "@/trading";
import { clientLabel, dealLabel, ofClient } from "../records";
import { useOrderNow } from "../useDealNow";
import type { PendingOrder } from "./orders";

/**
 * The hook takes question out and passes the remaining texts straight to submit.
 */
interface CancelTexts extends FailureTexts {
  done: string;
  /** The confirmation for a client; staff enter their transaction password instead. */
  question: (order: PendingOrder) => ConfirmTexts;
}

function OrderDetails({ order }: { order: PendingOrder }) {
  const { side } = order;
  // Empty when there is no expiry to show, in which case the whole row is left out.
  const expiry = dateText(order.expiry, "DD MMM YYYY");
  return (
    <DetailList>
      <dt>Symbol:</dt>
      <dd className="wrap-anywhere uppercase">{order.symbol || "--"}</dd>
      {expiry && (
        <>
          <dt>Expiry:</dt>
          <dd>{expiry}</dd>
        </>
      )}
      <dt>Quantity:</dt>
      <dd>{text(order.qty)}</dd>
      <dt>Side:</dt>
      <dd className={TONE_TEXT[side]}>{side.toUpperCase()}</dd>
      <dt>Price:</dt>
      <dd>{text(order.price)}</dd>
      <dt>Type:</dt>
      <dd>{kindText(order)}</dd>
    </DetailList>
  );
}

export const ROW_TEXTS: CancelTexts = {
  done: "Pending canceled successfully.",
  refused: "Failed to cancel pending.",
  network: "Network connection error encountered.",
  // A function of the order, so the details can be built again when the order has changed since
  // the list was loaded.
  question: (order) => ({
    title: "Confirm Cancellation",
    message: "Are you sure you want to cancel this pending order?",
    confirmText: "Yes, Cancel Order",
    detailsLabel: "Order Details",
    showDetails: <OrderDetails order={order} />,
  }),
};

export const CARD_TEXTS: CancelTexts = {
  done: "Pending order canceled.",
  refused: "Failed to cancel order.",
  network: "Network connection error.",
  // Has no detail list and names just the symbol; without one the sentence ends in "for this
  // item?".
  question: (order) => ({
    title: "Cancel Pending Order",
    message: `Are you sure you want to cancel the pending order for ${order.symbol || "this item"}?`,
    confirmText: "Yes, Cancel Order",
  }),
};

/**
 * Derives all wording from the order it is given, so call it again for a newer version: a quantity
 * cut from 100 to 40 turns "GOLD (100)" into "GOLD (40)".
 */
export const cancellationOf = (order: PendingOrder) => ({
  what: `Cancel ${dealLabel(order)}${ofClient(order)}`,
  where: `the pending orders${ofClient(order)}`,
  password: {
    title: "Confirm Cancel Pending",
    subtitle: `Cancel pending order for ${order.symbol} (${text(order.qty)}) of ${clientLabel(order)}?`,
  },
});

/**
 * Cancels a waiting order after a confirmation. Returns the action, whether the order is being changed or cancelled, and
 * whether this cancels it.
 */
export function useCancelOrder(order: PendingOrder, { question, ...texts }: CancelTexts) {
  // The key holds the order's id, so the busy state belongs to the order and not to the button.
  const [submit, isSending] = useSubmit(`order:${order.id}`);
  // Remembers that the cancellation began in this instance, which isSending alone cannot tell.
  const [isCancelling, setCancelling] = useState(false);
  // Yields either confirm or password, never both. The password part is taken out first so that it
  // does not slip into a client's change through the spread.
  const changeOf = (latest: PendingOrder) => {
    const { password, ...change } = cancellationOf(latest);
    const isClient = getSession().role === UserRole.client;
    return { ...change, ...(isClient ? { confirm: question(latest) } : { password }) };
  };
  const cancel = async () => {
    setCancelling(true);
    // An empty password becomes undefined, so a client's cancellation carries none.
    await submit((tpassword) => cancelOrder(order, tpassword || undefined), {
      ...texts,
      ...changeOf(order),
      // Calls a hook, hence its name: it has to run during rendering. It rebuilds the wording from
      // the current order and passes on whether that order is gone.
      useLatest() {
        const { deal, isGone } = useOrderNow(order);
        return { ...changeOf(deal), isGone };
      },
      reload: ["load_pending"],
    });
    setCancelling(false);
  };
  // The last value needs both flags: while the dialog waits, isCancelling is true but nothing is
  // being sent, and during a modification isSending is true but isCancelling is not.
  return [cancel, isSending, isSending && isCancelling] as const;
}
