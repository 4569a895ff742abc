import { playSound } from "@/core/sound/sound";
import { toast } from "@/core/toast";

/** For input that must be corrected before anything is sent. */
export function showTradeError(message: string): void {
  toast.error(message);
  void playSound("error");
}
