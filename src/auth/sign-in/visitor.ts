import { ipLocation, keepLocation, locate } from "@/core/device/location";
import { getPlatform, isPhoneApp } from "@/core/platform/platform";

/** What is known of the visitor's place; sign-in requests carry it as far as it is known by then. */
export interface VisitorPlace {
  ip: string;
  latitude: number | "";
  longitude: number | "";
  city: string;
  country: string;
}

export const unknownPlace: VisitorPlace = { ip: "", latitude: "", longitude: "", city: "", country: "" };

/** Where a visitor is whose address tells nothing. */
export const unnamedPlace: VisitorPlace = { ...unknownPlace, city: "Detected", country: "India" };

export async function placeByAddress(): Promise<VisitorPlace | undefined> {
  const found = await ipLocation();
  if (!found) return undefined;
  const { ip, latitude = "", longitude = "", city, country } = found;
  return { ip, latitude, longitude, city: city || "Detected", country: country || "India" };
}

/** Tells the visitor's place as it becomes known: by his address first, then by the device's position. */
export async function findPlace(tell: (place: VisitorPlace) => void): Promise<void> {
  if (getPlatform().system === "ios") return;
  const isPhone = isPhoneApp();
  const byAddress = isPhone ? undefined : placeByAddress();
  byAddress?.then((place) => place && tell(place));
  const coords = await locate({ ask: true, timeout: 3000 });
  if (!coords) {
    const place = isPhone && (await placeByAddress());
    if (place) tell(place);
    return;
  }
  const { latitude, longitude } = coords;
  keepLocation({ latitude, longitude });
  const around = isPhone ? unknownPlace : ((await byAddress) ?? unnamedPlace);
  tell({ ...around, latitude, longitude });
}

/** The kind of device in a login request. */
export function deviceWord(): "Mobile" | "Tablet" | "Desktop" {
  const agent = navigator.userAgent.toLowerCase();
  if (isPhoneApp() || /iphone|ipad|ipod|android|blackberry|windows phone/.test(agent)) return "Mobile";
  return /tablet|playbook|silk/.test(agent) ? "Tablet" : "Desktop";
}
