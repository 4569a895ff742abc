/** A row with a key of its own, which a reload does not give to another. */
export type Keyed<Row> = Row & { key: string };

/** Keys the rows of a response that has no ids by what tells them apart; those that nothing does are counted. */
export function withKeys<Row extends object>(
  rows: readonly Row[],
  identityOf: (row: Row) => string,
): Keyed<Row>[] {
  const seen = new Map<string, number>();
  return rows.map((row) => {
    const identity = identityOf(row);
    const repeat = (seen.get(identity) ?? 0) + 1;
    seen.set(identity, repeat);
    return { ...row, key: `${identity} ${repeat}` };
  });
}

export const keyOf = ({ key }: Keyed<object>): string => key;
