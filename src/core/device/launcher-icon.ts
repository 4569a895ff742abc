import { request } from "../api/request";
import { capitalise } from "../format/text";
import { getPlatform, onNativeEvent } from "../platform/platform";
import { deviceStore } from "../platform/storage";
import { num, record, text } from "../read";

/** The icons that the user chooses between; the first is the app's main icon. */
export const BASE_APP_ICONS = ["Default", "Dark", "Light", "Mono"] as const;

const festivalIcon = (word: string): string => `Fest${capitalise(word)}`;

const FESTIVAL_APP_ICONS: readonly string[] = [
  "sankranti",
  "tricolour",
  "shivratri",
  "holi",
  "gudipadwa",
  "eid",
  "ramnavami",
  "rakhi",
  "janmashtami",
  "ganesh",
  "navratri",
  "diwali",
  "christmas",
  "newyear",
].map(festivalIcon);

const MAIN = BASE_APP_ICONS[0];
const CHOSEN = "appIcon";
const PENDING = "appIconPending";
const CHECKED = "festIconChecked";
const CHECK_EVERY = 1_800_000;

export const getChosenAppIcon = (): string => deviceStore.get(CHOSEN) || MAIN;
export const getPendingAppIcon = (): string | null => deviceStore.get(PENDING);

const isAndroid = (): boolean => getPlatform().system === "android";

/** Android knows the alternates as "Icon…", iOS as "AppIcon-…". */
const nativeName = (icon: string): string => (isAndroid() ? "Icon" : "AppIcon-") + icon;

/** The icon on the home screen at this moment. */
export async function currentAppIcon(): Promise<string> {
  const name = text((await getPlatform().launcherIcon?.getName())?.value);
  return (
    name
      .replace(/^.*\./, "")
      .replace(/^AppIcon-/, "")
      .replace(/^Icon/, "") || MAIN
  );
}

async function apply(icon: string, isQuiet: boolean): Promise<void> {
  const { launcherIcon } = getPlatform();
  if (!launcherIcon) throw new Error("Launcher icons are not available here");
  const others = [...BASE_APP_ICONS, ...FESTIVAL_APP_ICONS].filter(
    (other) => other !== MAIN && other !== icon,
  );
  const options = {
    suppressNotification: isQuiet,
    disable: isAndroid() ? others.map(nativeName) : undefined,
  };
  if (icon === MAIN) await launcherIcon.reset(options);
  else await launcherIcon.change({ name: nativeName(icon), ...options });
}

/** Android closes the app when its icon changes, so the change waits until the app is in the background. */
function scheduleAppIconChange(icon: string, current: string): void {
  if (icon === current) deviceStore.remove(PENDING);
  else deviceStore.set(PENDING, icon);
  applyWhenBackgrounded();
}

let isWatching = false;

function applyWhenBackgrounded(): void {
  if (isWatching) return;
  isWatching = true;
  onNativeEvent(getPlatform().app, "appStateChange", ({ isActive }) => {
    const icon = getPendingAppIcon();
    if (isActive || !icon) return;
    deviceStore.remove(PENDING);
    apply(icon, true).catch(() => deviceStore.set(PENDING, icon));
  });
}

/** True when the new icon shows only after the app has been left. */
async function change(icon: string, current: string, isQuiet: boolean): Promise<boolean> {
  if (isAndroid()) scheduleAppIconChange(icon, current);
  else await apply(icon, isQuiet);
  return isAndroid() && icon !== current;
}

/** Applies the user's choice. Rejects when the icon cannot be changed; the stored choice then stays. */
export async function chooseAppIcon(icon: string, current: string): Promise<boolean> {
  const isLater = await change(icon, current, false);
  deviceStore.set(CHOSEN, icon);
  return isLater;
}

/**
 * Switches to the icon of a running festival, and back to the user's choice after it. Returns the resulting icon;
 * checks at most every half hour.
 */
export async function syncFestivalIcon(): Promise<string | undefined> {
  if (!getPlatform().launcherIcon) return undefined;
  if (isAndroid() && getPendingAppIcon()) applyWhenBackgrounded();
  if (Date.now() - num(deviceStore.get(CHECKED)) < CHECK_EVERY) return undefined;
  deviceStore.set(CHECKED, String(Date.now()));
  try {
    const { current: festival } = await request("festivals", {}, { keepSession: true });
    const festive = festivalIcon(text(record(festival).icon));
    const icon = FESTIVAL_APP_ICONS.includes(festive) ? festive : getChosenAppIcon();
    const current = await currentAppIcon();
    if (icon !== current) await change(icon, current, true);
    return icon;
  } catch {
    return undefined;
  }
}
