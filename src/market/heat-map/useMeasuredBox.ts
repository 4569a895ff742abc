import { useLayoutEffect, useRef, useState } from "react";

/** The size of the element that gets the `area` ref, at least 280 by 300 pixels. */
export function useMeasuredBox() {
  const area = useRef<HTMLDivElement>(null);
  const [box, setBox] = useState({ width: 900, height: 600 });
  useLayoutEffect(() => {
    const element = area.current as HTMLDivElement;
    const measure = () =>
      setBox({ width: Math.max(element.clientWidth, 280), height: Math.max(element.clientHeight, 300) });
    measure();
    const observer = new ResizeObserver(measure);
    observer.observe(element);
    return () => observer.disconnect();
  }, []);
  return { area, ...box };
}
