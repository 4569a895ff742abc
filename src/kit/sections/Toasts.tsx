/*
 * Offers one button for each kind of toast, among them one with a long text, a detail line and its
 * own duration.
 */
import { toast } from "@/core/toast";
import { Button } from "@/core/ui/controls/Button";
import { Row } from "../Row";

/**
 * Shown as a warning and not as an error, since without an answer the outcome is unknown and
 * sending again could book the amount twice.
 */
const LOST =
  "No answer came. It may have gone through: look at the ledger of RAVI01 before you send it again.";

export default function Toasts() {
  return (
    <Row>
      <Button onClick={() => toast.success("Order placed", { detail: "Sent: Buy 50 NIFTY 27 Feb" })}>
        Success
      </Button>
      <Button onClick={() => toast.error("Margin is not sufficient for this order")}>Error</Button>
      <Button onClick={() => toast.warning("The market closes in 5 minutes")}>Warning</Button>
      <Button onClick={() => toast.warning(LOST, { detail: "Credit 5,000 to RAVI01", duration: 30_000 })}>
        No answer
      </Button>
      <Button onClick={() => toast.info("Press back again to exit")}>Notice</Button>
      <Button onClick={() => toast.loading("Generating the statement")}>Processing</Button>
    </Row>
  );
}
