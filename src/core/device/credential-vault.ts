import { getPlatform } from "../platform/platform";

const entryOf = (username: string) => ({ server: `saved-account:${username.toLowerCase()}` });

/**
 * The remembered passwords of the saved accounts, by case-insensitive user name. They are kept in the platform's
 * protected store only: without one, nothing is remembered.
 */
export const credentialVault = {
  isAvailable: (): boolean => getPlatform().credentials !== undefined,

  async get(username: string): Promise<string | undefined> {
    try {
      return (await getPlatform().credentials?.getCredentials(entryOf(username)))?.password || undefined;
    } catch {
      return undefined;
    }
  },

  /** False when the password is not remembered. */
  async set(username: string, password: string): Promise<boolean> {
    const { credentials } = getPlatform();
    if (!credentials) return false;
    try {
      await credentials.setCredentials({ ...entryOf(username), username, password });
      return true;
    } catch {
      return false;
    }
  },

  async remove(username: string): Promise<void> {
    // Removing a missing entry rejects, which is fine.
    await getPlatform()
      .credentials?.deleteCredentials(entryOf(username))
      .catch(() => undefined);
  },
};
