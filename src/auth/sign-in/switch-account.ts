import { useStore } from "zustand";
import { createStore } from "zustand/vanilla";
import { reloadUnasked } from "@/core/api/busy";
import { explain, Refusal } from "@/core/api/request";
import { uuid } from "@/core/device/device-id";
import { ipLocation, knownIp } from "@/core/device/location";
import { isMobileView } from "@/core/device/view-mode";
import { text } from "@/core/read";
import { playSound } from "@/core/sound/sound";
import { openStartRoute } from "@/core/start-route";
import { toast } from "@/core/toast";
import { isPasswordRemembered, mayRemember, rememberedPassword, type SavedAccount } from "./saved-accounts";
import { logIn } from "./sign-in";

/** What differs between the places that offer the account switch. */
interface SwitchPlace {
  device: "Mobile" | "WebBrowser";
  /** The success toast when the backend sends no message. */
  done: (username: string) => string;
  refused: string;
  network: string;
  /** The error text when the saved account lacks something that a login needs; else "". */
  missing: (account: SavedAccount, password: string | undefined) => string;
  /** Milliseconds to read the toast before the application reloads. */
  pause: number;
  /** Sent as the device's address while it is not known. */
  unknownAddress?: string;
}

const PLACES: Record<"drawer" | "topBar" | "profile", SwitchPlace> = {
  drawer: {
    device: "Mobile",
    done: () => "Account switched successfully",
    refused: "Failed to switch account",
    network: "Network connection error encountered",
    missing: ({ server, username }, password) =>
      server && username && password ? "" : "Missing account credentials!",
    pause: 800,
  },
  topBar: {
    device: isMobileView ? "Mobile" : "WebBrowser",
    done: () => "",
    refused: "",
    network: "Something went wrong!",
    missing: ({ server, username }, password) =>
      (!server && "Server Not Found!") ||
      (!username && "Username Not Found!") ||
      (!password && "Password Not Found!") ||
      "",
    pause: 1000,
  },
  profile: {
    device: isMobileView ? "Mobile" : "WebBrowser",
    done: (username) => `Switched to ${username}`,
    refused: "Failed to switch account",
    network: "Network connection error during switch",
    missing: ({ server, username }) => (server && username ? "" : "Missing account server or username!"),
    pause: 600,
    unknownAddress: "127.0.0.1",
  },
};

const isSwitching = createStore<boolean>(() => false);

/** Whether a switch is under way, wherever it was started. */
export const useIsSwitching = (): boolean => useStore(isSwitching);

/** Looks up the device's address, which a switch sends if it is known by then. */
export const prepareSwitch = (): void => void ipLocation();

/** The accounts whose remembered password was refused: it may have been changed elsewhere. */
const refused = new Set<string>();

interface SwitchOptions {
  /** Called just before the request is sent. */
  onStart?: () => void;
  /** Asks the user for a password that is not remembered or was refused. Undefined cancels the switch. */
  askPassword?: () => Promise<string | undefined>;
}

/** Switches to a saved account by a fresh login, toasts the outcome and reloads the application. */
export async function switchSavedAccount(
  from: keyof typeof PLACES,
  account: SavedAccount,
  options: SwitchOptions = {},
): Promise<void> {
  if (isSwitching.getState()) return;
  isSwitching.setState(true);
  const place = PLACES[from];
  try {
    // After a success the flag stays set until the page reloads.
    isSwitching.setState(await trySwitching(place, account, options));
  } catch (failure) {
    isSwitching.setState(false);
    const message = explain(failure, place);
    if (message) toast.error(message, { detail: `Switch to ${account.username}` });
    if (failure instanceof Refusal) refused.add(account.username);
  }
}

/** True when the login went through. */
async function trySwitching(
  place: SwitchPlace,
  account: SavedAccount,
  { onStart, askPassword }: SwitchOptions,
) {
  const { server, username, brand } = account;
  const savesPassword = mayRemember() || (await isPasswordRemembered(username));
  const known = askPassword && refused.has(username) ? undefined : await rememberedPassword(username);
  const missing = place.missing(account, known);
  if (missing) {
    toast.error(missing);
    return false;
  }
  const password = known || (await askPassword?.());
  if (!password) return false;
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
      deviceip: knownIp() || place.unknownAddress || "",
    },
    { brand, savesPassword },
  );
  const done = text(answer.message) || place.done(text(answer.username) || username);
  if (done) toast.success(done);
  playSound("login", { server: text(answer.server) || server });
  setTimeout(() => {
    openStartRoute();
    reloadUnasked();
  }, place.pause);
  return true;
}
