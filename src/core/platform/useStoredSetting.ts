import { useState } from "react";
import { deviceStore } from "./storage";

/** A setting stored on the device as JSON. `read` turns whatever is stored into a valid value. */
export function useStoredSetting<T>(key: string, read: (stored: unknown) => T): [T, (value: T) => void] {
  const [value, setValue] = useState(() => read(deviceStore.json(key)));
  const change = (next: T) => {
    deviceStore.set(key, JSON.stringify(next));
    setValue(next);
  };
  return [value, change];
}
