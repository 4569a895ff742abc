/*
 * Opens a dialog with a map of where a login came from and its coordinates below. The map address
 * is derived from the location; if there is none, or the device cannot reach it, a notice takes
 * the place of the frame.
 */
import { MapPinOff } from "lucide-react";
import { useIsUnreachable } from "@/core/device/useIsUnreachable";
import { Dialog } from "@/core/overlay/Dialog";
import { Button } from "@/core/ui/controls/Button";
import { EmptyState } from "@/core/ui/states/EmptyState";
import { mapAddress } from "../map";
import type { Location } from "./entries";

/**
 * Has the same height as the map frame, so the dialog does not jump when one replaces the other.
 */
const Unavailable = () => (
  <div role="alert" className="grid h-80 min-h-0 place-items-center bg-well">
    <EmptyState icon={<MapPinOff />} title="The map cannot be reached" />
  </div>
);

/**
 * A component of its own because the hook needs an address, and hooks may not be called
 * conditionally inside the dialog.
 */
function MapFrame({ address }: { address: string }) {
  if (useIsUnreachable(address)) return <Unavailable />;
  return (
    <iframe
      title="Authentication Track Coordinate Map Frame"
      src={address}
      sandbox="allow-scripts allow-same-origin"
      referrerPolicy="no-referrer"
      className="h-80 min-h-0 w-full bg-well"
    />
  );
}

export function LoginLocationDialog({ location, onClose }: { location: Location; onClose: () => void }) {
  // Both the visible heading and the dialog's accessible label.
  const title = `Geolocation Target: ${location.label}`;
  const address = mapAddress(location, { z: "14", output: "embed" });
  return (
    <Dialog open bare sticky="pointer" label={title} onClose={onClose} className="max-w-xl">
      <header className="flex items-center justify-between gap-3 px-4 py-3">
        <h2 className="wrap-anywhere font-semibold text-sm">{title}</h2>
        <Button size="small" onClick={onClose}>
          CLOSE
        </Button>
      </header>
      {address ? <MapFrame address={address} /> : <Unavailable />}
      <footer className="flex justify-between gap-3 px-4 py-3 text-muted text-xs tabular-nums">
        <span>Lat: {location.latitude}</span>
        <span>Lng: {location.longitude}</span>
      </footer>
    </Dialog>
  );
}
