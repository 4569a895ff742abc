/*
 * Holds the objects in React state and writes the whole list to storage with each change. A
 * two-point tool needs two placements, with the first anchor kept in between.
 */
import { useState } from "react";
import {
  type Anchor,
  type ChartObject,
  type DrawingTool,
  isOnePoint,
  loadObjects,
  storeObjects,
} from "./objects";

/** A symbol's drawing objects, and the one being placed. */
export function useDrawings(symbolId: string, tool: DrawingTool | undefined) {
  const [objects, setObjects] = useState(() => loadObjects(symbolId));
  const [firstAnchor, setFirstAnchor] = useState<Anchor>();
  // Setting state while rendering makes React render again at once, so a cancelled tool's anchor
  // never reaches the next tool.
  if (firstAnchor && !tool) setFirstAnchor(undefined);

  const save = (next: ChartObject[]) => {
    setObjects(next);
    storeObjects(symbolId, next);
  };
  return {
    objects,
    firstAnchor: tool && !isOnePoint(tool) ? firstAnchor : undefined,
    /** True when the anchor completes an object. */
    place(anchor: Anchor): boolean {
      if (!tool) return false;
      // The first click of a two-point tool leaves this undefined: the anchor is kept, nothing is
      // saved and the result is false.
      const anchors = isOnePoint(tool) ? { a: anchor } : firstAnchor && { a: firstAnchor, b: anchor };
      setFirstAnchor(anchors ? undefined : anchor);
      if (anchors) save([...objects, { id: Date.now(), type: tool, ...anchors }]);
      return anchors !== undefined;
    },
    remove: (id: number | "all") => save(id === "all" ? [] : objects.filter((object) => object.id !== id)),
  };
}
