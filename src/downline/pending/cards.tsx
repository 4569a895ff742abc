/*
 * Renders an order as a card in two forms: a full one for the phone page and a compact one for the
 * desk. The full card branches on the order's state: an open order shows its live price and a
 * cancel button, a finished one its outcome from `FINISHED`. Both build on the shared card parts
 * and reuse the cancel actions from `row-actions`, so a cancellation works the same way wherever
 * it starts.
 */
import { AccountLink, UplineTags } from "@/core/accounts/AccountLink";
import { LEVEL } from "@/core/accounts/levels";
import { dateText } from "@/core/format/periods";
import { LivePrice } from "@/core/live/LivePrice";
import { kindText } from "@/core/placed-order";
import { text } from "@/core/read";
import { useSession } from "@/core/session/session";
import { cx } from "@/core/ui/cx";
import { Badge } from "@/core/ui/display/Badge";
import { SideBadge } from "@/core/ui/display/SideBadge";
import { TONE_TINT } from "@/core/ui/tones";
import {
  cancelledText,
  clientLabel,
  createdText,
  executedText,
  type PendingOrder,
  termOf,
} from "@/portfolio";
import { CardLine, CardLines, CardSymbol, ClientName, CompactCard, useLevelsBelow } from "../frame/cards";
import { filterLevels } from "../frame/viewer";
import { ActionButton } from "../RowAction";
import { CANCEL_IN_TABLE, CANCEL_ON_CARD } from "../row-actions";
import { KindBadge, PendingLivePrice } from "./columns";

/**
 * The keys are the order states other than "open". A new state needs an entry here, otherwise the
 * call of `Finished` in `PendingOrderCard` no longer compiles. `time` holds a function, which is
 * called with the order.
 */
const FINISHED = {
  done: {
    status: "Executed",
    message: "Executed Successfully",
    tone: "buy",
    label: "Time: ",
    time: executedText,
  },
  cancel: {
    status: "Cancelled / Rejected",
    message: "Cancelled / Rejected",
    tone: "sell",
    label: "Cancel: ",
    time: cancelledText,
  },
} as const;

/**
 * Prefers the formatted time, then the raw text, then a dash.
 */
const Created = ({ order }: { order: PendingOrder }) => (
  <span>Created: {createdText(order) || order.createdAt || "—"}</span>
);

function Waiting({ order }: { order: PendingOrder }) {
  // A view-only session reads "Pending" in the place where others get the cancel button.
  const isViewOnly = useSession(({ viewOnly }) => viewOnly);
  return (
    <CardLine small end={isViewOnly ? "Pending" : <ActionButton action={CANCEL_ON_CARD} row={order} />}>
      <span className="basis-full">
        LTP:{" "}
        <b>
          <LivePrice symbolId={order.symbolId} before={text(order.price)} />
        </b>{" "}
        (WAITING)
      </span>
      <Created order={order} />
    </CardLine>
  );
}

function Finished({ order, state }: { order: PendingOrder; state: keyof typeof FINISHED }) {
  // The order's own message takes precedence; the general `message` fills in when that is empty.
  const { status, message, tone, label, time } = FINISHED[state];
  return (
    <>
      <p className={cx("wrap-anywhere rounded-lg px-2.5 py-1.5 text-xs", TONE_TINT[tone])}>
        <strong className="block font-semibold">{status}</strong>
        {order.message || message}
      </p>
      <CardLine small>
        <span className="mr-auto">
          {label}
          {time(order)}
        </span>
        <Created order={order} />
      </CardLine>
    </>
  );
}

/**
 * The term is a prop, so the caller decides how it is worded; the full card passes
 * `termOf(order)`.
 */
export const OrderHeadline = ({ order, term }: { order: PendingOrder; term: string }) => (
  <CardLine
    end={
      <>
        <SideBadge buy={order.side === "buy"} />
        <b>
          {text(order.qty)} @ {text(order.price)}
        </b>
      </>
    }
  >
    <CardSymbol symbol={order.symbol} term={term} />
  </CardLine>
);

export function PendingOrderCard({ order }: { order: PendingOrder }) {
  // The client's own level is left out because the link on the same line already names the client,
  // which leaves the tags to the accounts above.
  const uplines = useLevelsBelow().filter((level) => level !== LEVEL.user);
  return (
    <CardLines>
      <OrderHeadline order={order} term={termOf(order)} />
      <CardLine small end={<Badge tone={order.kind === "stop" ? "sell" : "brand"}>{kindText(order)}</Badge>}>
        <AccountLink account={order.client}>
          <ClientName>{clientLabel(order)}</ClientName>
        </AccountLink>
        <UplineTags row={order} levels={uplines} />
      </CardLine>
      {order.state === "open" ? <Waiting order={order} /> : <Finished order={order} state={order.state} />}
    </CardLines>
  );
}

/**
 * Changes the busy label and keeps everything else of the table's action.
 */
const CANCEL_ON_COMPACT_CARD = { ...CANCEL_IN_TABLE, busyLabel: "CANCELING..." };

export function CompactOrderCard({ order }: { order: PendingOrder }) {
  // The role decides which upline tags appear through `filterLevels`, whereas the full card takes
  // its levels from `useLevelsBelow`.
  const role = useSession((session) => session.role);
  // The bottom line gives the creation time with seconds but no year, for example "05 Mar,
  // 14:07:09".
  return (
    <CompactCard
      deal={order}
      expiry="DD MMM"
      end={<KindBadge order={order} />}
      tags={<UplineTags row={order} levels={filterLevels(role)} />}
      fields={[
        { label: "Order Price", value: text(order.price) },
        { label: "Live Price", value: <PendingLivePrice order={order} /> },
      ]}
    >
      <CardLine small end={<ActionButton action={CANCEL_ON_COMPACT_CARD} row={order} />}>
        {dateText(order.createdAt, "DD MMM, HH:mm:ss")}
      </CardLine>
    </CompactCard>
  );
}
