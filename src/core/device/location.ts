import { services } from "../brand/brands";
import type { Position } from "../platform/bridge";
import { getPlatform } from "../platform/platform";
import { deviceStore } from "../platform/storage";
import { num, record, text } from "../read";

interface LocateOptions extends PositionOptions {
  /** Prompts for permission if the user has not decided; otherwise only a granted permission is used. */
  ask: boolean;
}

/** The device's position; undefined when it is unavailable for any reason. */
export async function locate({ ask, ...options }: LocateOptions): Promise<Position["coords"] | undefined> {
  const { location } = getPlatform();
  if (!location) return undefined;
  try {
    let { location: permission } = await location.checkPermissions();
    if (ask && permission.startsWith("prompt")) permission = (await location.requestPermissions()).location;
    if (permission !== "granted") return undefined;
    return (await location.getCurrentPosition(options))?.coords;
  } catch {
    return undefined;
  }
}

interface IpPlace {
  ip: string;
  /** Undefined when the service knows no position. */
  latitude: number | undefined;
  longitude: number | undefined;
  city: string;
  country: string;
}

/** A device can move to another network while the page stays open. */
const SHARED_FOR = 60_000;

let ipPlace: Promise<IpPlace | undefined> | undefined;
let sharedUntil = 0;
let ip = "";

/** The device's public IP address if it has been looked up; else "". */
export const knownIp = (): string => ip;

async function lookUp(): Promise<IpPlace | undefined> {
  try {
    const response = await fetch(services.ipLocation, { signal: AbortSignal.timeout(10_000) });
    const answer = record(await response.json());
    const latitude = num(answer.latitude);
    const longitude = num(answer.longitude);
    const isKnown = answer.success !== false && (latitude !== 0 || longitude !== 0);
    ip = text(answer.IPv4) || text(answer.ip);
    return {
      ip,
      latitude: isKnown ? latitude : undefined,
      longitude: isKnown ? longitude : undefined,
      city: text(answer.city),
      country: text(answer.country),
    };
  } catch {
    sharedUntil = 0;
    return undefined;
  }
}

/**
 * The device's public IP address and approximate location, fetched once a minute at most. The iOS app never fetches it;
 * a failed lookup returns undefined and is retried by the next caller.
 */
export async function ipLocation(): Promise<IpPlace | undefined> {
  if (getPlatform().system === "ios") return undefined;
  if (Date.now() >= sharedUntil) {
    sharedUntil = Date.now() + SHARED_FOR;
    ipPlace = lookUp();
  }
  return ipPlace;
}

/** The device's last known position, as stored under `user_location`. */
interface UserLocation {
  latitude: number;
  longitude: number;
  /** Whole metres. */
  accuracy?: number;
  /** "ip" for a position from the IP lookup. */
  source?: "gps" | "ip";
  timestamp: string;
  city?: string;
  country?: string;
}

const KEY = "user_location";

let isFixTaken = false;

/** Whether a position is stored that the device gave since the page loaded. One from the IP lookup must not replace it. */
export const hasFix = (): boolean => isFixTaken && storedLocation() !== undefined;

export function storeLocation(place: Omit<UserLocation, "timestamp">): UserLocation {
  if (place.source !== "ip") isFixTaken = true;
  const stored = { ...place, timestamp: new Date().toISOString() };
  deviceStore.set(KEY, JSON.stringify(stored));
  return stored;
}

/** A default position that earlier versions stored; it counts as none. */
const PLACEHOLDER = { latitude: 27.1833, longitude: 78.0167 };

export function storedLocation(): UserLocation | undefined {
  const stored = record(deviceStore.json(KEY));
  const latitude = num(stored.latitude);
  const longitude = num(stored.longitude);
  const isPlaceholder =
    Math.abs(latitude - PLACEHOLDER.latitude) < 0.01 && Math.abs(longitude - PLACEHOLDER.longitude) < 0.01;
  if (isPlaceholder) deviceStore.remove(KEY);
  if (isPlaceholder || latitude === 0) return undefined;
  return {
    latitude,
    longitude,
    accuracy: Math.round(num(stored.accuracy)),
    source: stored.source === "ip" ? "ip" : "gps",
    timestamp: text(stored.timestamp),
  };
}
