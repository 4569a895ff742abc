import type { LoginFields, OnlineFields } from "@/core/api/records";
import { services } from "@/core/brand/brands";
import { num } from "@/core/read";

/** Decimal degrees; 0 where unknown. */
export interface Coordinates {
  latitude: number;
  longitude: number;
}

const degrees = (value: unknown, limit: number): number => (Math.abs(num(value)) <= limit ? num(value) : 0);

/** The coordinates come from another account's device and end up in an address: only numbers in range count. */
export const readCoordinates = (row: LoginFields | OnlineFields): Coordinates => ({
  latitude: degrees(row.latitude, 90),
  longitude: degrees(row.longitude, 180),
});

export const hasPosition = ({ latitude, longitude }: Coordinates): boolean =>
  latitude !== 0 && longitude !== 0;

export const serviceAddress = (base: string, path: string, query: Record<string, string>): string =>
  `${base.replace(/\/+$/, "")}${path}?${new URLSearchParams(query)}`;

const SECURE_OR_LOCAL = /^(https:\/\/|http:\/\/localhost[:/])/;

/** The map site's page for a position; undefined when the setting is no secure address. */
export function mapAddress(
  { latitude, longitude }: Coordinates,
  query?: Record<string, string>,
): string | undefined {
  if (!SECURE_OR_LOCAL.test(services.map)) return undefined;
  return serviceAddress(services.map, "/maps", { q: `${latitude},${longitude}`, ...query });
}
