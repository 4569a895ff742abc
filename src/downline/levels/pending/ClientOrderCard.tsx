import { dateText } from "@/core/format/periods";
import { kindText } from "@/core/placed-order";
import { Badge } from "@/core/ui/display/Badge";
import { createdText, type PendingOrder } from "@/portfolio";
import { CardLine, CardLines } from "../../frame/cards";
import { OrderHeadline } from "../../pending/cards";
import { PendingLivePrice } from "../../pending/columns";
import { ActionButton } from "../../RowAction";
import { CANCEL_IN_TABLE } from "../../row-actions";
import { ClientAndBroker } from "../ClientAndBroker";

const STATES = {
  open: <Badge tone="warning">PENDING</Badge>,
  done: <Badge tone="buy">SUCCESS</Badge>,
  cancel: <Badge tone="sell">CANCEL</Badge>,
};

export function ClientOrderCard({ order }: { order: PendingOrder }) {
  const created = createdText(order);
  return (
    <CardLines>
      <OrderHeadline order={order} term={dateText(order.expiry, "DD-MMM")} />
      <CardLine small end={STATES[order.state]}>
        <ClientAndBroker deal={order} />
        <span className={order.kind === "stop" ? "font-semibold text-sell" : "font-semibold text-brand"}>
          {kindText(order)}
        </span>
      </CardLine>
      <CardLine small end={order.state === "open" && <ActionButton action={CANCEL_IN_TABLE} row={order} />}>
        {created ? (
          `LTT: ${created}`
        ) : (
          <span>
            LTP: <PendingLivePrice order={order} />
          </span>
        )}
      </CardLine>
    </CardLines>
  );
}
