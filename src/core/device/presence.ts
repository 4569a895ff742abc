import { getSocket, onVisible, withSocket } from "../channel/channel";
import { getPlatform, isPhoneApp } from "../platform/platform";
import { getSession } from "../session/session";
import { emit, onSignal } from "../signals";
import { hasFix, ipLocation, locate, storedLocation, storeLocation } from "./location";

const EVERY = 300_000;

/** How old a position may be, in milliseconds. The phone app takes a new one each time. */
const oldestFix = (): number => (isPhoneApp() ? 0 : 60_000);

function platformWord(): string {
  const { kind, system } = getPlatform();
  if (kind !== "browser") return kind === "phone" ? system : "desktop";
  return /mobi|android|iphone|ipad/i.test(navigator.userAgent) ? "mobile-web" : "web";
}

/** Reads the current session each time, so that nobody is announced after a logout. */
function announce(): void {
  const { id, username, server, role } = getSession();
  const socket = getSocket();
  if (!id || !socket?.connected) return;
  const place = storedLocation();
  socket.emit("active", {
    id,
    type: role ?? 8,
    username,
    server,
    latitude: place?.latitude ?? 0,
    longitude: place?.longitude ?? 0,
    accuracy: place?.accuracy ?? 0,
    source: place?.source ?? "",
    platform: platformWord(),
  });
  reportPosition();
}

async function reportPosition(): Promise<void> {
  if (!getSession().id) return;
  const coords = await locate({
    ask: true,
    enableHighAccuracy: true,
    timeout: 15_000,
    maximumAge: oldestFix(),
  });
  const { id, server } = getSession();
  if (!coords || !id) return;
  const { latitude, longitude, accuracy } = coords;
  const place = storeLocation({ latitude, longitude, accuracy: Math.round(accuracy), source: "gps" });
  getSocket()?.emit("update_location", { id, server, ...place, platform: platformWord() });
}

/** A logout erases the position: the next login on the same page finds it again. */
function announceLogin(): void {
  announce();
  if (getSession().id && !storedLocation()) findPosition();
}

/** Reports to the backend who is online and where, while the application runs. Returns a stop function. */
export function startPresence(): () => void {
  const stops = [
    withSocket((socket) => {
      socket.on("connect", announce);
      announce();
      return () => socket.off("connect", announce);
    }),
    onVisible(announce),
    onSignal("user_location_updated", announce),
    onSignal("auth_state_changed", announceLogin),
  ];
  const timer = setInterval(() => document.visibilityState === "visible" && reportPosition(), EVERY);
  return () => {
    clearInterval(timer);
    for (const stop of stops) stop();
  };
}

/** The first position after start-up: a GPS fix if permission is already granted, else the IP lookup's. */
export async function findPosition(): Promise<void> {
  const coords = await firstFix();
  if (coords) {
    storeLocation({ latitude: coords.latitude, longitude: coords.longitude, source: "gps" });
  } else {
    const place = await ipLocation();
    if (hasFix() || place?.latitude === undefined || place.longitude === undefined) return;
    const { latitude, longitude, city, country } = place;
    storeLocation({ latitude, longitude, city, country: country || "India", source: "ip" });
  }
  emit("user_location_updated");
}

async function firstFix() {
  const isPhone = isPhoneApp();
  const quick = { ask: false, timeout: 6000, maximumAge: oldestFix() };
  const coords = await locate({ ...quick, enableHighAccuracy: isPhone });
  return coords ?? (isPhone ? locate(quick) : undefined);
}
