import { text } from "@/core/read";
import { emit } from "@/core/signals";
import type { Deal, PendingOrder, Position } from "@/portfolio";
import { cancelPendingOrder, levelWord, squareOffPosition, tableCancelWord } from "./actions";
import type { RowAction } from "./RowAction";

export const clientLabel = ({ client }: Deal): string =>
  client.username || (client.id ? `User ${client.id}` : "—");

const describe = (deal: Deal): string => `${deal.symbol || "—"} (${text(deal.qty)})`;

export const SQUARE_OFF_IN_TABLE: RowAction<Position> = {
  name: "sq_off",
  label: "SQ OFF",
  send: ({ id }, tpassword) => squareOffPosition(id, tpassword, levelWord("user")),
  done: "Square off successfully.",
  refused: "Failed to square off.",
  network: "Network connection error encountered.",
  reload: () => emit("positions_changed"),
};

export const SQUARE_OFF_ON_CARD: RowAction<Position> = {
  ...SQUARE_OFF_IN_TABLE,
  prompt: (position) => ({
    title: "Confirm Square Off",
    subtitle: `Square off ${describe(position)} for ${clientLabel(position)}?`,
  }),
  send: ({ id }, tpassword) => squareOffPosition(id, tpassword, levelWord("master")),
  done: "Position squared off successfully",
  refused: "Failed to square off position",
  network: "Network connection error encountered",
};

export const CANCEL_IN_TABLE: RowAction<PendingOrder> = {
  name: "cancel",
  label: "CANCEL",
  busyLabel: "...",
  isEnabled: ({ state }) => state === "open",
  send: ({ id }, tpassword) => cancelPendingOrder(id, tpassword, tableCancelWord()),
  done: "Pending canceled successfully.",
  refused: "Failed to cancel pending.",
  network: "Network connection error encountered.",
  reload: () => {
    emit("pending_changed");
    emit("pending_cancelled");
  },
};

export const CANCEL_ON_CARD: RowAction<PendingOrder> = {
  ...CANCEL_IN_TABLE,
  label: "Cancel",
  busyLabel: "Cancel",
  prompt: (order) => ({
    title: "Confirm Cancel Pending",
    subtitle: `Cancel pending order for ${describe(order)} of ${clientLabel(order)}?`,
  }),
  send: ({ id }, tpassword) => cancelPendingOrder(id, tpassword, levelWord("master")),
  done: "Pending order canceled successfully.",
  refused: "Failed to cancel pending order.",
};
