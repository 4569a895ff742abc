/*
 * Remembers on this device which guides have been started and whether tips are on; `useAutoStart`
 * reads both before it starts one.
 */
import { deviceStore } from "@/core/platform/storage";
import { record } from "@/core/read";
import type { GuideId } from "./guides";

const SEEN = "tour_seen_v1";
const TIPS_OFF = "tour_tips_off";

/** The ids of the guides that have been started on this device. */
export const seenGuides = (): string[] => Object.keys(record(deviceStore.json(SEEN)));

export function setSeen(id: GuideId, isSeen: boolean): void {
  const ids = seenGuides().filter((other) => other !== id);
  if (isSeen) ids.push(id);
  deviceStore.set(SEEN, JSON.stringify(Object.fromEntries(ids.map((one) => [one, 1]))));
}

/**
 * Only a stored "1" means off, so tips are on until somebody turns them off.
 */
export const areTipsOn = (): boolean => deviceStore.get(TIPS_OFF) !== "1";

export function setTipsOn(isOn: boolean): void {
  deviceStore.set(TIPS_OFF, isOn ? "0" : "1");
}
