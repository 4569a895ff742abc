import { useEffect } from "react";
import { request } from "@/core/api/request";
import { onVisible } from "@/core/channel/channel";
import { syncFestivalIcon } from "@/core/device/launcher-icon";
import { num, record } from "@/core/read";
import { SEGMENTS } from "@/core/segments";
import { getSession, type StoredProfile, updateProfile } from "@/core/session/session";
import { emit, onSignal } from "@/core/signals";

/** Which segments are open to the account, as one comparable string. */
export const openSegments = (profile: StoredProfile): string =>
  SEGMENTS.map(({ flag }) => num(profile[flag])).join();

/** Refreshes the stored profile. Failures are silent. */
export async function refreshProfile(): Promise<void> {
  try {
    const answer = await request("single_user", {}, { keepSession: true });
    if (!answer.data) return;
    const data = record(answer.data);
    const before = openSegments(getSession().profile);
    updateProfile({ ...data, meta_theme: num(data.meta_theme), trade_mode: num(data.trade_mode) });
    if (openSegments(getSession().profile) !== before) emit("user_settings_changed");
  } catch {
    // The next refresh tries again.
  }
}

const REFRESH_MS = 60_000;
/** Several settings are often changed in a row. */
const DEBOUNCE_MS = 400;

/** Keeps the stored profile and the festival launcher icon up to date while the application is open. */
export function useFreshProfile(): void {
  useEffect(() => {
    let debounce: ReturnType<typeof setTimeout> | undefined;
    const refresh = () => {
      refreshProfile();
      syncFestivalIcon();
    };
    const stops = [
      onVisible(refresh),
      onSignal("user_settings_ping", () => {
        clearTimeout(debounce);
        debounce = setTimeout(refreshProfile, DEBOUNCE_MS);
      }),
    ];
    const timer = setInterval(refreshProfile, REFRESH_MS);
    refresh();
    return () => {
      clearTimeout(debounce);
      clearInterval(timer);
      for (const stop of stops) stop();
    };
  }, []);
}
