import { services } from "@/core/brand/brands";
import { Dialog } from "@/core/overlay/Dialog";
import { Button } from "@/core/ui/controls/Button";
import type { Location } from "./entries";

function mapAddress({ latitude, longitude }: Location): string | undefined {
  if (!services.map.startsWith("https://")) return undefined;
  const query = new URLSearchParams({ q: `${latitude},${longitude}`, z: "14", output: "embed" });
  return `${services.map.replace(/\/+$/, "")}/maps?${query}`;
}

export function LoginLocationDialog({ location, onClose }: { location: Location; onClose: () => void }) {
  const title = `Geolocation Target: ${location.label}`;
  const address = mapAddress(location);
  return (
    <Dialog open bare sticky="pointer" label={title} onClose={onClose} className="max-w-xl">
      <header className="flex items-center justify-between gap-3 px-4 py-3">
        <h2 className="wrap-anywhere font-semibold text-sm">{title}</h2>
        <Button size="small" onClick={onClose}>
          CLOSE
        </Button>
      </header>
      {address && (
        <iframe
          title="Authentication Track Coordinate Map Frame"
          src={address}
          sandbox="allow-scripts allow-same-origin"
          referrerPolicy="no-referrer"
          className="h-80 min-h-0 w-full bg-well"
        />
      )}
      <footer className="flex justify-between gap-3 px-4 py-3 text-muted text-xs tabular-nums">
        <span>Lat: {location.latitude}</span>
        <span>Lng: {location.longitude}</span>
      </footer>
    </Dialog>
  );
}
