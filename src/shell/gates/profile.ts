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

/** Brings the stored account record up to date. What fails changes nothing and is told to nobody. */
export async function refreshProfile(): Promise<void> {
  try {
    const answer = await request("single_user", {}, { keepSession: true });
    if (!answer.data) return;
    const data = record(answer.data);
    updateProfile({ ...data, meta_theme: num(data.meta_theme), trade_mode: num(data.trade_mode) });
  } catch {
    // The next refresh may do better.
  }
}

const EVERY = 60_000;
/** Several settings are often changed in a row. */
const SETTLE = 400;

/** Keeps the stored profile fresh while the application is open, and the launcher icon in season. */
export function useFreshProfile(): void {
  useEffect(() => {
    let settling: ReturnType<typeof setTimeout> | undefined;
    const look = () => {
      refreshProfile();
      syncFestivalIcon();
    };
    const stops = [
      onVisible(look),
      onSignal("user_settings_ping", () => {
        clearTimeout(settling);
        settling = setTimeout(refreshProfile, SETTLE);
      }),
    ];
    const timer = setInterval(refreshProfile, EVERY);
    look();
    return () => {
      clearTimeout(settling);
      clearInterval(timer);
      for (const stop of stops) stop();
    };
  }, []);
}
