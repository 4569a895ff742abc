import { ipLocation, locate, storeLocation } from "@/core/device/location";
import { getPlatform, isPhoneApp } from "@/core/platform/platform";

/** The visitor's location. Sign-in requests carry whatever is known of it by then. */
export interface VisitorPlace {
  ip: string;
  latitude: number | "";
  longitude: number | "";
  city: string;
  country: string;
}

export const unknownPlace: VisitorPlace = { ip: "", latitude: "", longitude: "", city: "", country: "" };

/** The fallback when the IP lookup names no place. */
export const unnamedPlace: VisitorPlace = { ...unknownPlace, city: "Detected", country: "India" };

export async function placeByAddress(): Promise<VisitorPlace | undefined> {
  const found = await ipLocation();
  if (!found) return undefined;
  const { ip, latitude = "", longitude = "", city, country } = found;
  return { ip, latitude, longitude, city: city || "Detected", country: country || "India" };
}

/** Reports the visitor's location as it becomes known: first by IP address, then from the device. */
export async function findPlace(onPlace: (place: VisitorPlace) => void): Promise<void> {
  if (getPlatform().system === "ios") return;
  const isPhone = isPhoneApp();
  const byAddress = isPhone ? undefined : placeByAddress();
  byAddress?.then((place) => place && onPlace(place));
  const coords = await locate({ ask: true, timeout: 3000 });
  if (!coords) {
    const place = isPhone && (await placeByAddress());
    if (place) onPlace(place);
    return;
  }
  const { latitude, longitude } = coords;
  storeLocation({ latitude, longitude });
  const around = isPhone ? unknownPlace : ((await byAddress) ?? unnamedPlace);
  onPlace({ ...around, latitude, longitude });
}

/** The kind of device in a login request. */
export function deviceWord(): "Mobile" | "Tablet" | "Desktop" {
  const agent = navigator.userAgent.toLowerCase();
  if (isPhoneApp() || /iphone|ipad|ipod|android|blackberry|windows phone/.test(agent)) return "Mobile";
  return /tablet|playbook|silk/.test(agent) ? "Tablet" : "Desktop";
}
