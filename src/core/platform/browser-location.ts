import type { Location } from "./bridge";

/** The web's geolocation with the functions of the native one. */
export function browserLocation(): Location | undefined {
  const { geolocation, permissions } = navigator;
  if (!geolocation) return undefined;
  return {
    async checkPermissions() {
      // A browser that cannot tell has not been asked.
      const status = await permissions?.query({ name: "geolocation" }).catch(() => undefined);
      return { location: status?.state ?? "prompt" };
    },
    // The browser itself asks as soon as a position is wanted.
    requestPermissions: async () => ({ location: "granted" }),
    getCurrentPosition: (options) =>
      new Promise((resolve, reject) => geolocation.getCurrentPosition(resolve, reject, options)),
  };
}
