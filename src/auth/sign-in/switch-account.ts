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

/** What differs between the places that offer the account switch. */
interface SwitchPlace {
  device: "Mobile" | "WebBrowser";
  /** The success toast when the backend sends no message. */
  done: string;
  refused: string;
  network: string;
  /** The error text when the saved account lacks something that a login needs; else "". */
  missing: (account: SavedAccount, password: string | undefined) => string;
  /** Milliseconds to read the toast before the application reloads. */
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
 * Switches to a saved account by a fresh login, toasts the outcome and reloads the application. `onStart` is called
 * just before the request is sent.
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
    // After a success the flag stays set until the page reloads.
    isSwitching.setState(await trySwitching(place, account, onStart));
  } catch (failure) {
    isSwitching.setState(false);
    const message = explain(failure, place);
    if (message) toast.error(message);
  }
}

/** True when the login went through. */
async function trySwitching(place: SwitchPlace, account: SavedAccount, onStart?: () => void) {
  const { server, username, brand } = account;
  const password = await rememberedPassword(username);
  const missing = place.missing(account, password);
  if (missing || !password) {
    toast.error(missing);
    return false;
  }
  onStart?.();
  const answer = await logIn(
    {
      server,
      username,
      password,
      device: navigator.userAgent,
      devicename: place.device,
      devicetype: place.device,
      deviceid: uuid(),
      deviceip: (await ipLocation())?.ip || "",
    },
    { brand },
  );
  const done = text(answer.message) || place.done;
  if (done) toast.success(done);
  playSound("login", { server: text(answer.server) || server });
  // End the old session now, so that none of its requests is sent with the new credentials.
  emit("auth_state_changed");
  setTimeout(() => {
    window.location.hash = "#/";
    window.location.reload();
  }, place.pause);
  return true;
}
