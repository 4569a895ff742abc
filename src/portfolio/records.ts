import { type Fields, records, text } from "@/core/read";
import type { RowKey } from "@/core/table/columns";

/** A record of the account's book: a position, an order or a trade. Its figures are read where they are used. */
export interface Entry extends Fields {
  id: RowKey;
}

/** The entries of a list. One that came without an id is told apart by its place. */
export const readEntries = <Row extends Entry>(list: unknown): Row[] =>
  records(list).map((entry, place) => (text(entry.id) ? entry : { ...entry, id: `#${place}` }) as Row);

export const idOf = ({ id }: Entry): RowKey => id;
