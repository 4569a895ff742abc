import { useEffect, useEffectEvent } from "react";
import { isBusy } from "@/core/api/busy";
import type { AnswerOf } from "@/core/api/contract";
import { useLoad } from "@/core/api/useLoad";
import { useReloadOnEvent } from "@/core/channel/useReloadOnEvent";
import { useStoredSetting } from "@/core/platform/useStoredSetting";
import { record, text } from "@/core/read";
import { accountOf } from "@/core/session/session";
import { useSignal } from "@/core/signals";
import { ToastCard, ToastNotice } from "@/core/theme/Toasts";
import { oppositeSide, readSidedPositions } from "@/core/valuation/positions";
import {
  isJustNamed,
  readWaitingOrders,
  stayingText,
  type WaitingOrder,
  waitingPeriod,
} from "./waiting-orders";

/** The chart deletes a position's stop loss and take profit after it has closed it. */
const EXITS_DELETED_AFTER = 3000;
const RETRY_AFTER = 30_000;

const readOpen = ({ standing }: AnswerOf<"profit_loss_net">) =>
  readSidedPositions(standing).map(({ symbolId, side }) => `${symbolId} ${side}`);

const isExit = ({ symbolId, side }: WaitingOrder, open: readonly string[]) =>
  side !== undefined && open.includes(`${symbolId} ${oppositeSide(side)}`);

/**
 * Names a client's waiting orders that would have closed a position which is no longer open, until they are gone or the
 * notice is closed.
 */
export function StayingOrders() {
  const { data: open, reload: reloadOpen } = useLoad("profit_loss_net", {}, { read: readOpen });
  // Together with the footer, which loads the positions too.
  useReloadOnEvent(reloadOpen, { delay: 0 });
  useSignal("positions_changed", reloadOpen);

  /** The device remembers for each account what was open, and the ids of the orders that have stayed since. */
  const [accounts, store] = useStoredSetting("staying_orders", record);
  const stored = accounts[accountOf()];
  const known = Array.isArray(stored) ? stored.map(text) : [];
  const keep = (next: readonly string[]) => store({ ...accounts, [accountOf()]: [...new Set(next)] });

  const hasEnded = open !== undefined && known.some((one) => !open.includes(one));
  const orders = useLoad("load_pending", waitingPeriod(), { read: readWaitingOrders, when: hasEnded });
  const { failure, isLoading, reload } = orders;
  const waiting = hasEnded ? orders.data : undefined;
  useReloadOnEvent(reload);
  useSignal("pending_changed", reload);

  // At once: a position can end right after it was opened.
  const remember = useEffectEvent(() => open && keep([...known, ...open]));
  // biome-ignore lint/correctness/useExhaustiveDependencies: whenever other positions are open
  useEffect(() => void remember(), [open]);

  const settle = useEffectEvent((open: readonly string[], waiting: readonly WaitingOrder[]) => {
    const stays = (order: WaitingOrder) =>
      known.includes(order.id) || (isExit(order, known) && !isJustNamed(order));
    const staying = waiting.filter((order) => stays(order) && !isExit(order, open));
    keep([...open, ...staying.map(({ id }) => id)]);
  });
  useEffect(() => {
    if (!open || !waiting || isLoading || failure) return;
    const timer = setInterval(() => {
      if (isBusy()) return;
      clearInterval(timer);
      settle(open, waiting);
    }, EXITS_DELETED_AFTER);
    return () => clearInterval(timer);
  }, [open, waiting, isLoading, failure]);

  useEffect(() => {
    if (!failure) return;
    const timer = setTimeout(reload, RETRY_AFTER);
    return () => clearTimeout(timer);
  }, [failure, reload]);

  const named = open && waiting?.filter((order) => known.includes(order.id) && !isExit(order, open));
  if (!named?.length) return null;
  const message = stayingText(named.map(({ label }) => label));
  const toast = { id: 0, type: "warning", message, duration: Number.POSITIVE_INFINITY } as const;
  const close = () => keep(known.filter((one) => !named.some(({ id }) => id === one)));
  return (
    <ToastNotice>
      <ToastCard toast={toast} onDismiss={close} />
    </ToastNotice>
  );
}
