import { useEffect, useState } from "react";

/** A frame reports "load" for the browser's error page too, so a request of our own finds out whether the host answers. */
export function useIsUnreachable(address: string): boolean {
  const [isUnreachable, setUnreachable] = useState(false);
  useEffect(() => {
    setUnreachable(false);
    const probe = new AbortController();
    fetch(address, {
      method: "HEAD",
      mode: "no-cors",
      credentials: "omit",
      referrerPolicy: "no-referrer",
      signal: probe.signal,
    }).catch(() => setUnreachable(!probe.signal.aborted));
    return () => probe.abort();
  }, [address]);
  return isUnreachable;
}
