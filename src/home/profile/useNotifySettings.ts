import { useState } from "react";
import type { ApiAnswer } from "@/core/api/client";
import { request, requireRole } from "@/core/api/request";
import { submit } from "@/core/api/submit";
import { useLoad } from "@/core/api/useLoad";
import { num, record } from "@/core/read";
import { CLIENT } from "@/core/roles";

const KEYS = ["all", "trade", "pending", "pass", "cancel", "fsq", "market", "move"] as const;

export type NotifyKey = (typeof KEYS)[number];
type Switches = Partial<Record<NotifyKey, boolean>>;

export interface NotifySettings {
  isOn: (key: NotifyKey) => boolean;
  toggle: (key: NotifyKey) => Promise<void>;
}

const readSwitches = ({ settings }: ApiAnswer): Switches =>
  Object.fromEntries(KEYS.map((key) => [key, num(record(settings)[key], 1) !== 0]));

async function saveNotifySetting(key: NotifyKey, on: boolean) {
  requireRole(CLIENT);
  return request("notify_settings_save", { key, on: on ? 1 : 0 });
}

const TEXTS = { refused: "Could not save", network: "Could not save. Try again." };

/** A client's push notification switches. A toggle shows at once and is taken back when it is not saved. */
export function useNotifySettings(enabled: boolean): NotifySettings {
  const load = useLoad("notify_settings", {}, { read: readSwitches, when: enabled });
  // Kept apart from the loaded values, so that a late response does not undo a toggle.
  const [toggled, setToggled] = useState<Switches>({});
  const isOn = (key: NotifyKey) => toggled[key] ?? load.data?.[key] ?? true;

  async function toggle(key: NotifyKey) {
    const show = (value: boolean | undefined) => setToggled((others) => ({ ...others, [key]: value }));
    const on = !isOn(key);
    show(on);
    const { status } = await submit(`notify:${key}`, () => saveNotifySetting(key, on), TEXTS);
    if (status === "unknown") {
      await load.reload();
      show(undefined);
    } else if (status !== "done") show(toggled[key]);
  }

  return { isOn, toggle };
}
