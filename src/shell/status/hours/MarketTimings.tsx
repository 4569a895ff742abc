/*
 * Lists the trading hours of each exchange in a dialog, with a badge for whether it is open now.
 * The overall state comes from the caller, while each `ExchangeHours` checks its own hours every
 * second and the footer runs a clock. All of them go by exchange time, not by that of the device.
 */
import { CircleCheck, CircleX } from "lucide-react";
import { exchangeNow } from "@/core/format/dates";
import { useEverySecond } from "@/core/live/useEverySecond";
import { Dialog } from "@/core/overlay/Dialog";
import { cx } from "@/core/ui/cx";
import { Badge } from "@/core/ui/display/Badge";
import { Card } from "@/core/ui/display/Card";
import { PulsingDot } from "@/core/ui/display/PulsingDot";
import { EXCHANGES, type Exchange, hoursText, isOpen } from "./market-hours";

interface MarketTimingsProps {
  open: boolean;
  onClose: () => void;
  /** Whether any market trades now. */
  isTrading: boolean;
}

/** When each segment trades, and whether it does now. */
export function MarketTimings({ open, onClose, isTrading }: MarketTimingsProps) {
  return (
    <Dialog
      open={open}
      onClose={onClose}
      className="max-h-[90%]! max-w-md"
      title="Market Timings"
      subtitle="Mon - Fri Trading Schedule"
      footer={
        <>
          <span
            className={cx(
              "flex items-center gap-2 font-semibold text-sm",
              isTrading ? "text-buy" : "text-sell",
            )}
          >
            <PulsingDot className={isTrading ? undefined : "animate-none!"} />
            Overall Market: {isTrading ? "Open" : "Closed"}
          </span>
          <TimeOfDay />
        </>
      }
    >
      <div className="grid gap-3">
        {EXCHANGES.map((exchange) => (
          <ExchangeHours key={exchange.name} {...exchange} />
        ))}
      </div>
    </Dialog>
  );
}

function ExchangeHours({ name, segments, hours }: Exchange) {
  // Checked once per exchange, since its segments share the same hours and thus the same badge.
  const isTrading = useEverySecond(() => isOpen(hours));
  return (
    <Card title={name} flush>
      <ul className="divide-y divide-line text-sm">
        {segments.map((segment) => (
          <li key={segment} className="flex h-10 items-center gap-3 px-4">
            <span className="flex-1 font-medium">{segment}</span>
            <span className="text-muted tabular-nums">{hoursText(hours)}</span>
            <span className="flex w-20 justify-end">
              <Badge tone={isTrading ? "buy" : "sell"}>
                {isTrading ? <CircleCheck className="size-3" /> : <CircleX className="size-3" />}
                {isTrading ? "OPEN" : "CLOSED"}
              </Badge>
            </span>
          </li>
        ))}
      </ul>
    </Card>
  );
}

/**
 * Built once, as creating a formatter costs far more than using it. It names no time zone, so it
 * prints the local fields of the date, which `exchangeNow` has to supply in exchange time.
 */
const TIME = new Intl.DateTimeFormat("en-IN", {
  hour: "2-digit",
  minute: "2-digit",
  second: "2-digit",
  hour12: true,
});

/**
 * A component of its own, so that the change every second renders this text and not the whole
 * dialog.
 */
const TimeOfDay = () => (
  <span className="text-right text-muted text-sm tabular-nums">
    {useEverySecond(() => TIME.format(exchangeNow()))}
  </span>
);
