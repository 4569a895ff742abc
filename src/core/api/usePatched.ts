import { useMemo, useState } from "react";
import type { Load } from "./useLoad";

type Patch<T> = (data: T) => T;

/** A load's data with the changes that the backend has confirmed since. They are dropped when the next request starts. */
export function usePatched<T>({
  data,
  isLoading,
}: Load<T>): [data: T | undefined, patch: (patch: Patch<T>) => void] {
  const [patches, setPatches] = useState<Patch<T>[]>([]);
  const [wasLoading, setWasLoading] = useState(isLoading);
  if (isLoading !== wasLoading) {
    setWasLoading(isLoading);
    if (isLoading) setPatches([]);
  }
  const patched = useMemo(
    () => (data === undefined ? undefined : patches.reduce<T>((result, patch) => patch(result), data)),
    [data, patches],
  );
  return [patched, (patch) => setPatches((earlier) => [...earlier, patch])];
}
