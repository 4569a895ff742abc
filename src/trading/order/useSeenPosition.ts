import { useState } from "react";
import type { Exposure } from "../actions";

type Position = Exposure["position"];

/**
 * The position in a symbol that the next order is typed for: as it was when first known here, and after each order as the
 * reload that follows shows it. `position` is the current one; undefined while it is not known.
 */
export function useSeenPosition(
  symbolId: string,
  position: Position,
): [seen: Position, renewAfter: (reload: Promise<unknown>) => Promise<void>] {
  const [seen, setSeen] = useState<{ symbolId: string; position?: Position }>();
  if (position !== undefined && seen?.symbolId !== symbolId) setSeen({ symbolId, position });
  const renewAfter = async (reload: Promise<unknown>) => {
    setSeen({ symbolId });
    await reload;
    setSeen(undefined);
  };
  return [seen?.symbolId === symbolId ? seen.position : undefined, renewAfter];
}
