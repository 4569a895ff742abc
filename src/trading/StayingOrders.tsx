import { useEffect, useEffectEvent } from "react";
import { isBusy } from "@/core/api/busy";
import type { AnswerOf } from "@/core/api/contract";
import { useLoad } from "@/core/api/useLoad";
import { useReloadOnEvent } from "@/core/channel/useReloadOnEvent";
import { roundTo } from "@/core/format/numbers";
import { useStoredSetting } from "@/core/platform/useStoredSetting";
import { num, record, text } from "@/core/read";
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

/** The units of each position, by its symbol and side; 0 where they are not known. */
type Sizes = Readonly<Record<string, number>>;

/** Less than any size when the position is not open. */
const sizeIn = (sizes: Sizes, position: string) => sizes[position] ?? -1;

function readOpen({ standing }: AnswerOf<"profit_loss_net">): Sizes {
  const open: Record<string, number> = {};
  for (const { symbolId, side, qty } of readSidedPositions(standing)) {
    const position = `${symbolId} ${side}`;
    open[position] = roundTo((open[position] ?? 0) + qty, 8);
  }
  return open;
}

/** Earlier releases stored a list of names without sizes. */
const readKnown = (stored: unknown): Sizes =>
  Array.isArray(stored)
    ? Object.fromEntries(stored.map((name) => [text(name), 0]))
    : Object.fromEntries(Object.entries(record(stored)).map(([name, size]) => [name, num(size)]));

/** The position that an order would close. */
const positionOf = ({ symbolId, side }: WaitingOrder) => `${symbolId} ${side && oppositeSide(side)}`;

const leftFor = (order: WaitingOrder, open: Sizes) => sizeIn(open, positionOf(order));

/** Whether an order would close no more than what is open. */
function isExit(order: WaitingOrder, open: Sizes): boolean {
  const left = leftFor(order, open);
  return left === 0 || order.qty <= left;
}

/** Nobody should cancel the only protection of what is left: those orders come first, each with that size. */
const labelsOf = (orders: readonly WaitingOrder[], open: Sizes): string[] =>
  orders
    .toSorted((a, b) => leftFor(b, open) - leftFor(a, open))
    .map((order) => {
      const left = leftFor(order, open);
      return left > 0 ? order.label.replace(/\)$/, `, only ${text(left)} held)`) : order.label;
    });

/**
 * Names a client's waiting orders that would have closed a position and are larger than what is left of it, until they
 * are gone or the notice is closed.
 */
export function StayingOrders() {
  const { data: open, reload: reloadOpen } = useLoad("profit_loss_net", {}, { read: readOpen });
  // Together with the footer, which loads the positions too.
  useReloadOnEvent(reloadOpen, { delay: 0 });
  useSignal("positions_changed", reloadOpen);

  /** The device remembers for each account what was open, and the ids of the orders that have stayed since. */
  const [accounts, store] = useStoredSetting("staying_orders", record);
  const known = readKnown(accounts[accountOf()]);
  const keep = (next: Sizes) => store({ ...accounts, [accountOf()]: next });

  const hasShrunk = (name: string) => open !== undefined && sizeIn(known, name) > sizeIn(open, name);
  const hasLess = Object.keys(known).some(hasShrunk);
  const orders = useLoad("load_pending", waitingPeriod(), { read: readWaitingOrders, when: hasLess });
  const { failure, isLoading, reload } = orders;
  const waiting = hasLess ? orders.data : undefined;
  useReloadOnEvent(reload);
  useSignal("pending_changed", reload);

  // At once: a position can end right after it was opened.
  const remember = useEffectEvent(() => {
    if (!open) return;
    const grown = Object.entries(open).filter(([name]) => !hasShrunk(name));
    keep({ ...known, ...Object.fromEntries(grown) });
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: whenever other positions are open
  useEffect(() => void remember(), [open]);

  const settle = useEffectEvent((open: Sizes, waiting: readonly WaitingOrder[]) => {
    // No question precedes a partial closing.
    const isTold = (order: WaitingOrder) => leftFor(order, open) < 0 && isJustNamed(order);
    const stays = (order: WaitingOrder) =>
      order.id in known || (hasShrunk(positionOf(order)) && !isTold(order));
    const staying = waiting.filter((order) => stays(order) && !isExit(order, open));
    keep({ ...open, ...Object.fromEntries(staying.map(({ id }) => [id, 0])) });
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

  const named = open && waiting?.filter((order) => order.id in known && !isExit(order, open));
  if (!open || !named?.length) return null;
  const message = stayingText(labelsOf(named, open));
  const toast = { id: 0, type: "warning", message, duration: Number.POSITIVE_INFINITY } as const;
  const close = () =>
    keep(Object.fromEntries(Object.entries(known).filter(([name]) => !named.some(({ id }) => id === name))));
  return (
    <ToastNotice>
      <ToastCard toast={toast} onDismiss={close} />
    </ToastNotice>
  );
}
