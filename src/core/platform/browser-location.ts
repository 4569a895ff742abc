import type { Location } from "./bridge";

/** The web's geolocation with the functions of the native one. */
export function browserLocation(): Location | undefined {
  const { geolocation, permissions } = navigator;
  if (!geolocation) return undefined;
  return {
    async checkPermissions() {
      const answer = await permissions.query({ name: "geolocation" });
      return { location: answer.state };
    },
    // A browser asks by itself when a position is wanted.
    requestPermissions: async () => ({ location: "granted" }),
    getCurrentPosition: (options) =>
      new Promise((resolve, reject) => geolocation.getCurrentPosition(resolve, reject, options)),
  };
}
