import { useRef, useState } from "react";
import { isTextField } from "@/core/device/text-selection";
import { closeOrderPanel, openOrderPanel, useEntryPoint } from "@/core/entry-points";
import { Dialog } from "@/core/overlay/Dialog";
import { BAND, useKeys } from "@/core/overlay/layers";
import type { PlacedOrder } from "@/core/placed-order";
import { useSession } from "@/core/session/session";
import { emit } from "@/core/signals";
import type { Instrument } from "@/core/symbols/instruments";
import { clearHandOff } from "@/core/symbols/symbols";
import { useIsNarrow } from "@/core/ui/breakpoints";
import type { Side } from "@/core/valuation/positions";
import { DeskTicket } from "./DeskTicket";
import { PhoneTicket } from "./PhoneTicket";
import { type TicketOptions, useTicket } from "./useTicket";

interface Opening {
  /** The panel's React key, so that each opening starts with an empty form. */
  count: number;
  symbol: Instrument;
  side: Side | undefined;
  pending: PlacedOrder | undefined;
}

/** The application's one order panel, opened through `openOrderPanel`. */
export function OrderPanelHost() {
  const isViewOnly = useSession(({ viewOnly }) => viewOnly);
  const isPhone = useIsNarrow();
  const [opening, setOpening] = useState<Opening>();
  const [isOpen, setOpen] = useState(false);
  const firstField = useRef<HTMLInputElement>(null);

  const close = () => {
    setOpen(false);
    clearHandOff();
    emit("positions_changed");
  };
  useEntryPoint(openOrderPanel, (symbol, side, pending) => {
    if (isViewOnly) return;
    window.symboldata = pending ? { ...pending.record, pending_edit: "1" } : symbol.record;
    window.symboldata_buy_sell = side && Number(side === "sell");
    setOpening({ count: (opening?.count ?? 0) + 1, symbol, side, pending });
    setOpen(true);
  });
  useEntryPoint(closeOrderPanel, close);

  if (!opening || isViewOnly) return null;
  const { count, symbol, side, pending } = opening;
  return (
    <Dialog
      key={count}
      bare
      fullPage={isPhone}
      open={isOpen}
      onClose={close}
      priority={BAND.dialog}
      label="Order"
      initialFocus={firstField}
      className={isPhone ? "" : "max-w-[1160px] border-0"}
    >
      <OrderPanel
        symbol={symbol}
        side={side}
        pending={pending}
        isPhone={isPhone}
        onClose={close}
        firstField={firstField}
      />
    </Dialog>
  );
}

const FIELD = "input:not([type=button]), select, textarea";
const isField = (target: EventTarget | null): target is HTMLElement =>
  target instanceof HTMLElement && target.matches(FIELD);

function OrderPanel(props: TicketOptions) {
  const ticket = useTicket(props);
  const { success, closeSuccess } = ticket;
  useKeys((event) => {
    const { key, target } = event;
    if (event.ctrlKey || event.metaKey || event.altKey) return;
    // What is typed while the panel is covered belongs to the next order: it goes into the quantity, which has the focus.
    if (/^[\d.]$/.test(key)) {
      if (success) closeSuccess();
      else if (!isTextField(target)) ticket.focusFirst();
      return;
    }
    if (key === "Enter" && (success || isField(target))) {
      if (!success) return;
      // After a change the panel closes, and Enter would press the button that gets the focus.
      event.preventDefault();
      closeSuccess();
      // Enter has selected the text.
      if (isTextField(target)) target.setSelectionRange(target.value.length, target.value.length);
      return;
    }
    const side = { "-": "sell", _: "sell", "+": "buy", "=": "buy" }[key] as Side | undefined;
    if (!side && key !== "Enter") return;
    event.preventDefault();
    // Ignore key repeat, so that a held key sends one order.
    if (event.repeat) return;
    if (!side) return ticket.submitDesktopOrder();
    if (success) closeSuccess();
    ticket.switchSide(side);
  });
  return props.isPhone ? <PhoneTicket ticket={ticket} /> : <DeskTicket ticket={ticket} />;
}
