import { CircleCheck } from "lucide-react";
import { type ReactNode, useEffect, useEffectEvent } from "react";
import { Button } from "@/core/ui/controls/Button";
import { Spinner } from "@/core/ui/states/Spinner";
import type { Ticket } from "./useTicket";

/** For what stays within reach: an answer can take half a minute, and the panel or the position may have to be closed. */
export const ABOVE_COVER = "relative z-20";

function Cover({ children }: { children: ReactNode }) {
  return (
    <div
      role="status"
      className="absolute inset-0 z-10 grid place-content-center justify-items-center gap-1 bg-card/90 p-6 text-center backdrop-blur-xs"
    >
      {children}
    </div>
  );
}

/** How long it stays, in milliseconds. */
const SHOWN_FOR = 1500;

interface AcceptedProps {
  success: NonNullable<Ticket["success"]>;
  onEnd: () => void;
  onClose: () => void;
}

function Accepted({ success, onEnd, onClose }: AcceptedProps) {
  const end = useEffectEvent(onEnd);
  useEffect(() => {
    const timer = setTimeout(() => end(), SHOWN_FOR);
    return () => clearTimeout(timer);
  }, []);
  return (
    <Cover>
      <CircleCheck aria-hidden="true" className="mb-1 size-12 text-buy" />
      <p className="font-bold">{success.isExecuted ? "ORDER EXECUTED!" : "ORDER PLACED!"}</p>
      <p className="max-w-md text-sm text-muted">{success.message}</p>
      <Button variant="buy" className="mt-3 min-w-28" onClick={onClose}>
        OK
      </Button>
    </Cover>
  );
}

/** Covers the fields and the order buttons while an order is being sent, and briefly after it was accepted. */
export function OrderOverlays({ ticket }: { ticket: Ticket }) {
  const { isSending, success, endSuccess, closeSuccess } = ticket;
  if (success) return <Accepted success={success} onEnd={endSuccess} onClose={closeSuccess} />;
  if (!isSending) return null;
  return (
    <Cover>
      <Spinner className="mb-2 size-8 text-brand" />
      <p className="font-semibold">Processing Order...</p>
      <p className="text-sm text-muted">Please wait while we route your trade</p>
    </Cover>
  );
}
