import { playSound } from "../sound/sound";
import { endSession, getSession } from "./session";

/** Ends the session on this device, with the brand's own sound. */
export function logOut(): void {
  playSound("logout", { server: getSession().server });
  endSession();
}
