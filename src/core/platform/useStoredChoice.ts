import { useState } from "react";
import { deviceStore } from "./storage";

/** A choice that is stored on the device. */
export function useStoredChoice(key: string): [chosen: string | null, choose: (choice: string) => void] {
  const [chosen, setChosen] = useState(() => deviceStore.get(key));
  const choose = (choice: string) => {
    deviceStore.set(key, choice);
    setChosen(choice);
  };
  return [chosen, choose];
}
