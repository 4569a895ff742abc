/*
 * Reports the figures of open positions and closes them. A client closes its own, one or all; an
 * upline closes those of accounts within its reach, once requireUpline has checked role,
 * permission and transaction password. Every closing ends in squareOff, called directly for one
 * position and through closeEach for several. The two reading calls share accountFigures and
 * differ in how they choose the clients.
 */
import { type Fields, num } from "../../src/core/read.ts";
import { UserRole } from "../../src/core/roles.ts";
import { type Permission, requirePermission } from "../accounts/permissions.ts";
import type { Broker } from "../broker.ts";
import type { Call, Feature } from "../feature.ts";
import { requireTransactionPassword } from "../security/transaction-password.ts";
import { Refused, success } from "../server/answers.ts";
import { book, type Position } from "../trading/books.ts";
import { clientsOf, requireClient } from "../trading/clients.ts";
import { positionsToClose, squareOff } from "../trading/closing.ts";
import { chosenClients } from "../trading/list-scope.ts";
import { accountFigures } from "../trading/summary.ts";

function positionOf(broker: Broker, id: unknown): Position {
  const position = book(broker, "positions").get(num(id));
  if (!position) throw new Refused("This position is not open any more.");
  return position;
}

/**
 * The password comes last, so it is tested only for accounts that hold the permission to close.
 */
function requireUpline(
  { caller, record }: Call<Fields<"tpassword">>,
  broker: Broker,
  permission: Permission,
): void {
  if (caller.type === UserRole.client) throw new Refused("Your upline closes positions here.");
  requirePermission(broker, caller, permission);
  requireTransactionPassword(broker, caller, record.tpassword);
}

/** Closes the positions independently; those that fail stay open and are listed in the error. */
function closeEach(broker: Broker, positions: Position[], by: Call["caller"]) {
  const reasons: string[] = [];
  for (const position of positions) {
    try {
      squareOff(broker, position, by);
    } catch (error) {
      // A refusal concerns one position, so it is noted and the loop goes on. Any other error is
      // unexpected and ends the loop at once.
      if (!(error instanceof Refused)) throw error;
      reasons.push(`${position.symbol}: ${error.message}`);
    }
  }
  // With five positions and two refusals the error starts with "3 of 5 closed." and then gives
  // both reasons. An empty list has no reasons and a count of 0, which is answered as nothing to
  // close.
  const closed = positions.length - reasons.length;
  if (reasons.length > 0) throw new Refused(`${closed} of ${positions.length} closed. ${reasons.join(" ")}`);
  if (closed === 0) return success("There was nothing to close.");
  return success(closed === 1 ? "1 position closed." : `${closed} positions closed.`);
}

export default {
  operations: {
    load_position: ({ caller, record }, broker) =>
      success("", accountFigures(broker, caller, chosenClients(broker, caller, record))),

    profit_loss_net: ({ caller, record }, broker) =>
      success("", accountFigures(broker, caller, clientsOf(broker, broker.target(caller, record.user_id)))),
  },

  changes: {
    sq_single({ caller, record }, broker) {
      requireClient(caller);
      const position = positionOf(broker, record.standing_id);
      // positionOf finds any account's position by its id, so the owner has to be compared here.
      if (position.user_id !== caller.id) throw new Refused("This position is not yours.");
      squareOff(broker, position, caller);
      return success("Position closed.");
    },

    sq_off_all_user({ caller }, broker) {
      requireClient(caller);
      return closeEach(broker, positionsToClose(broker, [caller]), caller);
    },

    sq_off(call, broker) {
      const position = positionOf(broker, call.record.standing_id);
      // Called for its check alone, and its result is dropped: the holder of the position must be
      // within the caller's reach.
      broker.target(call.caller, position.user_id);
      requireUpline(call, broker, "sq_off");
      squareOff(broker, position, call.caller);
      return success("Position closed.", { status: "success" });
    },

    sq_off_all(call, broker) {
      const { caller, record } = call;
      const clients = clientsOf(broker, broker.target(caller, record.user_id));
      requireUpline(call, broker, "sq_off_all");
      // The option narrows which positions are closed. A client that closes all of its own sends
      // none.
      return closeEach(broker, positionsToClose(broker, clients, record.option), caller);
    },
  },
} satisfies Feature;
