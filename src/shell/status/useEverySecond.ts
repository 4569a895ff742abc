import { useEffect, useEffectEvent, useState } from "react";

/** What `read` makes of the time of day, looked at every second; the view is drawn again only when it differs. */
export function useEverySecond<T extends string | boolean>(read: () => T): T {
  const [value, setValue] = useState(read);
  const look = useEffectEvent(() => setValue(read()));
  useEffect(() => {
    const timer = setInterval(() => look(), 1000);
    return () => clearInterval(timer);
  }, []);
  return value;
}
