import { type CSSProperties, type RefObject, useEffect, useRef, useState } from "react";
import { getPlatform, onNativeEvent } from "@/core/platform/platform";
import { useFocusInSight } from "@/core/ui/useFocusInSight";

const GAP = 20;
const SETTLED = 60;

/** An on-screen keyboard leaves the window its width. Where a mouse points, only the user resizes it. */
const mayBeKeyboard = (width: number): boolean =>
  window.innerWidth === width && window.matchMedia("(pointer: coarse)").matches;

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
    let frame = { width: 0, height: 0 };
    const fit = () => {
      const focused = document.activeElement;
      const isTyping = isField(focused);
      const { innerWidth: width, innerHeight } = window;
      const keeps = isTyping && mayBeKeyboard(frame.width);
      frame = { width, height: keeps ? Math.max(frame.height, innerHeight) : innerHeight };
      setHeight(frame.height);
      // The browser may have scrolled the page to the field by itself.
      if (!isTyping) window.scrollTo(0, 0);
      if (!isTyping || !column.current?.contains(focused)) return setLift(0);
      const risen = new DOMMatrix(getComputedStyle(column.current).transform).m42;
      const visible = window.visualViewport?.height ?? window.innerHeight;
      const edge = focused.getBoundingClientRect().bottom - risen + GAP;
      // Without a keyboard the frame is as high as what is visible, and nothing needs to rise.
      setLift(Math.max(0, Math.round(Math.min(edge, frame.height) - visible)));
    };
    fit();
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

  useFocusInSight(column, height);

  return {
    frameStyle: isActive ? { height } : undefined,
    columnStyle: isActive ? { transform: `translateY(${-lift}px)` } : undefined,
    column,
  };
}
