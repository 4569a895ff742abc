import { useEffect, useState } from "react";
import type { Load } from "@/core/api/useLoad";

/** State that overrides loaded data, such as unsaved input: every successful load resets it to undefined. */
export function useStateUntilReload<T>({ isLoading, failure }: Load<unknown>) {
  const [state, setState] = useState<T>();
  useEffect(() => {
    if (!isLoading && !failure) setState(undefined);
  }, [isLoading, failure]);
  return [state, setState] as const;
}
