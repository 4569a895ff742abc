import { useEffect, useState } from "react";
import { getPlatform, hearNative } from "@/core/platform/platform";

/** True while a phone's on-screen keyboard takes its part of the window. */
export function useKeyboardOpen(): boolean {
  const [isOpen, setOpen] = useState(false);
  useEffect(() => {
    const { keyboard } = getPlatform();
    const stops = [
      hearNative(keyboard, "keyboardWillShow", () => setOpen(true)),
      hearNative(keyboard, "keyboardDidShow", () => setOpen(true)),
      hearNative(keyboard, "keyboardWillHide", () => setOpen(false)),
      hearNative(keyboard, "keyboardDidHide", () => setOpen(false)),
    ];
    return () => {
      for (const stop of stops) stop();
    };
  }, []);
  return isOpen;
}
