export interface Placed<T> {
  item: T;
  x: number;
  y: number;
  w: number;
  h: number;
}

const sumOf = (values: readonly number[]): number => values.reduce((sum, value) => sum + value, 0);

/** How far from a square the worst tile of a row is, when the row lies along a side of this length. */
function worstRatio(row: readonly number[], side: number): number {
  const stretch = (side / sumOf(row)) ** 2;
  return Math.max(stretch * Math.max(...row), 1 / (stretch * Math.min(...row)));
}

/** A row takes tiles for as long as that brings them no further from squares. */
function nextRow(areas: readonly number[], side: number): readonly number[] {
  let row = areas.slice(0, 1);
  while (row.length < areas.length) {
    const longer = areas.slice(0, row.length + 1);
    // A small tolerance for floating-point error.
    if (worstRatio(longer, side) > worstRatio(row, side) * (1 + 1e-9)) break;
    row = longer;
  }
  return row;
}

/**
 * Fills a box with tiles whose areas follow the weights, as near to squares as they come. The largest stands at the top
 * left; all figures are whole pixels.
 */
export function squarify<T extends { weight: number }>(
  items: readonly T[],
  width: number,
  height: number,
): Placed<T>[] {
  if (width <= 0 || height <= 0) return [];
  const sorted = [...items].sort((one, other) => other.weight - one.weight);
  const scale = (width * height) / sumOf(sorted.map(({ weight }) => weight));
  const areas = sorted.map(({ weight }) => weight * scale);
  const placed: Placed<T>[] = [];
  let [x, y, w, h] = [0, 0, width, height];
  while (placed.length < sorted.length) {
    const row = nextRow(areas.slice(placed.length), Math.min(w, h));
    const isColumn = w >= h;
    const thickness = sumOf(row) / Math.min(w, h);
    let along = 0;
    for (const area of row) {
      const length = area / thickness;
      placed.push({
        item: sorted[placed.length] as T,
        x: Math.round(isColumn ? x : x + along),
        y: Math.round(isColumn ? y + along : y),
        w: Math.max(1, Math.round(isColumn ? thickness : length)),
        h: Math.max(1, Math.round(isColumn ? length : thickness)),
      });
      along += length;
    }
    if (isColumn) {
      x += thickness;
      w -= thickness;
    } else {
      y += thickness;
      h -= thickness;
    }
  }
  return placed;
}
