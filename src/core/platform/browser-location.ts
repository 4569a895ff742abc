import type { Location } from "./bridge";

/** The browser's geolocation behind the native plugin's interface. */
export function browserLocation(): Location | undefined {
  const { geolocation, permissions } = navigator;
  if (!geolocation) return undefined;
  return {
    async checkPermissions() {
      // Without the Permissions API, assume that the user was not asked yet.
      const status = await permissions?.query({ name: "geolocation" }).catch(() => undefined);
      return { location: status?.state ?? "prompt" };
    },
    // The browser prompts by itself when a position is requested.
    requestPermissions: async () => ({ location: "granted" }),
    getCurrentPosition: (options) =>
      new Promise((resolve, reject) => geolocation.getCurrentPosition(resolve, reject, options)),
  };
}
