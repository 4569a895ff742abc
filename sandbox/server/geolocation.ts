import { num } from "../../src/core/read.ts";

/** Stand-ins for the external IP, reverse geocoding and map services. */
export const ipLocation = {
  success: true,
  ip: "203.0.113.25",
  IPv4: "203.0.113.25",
  latitude: 19.076,
  longitude: 72.8777,
  city: "Mumbai",
  country: "India",
};

const cities = [
  { city: "Mumbai", state: "Maharashtra", lat: 19.08, lon: 72.88 },
  { city: "Delhi", state: "Delhi", lat: 28.61, lon: 77.21 },
  { city: "Ahmedabad", state: "Gujarat", lat: 23.02, lon: 72.57 },
  { city: "Bengaluru", state: "Karnataka", lat: 12.97, lon: 77.59 },
  { city: "Chennai", state: "Tamil Nadu", lat: 13.08, lon: 80.27 },
  { city: "Kolkata", state: "West Bengal", lat: 22.57, lon: 88.36 },
];

/** The known city nearest to a position, as a GeoJSON collection. */
export function placeAt(latitude: number, longitude: number) {
  const distance = (place: { lat: number; lon: number }) =>
    Math.hypot(place.lat - latitude, place.lon - longitude);
  const [nearest] = [...cities].sort((a, b) => distance(a) - distance(b));
  const features =
    nearest && distance(nearest) < 15
      ? [{ type: "Feature", properties: { city: nearest.city, state: nearest.state, country: "India" } }]
      : [];
  return { type: "FeatureCollection", features };
}

/** A page in place of the map site's: it names the position of `q` ("19.07,72.87") and the nearest known city. */
export function mapPage(q: string): string {
  const [latitude = 0, longitude = 0] = q.split(",").map((part) => num(part));
  const city = placeAt(latitude, longitude).features[0]?.properties.city;
  return `<!doctype html><title>Map</title><link rel="icon" href="data:,">
<body style="margin:0;height:100vh;display:grid;place-content:center;text-align:center;font-family:sans-serif;background:#e8eef2;color:#1e293b">
<h3>${latitude}, ${longitude}${city ? `, near ${city}` : ""}</h3>The local broker has no map. Set "map" in brands.json to a map site.`;
}
