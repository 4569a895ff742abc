import { type Fields, isRecord } from "../../src/core/read.ts";

/** Turns one value of a response into a bad one. */
export type Damage = (value: unknown) => unknown;

export const toNull: Damage = () => null;

export const toMissing: Damage = () => undefined;

/** Numbers arrive as text and texts as numbers. */
export const toOtherType: Damage = (value) => (typeof value === "string" ? 7 : JSON.stringify(value));

/** Values that cannot be parsed as the expected type. */
export const toNonsense: Damage = (value) => (typeof value === "number" ? "abc" : { nested: [] });

const isId = (name: string) => name === "id" || name.endsWith("_id");

/**
 * Which members are damaged, row after row. Most rows keep their ids and some keep two thirds of the rest: a row that is
 * filtered out as unreadable would never reach a cell.
 */
const ROW_PATTERNS: ((name: string, position: number) => boolean)[] = [
  (name) => !isId(name),
  ...[0, 1, 2].map((third) => (name: string, position: number) => !isId(name) && position % 3 === third),
  () => true,
];

const NOT_ROWS = [null, 7, "text", [], {}];

function damageRecord(record: Fields, damage: Damage, row = 0): Fields {
  const isDamaged = ROW_PATTERNS[row % ROW_PATTERNS.length];
  return Object.fromEntries(
    Object.entries(record).map(([name, value], position) => {
      if (Array.isArray(value) && row === 0) return [name, damageList(value, damage)];
      if (isRecord(value) && row === 0) return [name, damageRecord(value, damage)];
      return [name, isDamaged?.(name, position) ? damage(value) : value];
    }),
  );
}

/** A short list is filled up with copies, so that every pattern occurs. */
function damageList(list: unknown[], damage: Damage): unknown[] {
  const rows = [...list];
  const [first] = list;
  while (isRecord(first) && rows.length < ROW_PATTERNS.length)
    rows.push({ ...first, id: 900_000 + rows.length });
  const damaged = rows.map((row, index) => (isRecord(row) ? damageRecord(row, damage, index) : damage(row)));
  return [...damaged, ...NOT_ROWS];
}

/** The members that say whether a request succeeded. They stay, or nothing else would be read. */
const envelopeOf = ({ error, message, logout }: Fields): Fields => ({ error, message, logout });

/** Damages the members of the response and of every row in it; lists and records stay what they are. */
export const damageMembers = (response: Fields, damage: Damage): Fields => ({
  ...damageRecord(response, damage),
  ...envelopeOf(response),
});

/** Damages the lists and records themselves, under whatever name they come. */
export const damageLists = (response: Fields, damage: Damage): Fields => ({
  ...Object.fromEntries(Object.entries(response).map(([name, value]) => [name, damage(value)])),
  ...envelopeOf(response),
});
