import { useEffect } from "react";
import { request } from "@/core/api/request";
import { onVisible } from "@/core/channel/channel";
import { syncFestivalIcon } from "@/core/device/launcher-icon";
import { num, record } from "@/core/read";
import { SEGMENTS } from "@/core/segments";
import { type StoredProfile, updateProfile } from "@/core/session/session";
import { onSignal } from "@/core/signals";

/** Which segments are open to the account, as one comparable text. */
export const openSegments = (profile: StoredProfile): string =>
  SEGMENTS.map(({ flag }) => num(profile[flag])).join();

/** Refreshes the stored profile. Failures are silent. */
export async function refreshProfile(): Promise<void> {
  try {
    const answer = await request("single_user", {}, { keepSession: true });
    if (!answer.data) return;
    const data = record(answer.data);
    updateProfile({ ...data, meta_theme: num(data.meta_theme), trade_mode: num(data.trade_mode) });
  } catch {
    // The next refresh tries again.
  }
}

const EVERY = 60_000;
/** A debounce: several settings are often changed in a row. */
const SETTLE = 400;

/** Keeps the stored profile and the festival launcher icon up to date while the application is open. */
export function useFreshProfile(): void {
  useEffect(() => {
    let settling: ReturnType<typeof setTimeout> | undefined;
    const refresh = () => {
      refreshProfile();
      syncFestivalIcon();
    };
    const stops = [
      onVisible(refresh),
      onSignal("user_settings_ping", () => {
        clearTimeout(settling);
        settling = setTimeout(refreshProfile, SETTLE);
      }),
    ];
    const timer = setInterval(refreshProfile, EVERY);
    refresh();
    return () => {
      clearTimeout(settling);
      clearInterval(timer);
      for (const stop of stops) stop();
    };
  }, []);
}
