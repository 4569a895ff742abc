import type { AnswerOf } from "@/core/api/contract";
import type { NotifyFields } from "@/core/api/records";
import { submit } from "@/core/api/submit";
import { useLoad } from "@/core/api/useLoad";
import { num, record } from "@/core/read";
import { saveNotifySetting } from "./actions";

export type NotifyKey = keyof NotifyFields;

export interface NotifySettings {
  isOn: (key: NotifyKey) => boolean;
  /** `name` says what the switch turns on and off. */
  toggle: (key: NotifyKey, name: string) => Promise<void>;
}

const readSettings = ({ settings }: AnswerOf<"notify_settings">): NotifyFields => record(settings);

/** What is not sent is on. */
const ALL_ON: NotifyFields = {};

/** A client's push notification switches. A toggle shows at once and is taken back when it is not saved. */
export function useNotifySettings(enabled: boolean): NotifySettings {
  const { data, patch, reload } = useLoad(
    "notify_settings",
    {},
    { read: readSettings, placeholder: ALL_ON, when: enabled },
  );
  const isOn = (key: NotifyKey) => num(data?.[key], 1) !== 0;

  async function toggle(key: NotifyKey, name: string) {
    const on = !isOn(key);
    const takeBack = patch((settings) => ({ ...settings, [key]: Number(on) }));
    const { status } = await submit(`notify:${key}`, () => saveNotifySetting(key, on), {
      what: `Turn ${on ? "on" : "off"} ${name}`,
      where: "the notifications in your profile",
      refused: "Could not save",
      network: "Could not save. Try again.",
    });
    if (status === "unknown") await reload();
    if (status !== "done") takeBack();
  }

  return { isOn, toggle };
}
