import type { BrowserContext } from "@playwright/test";

/**
 * Runs the pages as the Android app, on a stand-in for its native bridge. Its fingerprint reader knows who holds the phone
 * while `isOwner` is true; `passwords` is its keystore.
 */
export async function runAsPhoneApp(context: BrowserContext) {
  const phone = { isOwner: true, passwords: new Map<string, unknown>() };
  const { passwords } = phone;
  const methods: Record<string, (options: { server: string }) => unknown> = {
    isAvailable: () => ({ isAvailable: true, biometryType: 3 }),
    verifyIdentity() {
      if (!phone.isOwner) throw new Error("This finger is not known.");
    },
    getCredentials({ server }) {
      if (!passwords.has(server)) throw new Error("Nothing is kept under this name.");
      return passwords.get(server);
    },
    setCredentials: (entry) => void passwords.set(entry.server, entry),
    deleteCredentials: ({ server }) => void passwords.delete(server),
  };
  await context.exposeFunction("nativePromise", (_plugin: string, method: string, options: never) =>
    methods[method]?.(options),
  );
  await context.addInitScript((names) => {
    const { nativePromise } = window as unknown as { nativePromise: unknown };
    const plugin = { name: "NativeBiometric", methods: names.map((name) => ({ name, rtype: "promise" })) };
    Object.assign(window, { androidBridge: {}, Capacitor: { PluginHeaders: [plugin], nativePromise } });
  }, Object.keys(methods));
  return phone;
}
