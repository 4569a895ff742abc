import { useState } from "react";
import { deviceStore } from "@/core/platform/storage";

/** A choice that the device keeps for the next visit. */
export function useStoredChoice(key: string): [chosen: string | null, choose: (choice: string) => void] {
  const [chosen, setChosen] = useState(() => deviceStore.get(key));
  const choose = (choice: string) => {
    deviceStore.set(key, choice);
    setChosen(choice);
  };
  return [chosen, choose];
}
