import { fixed } from "@/core/format/numbers";
import type { Tone } from "@/core/ui/tones";
import { hasPosition } from "../map";
import type { OnlineUserRecord } from "./records";

export function locationQuality(user: OnlineUserRecord): { label: string; tone: Tone; isExact: boolean } {
  if (!hasPosition(user)) return { label: "No location", tone: "neutral", isExact: false };
  if (!user.isGps) return { label: "Approx. (IP)", tone: "warning", isExact: false };
  const { accuracy } = user;
  const radius = accuracy >= 1000 ? `${fixed(accuracy / 1000, 1)} km` : `${accuracy} m`;
  return { label: accuracy > 0 ? `GPS ±${radius}` : "GPS", tone: "buy", isExact: true };
}

const cityText = ({ city, country }: OnlineUserRecord): string => (country ? `${city}, ${country}` : city);

/** The location from the backend's fields alone: for sorting and documents. */
export function locationText(user: OnlineUserRecord): string {
  if (user.address) return user.address;
  if (user.city && user.city !== "Unknown") return cityText(user);
  if (hasPosition(user)) return `${fixed(user.latitude, 4)}, ${fixed(user.longitude, 4)}`;
  return user.ip ? `IP ${user.ip}` : "Location not available";
}

/** The location on screen; undefined for bare coordinates, whose place has to be looked up. */
export function initialPlaceText(user: OnlineUserRecord): string | undefined {
  if (user.address) return user.address;
  if (user.city) return cityText(user);
  if (hasPosition(user)) return undefined;
  return user.ip ? `IP: ${user.ip}` : "Location Not Available";
}

export const coordinatesText = ({ latitude, longitude }: OnlineUserRecord): string =>
  `${latitude}, ${longitude}`;

/** Shown when the lookup fails or finds no place. */
export const fallbackPlaceText = (user: OnlineUserRecord): string =>
  user.ip ? `${coordinatesText(user)} (${user.ip})` : coordinatesText(user);
