import { toast } from "@/core/toast";
import { Button } from "@/core/ui/controls/Button";
import { Row } from "../Row";

export default function Toasts() {
  return (
    <Row>
      <Button onClick={() => toast.success("Order placed: BUY 50 NIFTY 27FEB")}>Success</Button>
      <Button onClick={() => toast.error("Margin is not sufficient for this order")}>Error</Button>
      <Button onClick={() => toast.warning("The market closes in 5 minutes")}>Warning</Button>
      <Button onClick={() => toast.info("Press back again to exit")}>Notice</Button>
      <Button onClick={() => toast.loading("Generating the statement")}>Processing</Button>
    </Row>
  );
}
