/*
 * Describes the square-off and cancel buttons as data: label, confirmation texts, request,
 * messages and what to reload afterwards. Each action exists in a table form and a card form, and
 * the card form spreads the table form and overrides only what differs. A change to a table form
 * therefore also reaches its card, unless the card overrides that property.
 */
import { text } from "@/core/read";
import {
  cancellationOf,
  clientLabel,
  dealLabel,
  ofClient,
  type PendingOrder,
  type Position,
  reloadPositions,
  useOrderNow,
  usePositionNow,
} from "@/portfolio";
import { cancelWord, waitingOrdersNote } from "@/trading";
import { cancelPendingOrder, levelWord, squareOffPosition } from "./actions";
import type { RowAction } from "./RowAction";

export const SQUARE_OFF_IN_TABLE: RowAction<Position> = {
  name: "sq_off",
  label: "SQ OFF",
  changeOf: (position) => ({
    what: `Square off ${dealLabel(position)}${ofClient(position)}`,
    where: `the positions${ofClient(position)}`,
    password: {
      title: "Confirm Square Off",
      subtitle: `Square off ${position.symbol} (${text(position.qty)}) for ${clientLabel(position)}?`,
      note: waitingOrdersNote([position]),
    },
  }),
  useNow: usePositionNow,
  send: ({ id }, tpassword) => squareOffPosition(id, tpassword, levelWord("user")),
  done: "Square off successfully.",
  refused: "Failed to square off.",
  network: "Network connection error encountered.",
  reload: reloadPositions,
};

/**
 * The confirmation, the useNow hook and the reload are inherited; the request differs only in the
 * level word it sends.
 */
export const SQUARE_OFF_ON_CARD: RowAction<Position> = {
  ...SQUARE_OFF_IN_TABLE,
  send: ({ id }, tpassword) => squareOffPosition(id, tpassword, levelWord("master")),
  done: "Position squared off successfully",
  refused: "Failed to square off position",
  network: "Network connection error encountered",
};

export const CANCEL_IN_TABLE: RowAction<PendingOrder> = {
  name: "cancel",
  label: "CANCEL",
  busyLabel: "...",
  // An order that has left the open state can no longer be cancelled from its row. The card form
  // inherits this rule.
  isEnabled: ({ state }) => state === "open",
  changeOf: cancellationOf,
  useNow: useOrderNow,
  send: ({ id }, tpassword) => cancelPendingOrder(id, tpassword, cancelWord()),
  done: "Pending canceled successfully.",
  refused: "Failed to cancel pending.",
  network: "Network connection error encountered.",
  reload: ["load_pending"],
};

/**
 * The busy label equals the normal one, so the text does not change to "..." while the request
 * runs.
 */
export const CANCEL_ON_CARD: RowAction<PendingOrder> = {
  ...CANCEL_IN_TABLE,
  label: "Cancel",
  busyLabel: "Cancel",
  send: ({ id }, tpassword) => cancelPendingOrder(id, tpassword, levelWord("master")),
  done: "Pending order canceled successfully.",
  refused: "Failed to cancel pending order.",
};
