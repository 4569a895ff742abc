export interface Column {
  width: number;
  isFixed: boolean;
  /** The width of its longest text. */
  wanted: number;
  /** The width of its longest word. */
  readable: number;
}

/** Distributes `change` in proportion to the texts. Returns the part that the minimum widths did not allow. */
function resize(columns: readonly Column[], change: number, minimumOf: (column: Column) => number): number {
  const wanted = columns.reduce((sum, column) => sum + column.wanted, 0);
  let rest = change;
  for (const column of columns) {
    const width = Math.max(minimumOf(column), column.width + (change * column.wanted) / wanted);
    rest -= width - column.width;
    column.width = width;
  }
  const flexible = columns.filter((column) => rest > 0 || column.width > minimumOf(column));
  return Math.abs(rest) > 1e-9 && flexible.length > 0 ? resize(flexible, rest, minimumOf) : rest;
}

/** Makes the columns fill the page. A word is broken only when nothing else helps. */
export function fitColumns(columns: readonly Column[], available: number, minimum: number): void {
  const flexible = columns.filter(({ isFixed }) => !isFixed);
  const missing = available - columns.reduce((sum, column) => sum + column.width, 0);
  if (flexible.length === 0) {
    for (const column of columns) column.width *= available / (available - missing);
    return;
  }
  const rest = resize(flexible, missing, ({ readable }) => readable);
  if (rest < 0) resize(flexible, rest, () => minimum);
}
