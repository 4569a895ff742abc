import { version } from "../../../package.json";
import { call } from "../api/client";
import type { UpdateFields } from "../api/records";
import { isSuccess } from "../api/success";
import { getBrandConfig } from "../brand/brand";
import { getPlatform } from "../platform/platform";
import { failureText, isRecord, text } from "../read";
import { outsideAddress } from "./open-address";

export interface UpdateOffer {
  current: string;
  latest: string;
  /** The download URL of the new build. */
  address: string;
  notes: string;
  /** As the backend sends it; empty when missing. */
  released: string;
}

/** Per system, the response fields that may hold the latest version and its download URL. */
const FIELDS = {
  android: [
    ["android", "android_version"],
    ["android_store", "android_link", "apk_link"],
  ],
  windows: [
    ["windows", "windows_version"],
    ["windows_link", "exe_link"],
  ],
  mac: [
    ["mac", "mac_version"],
    ["mac_link", "dmg_link"],
  ],
} as const;

const NOTES = "A new version of the app is available with performance improvements and bug fixes.";

/** Checks for a newer build; browsers and the iOS app have none to install. */
export async function checkForUpdate(): Promise<UpdateOffer | undefined> {
  const { system } = getPlatform();
  if (system === "web" || system === "ios") return undefined;
  try {
    const answer = await call("update", { server: getBrandConfig().SERVER, version, platform: system });
    if (!isSuccess(answer) && !answer.android && !answer.data) return undefined;
    return readOffer(isRecord(answer.data) ? answer.data : answer, system);
  } catch (failure) {
    console.warn("Update check API error:", failureText(failure));
    return undefined;
  }
}

function readOffer(answer: UpdateFields, system: keyof typeof FIELDS): UpdateOffer | undefined {
  const first = (names: readonly (keyof UpdateFields)[]) =>
    names.map((name) => text(answer[name])).find(Boolean) ?? "";
  const [versions, links] = FIELDS[system];
  const latest = first(versions);
  const places = [text(answer.website), text(getBrandConfig().WEBSITE_LINK), first(links)];
  const address = places.find(outsideAddress);
  // Without a download URL the offer would only block the user.
  if (!address || compareVersions(version, latest) >= 0) return undefined;
  const notes = first(["change_log", "notes"]) || NOTES;
  return { current: version, latest, address, notes, released: text(answer.date_updated) };
}

const versionParts = (build: string): number[] =>
  build
    .replace(/[^\d.]/g, "")
    .split(".")
    .map(Number);

/** -1 when `a` is the older build, 1 when it is the newer; an unknown build counts as equal. */
export function compareVersions(a: string, b: string): -1 | 0 | 1 {
  if (!a || !b) return 0;
  const [left, right] = [versionParts(a), versionParts(b)];
  for (let place = 0; place < Math.max(left.length, right.length); place++) {
    const difference = (left[place] ?? 0) - (right[place] ?? 0);
    if (difference !== 0) return difference < 0 ? -1 : 1;
  }
  return 0;
}
