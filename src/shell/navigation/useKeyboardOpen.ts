/*
 * Turns the keyboard events of the platform into one boolean, subscribing on mount and
 * unsubscribing on unmount.
 */
import { useEffect, useState } from "react";
import { getPlatform, onNativeEvent } from "@/core/platform/platform";

/** True while a phone's on-screen keyboard is open. */
export function useKeyboardOpen(): boolean {
  const [isOpen, setOpen] = useState(false);
  useEffect(() => {
    const { keyboard } = getPlatform();
    // Whichever event of a pair comes first sets the state; the second sets the same value and
    // changes nothing.
    const stops = [
      onNativeEvent(keyboard, "keyboardWillShow", () => setOpen(true)),
      onNativeEvent(keyboard, "keyboardDidShow", () => setOpen(true)),
      onNativeEvent(keyboard, "keyboardWillHide", () => setOpen(false)),
      onNativeEvent(keyboard, "keyboardDidHide", () => setOpen(false)),
    ];
    return () => {
      for (const stop of stops) stop();
    };
  }, []);
  return isOpen;
}
