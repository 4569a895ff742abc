import { useEffect, useEffectEvent, useState } from "react";

/** Evaluates `read` every second and re-renders only when its result changes. */
export function useEverySecond<T extends string | boolean>(read: () => T): T {
  const [value, setValue] = useState(read);
  const update = useEffectEvent(() => setValue(read()));
  useEffect(() => {
    const timer = setInterval(() => update(), 1000);
    return () => clearInterval(timer);
  }, []);
  return value;
}
