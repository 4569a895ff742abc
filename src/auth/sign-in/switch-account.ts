import { useStore } from "zustand";
import { createStore } from "zustand/vanilla";
import { explain } from "@/core/api/request";
import { uuid } from "@/core/device/device-id";
import { ipLocation } from "@/core/device/location";
import { isPhoneLayout } from "@/core/device/view-mode";
import { text } from "@/core/read";
import { emit } from "@/core/signals";
import { playSound } from "@/core/sound/sound";
import { toast } from "@/core/toast";
import { rememberedPassword, type SavedAccount } from "./saved-accounts";
import { logIn } from "./sign-in";

/** How the places that switch accounts differ. */
interface SwitchPlace {
  device: "Mobile" | "WebBrowser";
  /** Told when the backend gives no message of its own. */
  done: string;
  refused: string;
  network: string;
  /** What is said when something that a login needs is not remembered; else "". */
  missing: (account: SavedAccount, password: string | undefined) => string;
  /** How long the outcome can be read before the application starts again, in milliseconds. */
  pause: number;
}

const PLACES: Record<"drawer" | "topBar", SwitchPlace> = {
  drawer: {
    device: "Mobile",
    done: "Account switched successfully",
    refused: "Failed to switch account",
    network: "Network connection error encountered",
    missing: ({ server, username }, password) =>
      server && username && password ? "" : "Missing account credentials!",
    pause: 800,
  },
  topBar: {
    device: isPhoneLayout ? "Mobile" : "WebBrowser",
    done: "",
    refused: "",
    network: "Something went wrong!",
    missing: ({ server, username }, password) =>
      (!server && "Server Not Found!") ||
      (!username && "Username Not Found!") ||
      (!password && "Password Not Found!") ||
      "",
    pause: 1000,
  },
};

const isSwitching = createStore<boolean>(() => false);

/** Whether a switch is under way, wherever it was started. */
export const useIsSwitching = (): boolean => useStore(isSwitching);

/**
 * Changes to a saved account by a fresh login; the application then starts again as that account. The outcome is told
 * by a toast. `onStart` is called when nothing is missing and the login is on its way.
 */
export async function switchSavedAccount(
  from: keyof typeof PLACES,
  account: SavedAccount,
  onStart?: () => void,
): Promise<void> {
  if (isSwitching.getState()) return;
  isSwitching.setState(true);
  const place = PLACES[from];
  try {
    // Once it has gone through, the flag stays up until the page is gone.
    isSwitching.setState(await trySwitching(place, account, onStart));
  } catch (failure) {
    isSwitching.setState(false);
    const message = explain(failure, place);
    if (message) toast.error(message);
  }
}

/** True when the login went through. */
async function trySwitching(place: SwitchPlace, account: SavedAccount, onStart?: () => void) {
  const { server, username } = account;
  const password = await rememberedPassword(username);
  const missing = place.missing(account, password);
  if (missing || !password) {
    toast.error(missing);
    return false;
  }
  onStart?.();
  const answer = await logIn({
    server,
    username,
    password,
    device: navigator.userAgent,
    devicename: place.device,
    devicetype: place.device,
    deviceid: uuid(),
    deviceip: (await ipLocation())?.ip || "",
  });
  const done = text(answer.message) || place.done;
  if (done) toast.success(done);
  playSound("login", { server: text(answer.server) || server });
  // The old session ends now: none of its requests may reach the backend in the new one's name.
  emit("auth_state_changed");
  setTimeout(() => {
    window.location.hash = "#/";
    window.location.reload();
  }, place.pause);
  return true;
}
