import { createStore } from "zustand/vanilla";
import { services } from "@/core/brand/brands";
import { windowStore } from "@/core/platform/storage";
import { firstOf, record, records, text } from "@/core/read";
import { type Coordinates, serviceAddress } from "../map";

const CACHE_KEY = "geo_addr_cache";
const MAX_STORED = 501;
const MAX_AT_ONCE = 3;
const TIMEOUT = 10_000;

/** Place names by coordinate key; "" where the service knows none. */
const cache = new Map(
  Object.entries(record(windowStore.json(CACHE_KEY))).map(([key, name]) => [key, text(name)]),
);

type Listener = (name: string) => void;

interface Lookup {
  position: Coordinates;
  listeners: Set<Listener>;
  isRunning: boolean;
}

/** Running and waiting lookups by coordinate key, oldest first. */
const lookups = new Map<string, Lookup>();

/** Whether the latest lookup failed. */
export const geocoderHealth = createStore(() => ({ isUnreachable: false }));

/** Positions within about a hundred metres share a key. */
const coordinateKey = ({ latitude, longitude }: Coordinates): string =>
  `${latitude.toFixed(3)},${longitude.toFixed(3)}`;

export const cachedPlace = (position: Coordinates): string | undefined => cache.get(coordinateKey(position));

async function fetchPlace({ latitude, longitude }: Coordinates): Promise<string> {
  const query = { lat: text(latitude), lon: text(longitude) };
  const response = await fetch(serviceAddress(services.reverseGeocoding, "/reverse", query), {
    referrerPolicy: "no-referrer",
    signal: AbortSignal.timeout(TIMEOUT),
  });
  if (!response.ok) throw new Error(`The geocoder responded with ${response.status}`);
  const [feature] = records(record(await response.json()).features);
  const found = record(feature?.properties);
  const place = firstOf(found, "city", "town", "village", "suburb", "county", "name");
  return [place, firstOf(found, "state", "country")].map(text).filter(Boolean).join(", ");
}

function remember(key: string, name: string): void {
  cache.set(key, name);
  if (!name) return;
  const named = [...cache].filter(([, known]) => known).slice(0, MAX_STORED);
  windowStore.set(CACHE_KEY, JSON.stringify(Object.fromEntries(named)));
}

async function run(key: string, lookup: Lookup): Promise<void> {
  lookup.isRunning = true;
  const name = await fetchPlace(lookup.position).catch(() => undefined);
  if (name !== undefined) remember(key, name);
  geocoderHealth.setState({ isUnreachable: name === undefined });
  lookups.delete(key);
  for (const listener of lookup.listeners) listener(name ?? "");
  runNext();
}

function runNext(): void {
  for (const [key, lookup] of [...lookups].slice(0, MAX_AT_ONCE))
    if (!lookup.isRunning) void run(key, lookup);
}

/**
 * Calls the listener with the name of the place, or with "" when there is none or the request fails. A failure is not
 * cached. The returned function unsubscribes; a waiting lookup that has no listener left is never sent.
 */
export function lookUpPlace(position: Coordinates, listener: Listener): () => void {
  const key = coordinateKey(position);
  const known = cache.get(key);
  if (known !== undefined) {
    listener(known);
    return () => {};
  }
  const lookup = lookups.get(key) ?? { position, listeners: new Set(), isRunning: false };
  lookup.listeners.add(listener);
  lookups.set(key, lookup);
  runNext();
  return () => {
    lookup.listeners.delete(listener);
    if (!lookup.isRunning && lookup.listeners.size === 0) lookups.delete(key);
  };
}
