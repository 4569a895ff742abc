import { getPlatform } from "../platform/platform";

const entryOf = (username: string) => ({ server: `saved-account:${username.toLowerCase()}` });

/**
 * The remembered passwords of the saved accounts, by user name in any letter case. They stand in the platform's
 * protected store only: where there is none, nothing is remembered.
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
    // Removing what is not there is refused, which is as good.
    await getPlatform()
      .credentials?.deleteCredentials(entryOf(username))
      .catch(() => undefined);
  },
};
