/*
 * Makes the active brand known outside React: on `window`, in the device's storage and as a
 * generated web app manifest. One effect does all three and runs again when the brand changes,
 * replacing the previous manifest.
 */
import { useEffect } from "react";
import { useBrandConfig } from "@/core/brand/brand";
import type { BrandConfig } from "@/core/brand/brands";
import { deviceStore } from "@/core/platform/storage";
import { getSession } from "@/core/session/session";
import { publishBrand } from "./window-names";

/** A manifest served from a blob has no base URL, so its addresses must be absolute. */
const absolute = (address: string): string => new URL(address, document.baseURI).href;

function manifestOf({ APP_NAME, ICO, LOGO192, LOGO512, THEME_COLOR }: BrandConfig): string {
  // Each icon address is resolved here, before it goes into the blob.
  const icon = (address: string, sizes: string, type: string) => ({ src: absolute(address), sizes, type });
  return JSON.stringify({
    short_name: APP_NAME,
    name: APP_NAME,
    icons: [
      icon(ICO, "64x64 32x32 24x24 16x16", "image/x-icon"),
      icon(LOGO192, "192x192", "image/png"),
      icon(LOGO512, "512x512", "image/png"),
    ],
    start_url: absolute("."),
    display: "standalone",
    theme_color: THEME_COLOR,
    background_color: "#ffffff",
  });
}

function linkManifest(config: BrandConfig): () => void {
  const address = URL.createObjectURL(new Blob([manifestOf(config)], { type: "application/manifest+json" }));
  const link = document.createElement("link");
  link.rel = "manifest";
  link.href = address;
  document.head.append(link);
  // Takes the link out before releasing the blob's address, so the page does not point to a dead
  // manifest. Without the release, each change of brand would keep another blob in memory.
  return () => {
    link.remove();
    URL.revokeObjectURL(address);
  };
}

/** Publishes the active brand on `window`, and a web app manifest under its name. */
export function BrandGlobals() {
  const config = useBrandConfig();
  useEffect(() => {
    publishBrand(config);
    // Once a session has an id, the stored server is left alone, so a change of the displayed
    // brand does not overwrite it.
    if (!getSession().id) {
      deviceStore.set("server", config.SERVER);
      deviceStore.set("active_server", config.SERVER);
    }
    return linkManifest(config);
  }, [config]);
  return <meta name="theme-color" content="#FFFFFF" />;
}
