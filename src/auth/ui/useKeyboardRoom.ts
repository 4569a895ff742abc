import { type CSSProperties, type RefObject, useEffect, useRef, useState } from "react";
import { getPlatform, onNativeEvent } from "@/core/platform/platform";

const GAP = 20;
const SETTLED = 60;

const isField = (element: Element | null): element is HTMLElement =>
  element?.matches("input, textarea, select") ?? false;

interface KeyboardRoom {
  /** Keeps the frame's height under the keyboard and shifts the column up until the focused field is visible. */
  frameStyle: CSSProperties | undefined;
  columnStyle: CSSProperties | undefined;
  column: RefObject<HTMLDivElement | null>;
}

export function useKeyboardRoom(isActive: boolean): KeyboardRoom {
  const column = useRef<HTMLDivElement>(null);
  const [height, setHeight] = useState(() => window.innerHeight);
  const [lift, setLift] = useState(0);

  useEffect(() => {
    if (!isActive) return;
    const fit = () => {
      const focused = document.activeElement;
      const isTyping = isField(focused);
      setHeight((known) => (isTyping ? Math.max(known, window.innerHeight) : window.innerHeight));
      // The browser may have scrolled the page to the field by itself.
      if (!isTyping) window.scrollTo(0, 0);
      if (!isTyping || !column.current?.contains(focused)) return setLift(0);
      const risen = new DOMMatrix(getComputedStyle(column.current).transform).m42;
      const visible = window.visualViewport?.height ?? window.innerHeight;
      const edge = focused.getBoundingClientRect().bottom - risen;
      setLift(Math.max(0, Math.round(edge + GAP - visible)));
    };
    let timer: ReturnType<typeof setTimeout>;
    const fitSoon = () => {
      clearTimeout(timer);
      timer = setTimeout(fit, SETTLED);
    };
    const controller = new AbortController();
    const { signal } = controller;
    for (const event of ["focusin", "focusout", "resize"])
      window.addEventListener(event, fitSoon, { signal });
    window.visualViewport?.addEventListener("resize", fitSoon, { signal });
    const { keyboard } = getPlatform();
    const stops = [
      onNativeEvent(keyboard, "keyboardDidShow", fitSoon),
      onNativeEvent(keyboard, "keyboardDidHide", fitSoon),
    ];
    return () => {
      clearTimeout(timer);
      controller.abort();
      for (const stop of stops) stop();
    };
  }, [isActive]);

  return {
    frameStyle: isActive ? { height } : undefined,
    columnStyle: isActive ? { transform: `translateY(${-lift}px)` } : undefined,
    column,
  };
}
