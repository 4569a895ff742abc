/** Readers for values from outside: the backend and the device's store send numbers and flags as text as often as not. */

/** A record from outside: with any fields, or with the named ones. No value is sure to be there or to have its type. */
export type Fields<Name extends string = string> = { [N in Name]?: unknown };

type Scalar = string | number | boolean | null;
/** What should be a record of this form; `record` makes sure that it is one. */
export type Nested<Row> = Row | Scalar;
/** What should be a list of such records; `records` makes sure. */
export type List<Row> = readonly Row[] | Scalar;

/** The value as a finite number, or `fallback`. */
export function num(value: unknown, fallback = 0): number {
  if (typeof value === "number") return Number.isFinite(value) ? value : fallback;
  if (typeof value !== "string" || value.trim() === "") return fallback;
  const parsed = Number(value);
  return Number.isFinite(parsed) ? parsed : fallback;
}

/** The value as text; null, objects and arrays give "". A number keeps every digit and is never "1e-7". */
export function text(value: unknown): string {
  if (typeof value === "string") return value;
  if (typeof value !== "number" && typeof value !== "boolean") return "";
  const plain = String(value);
  if (!plain.includes("e-") && !plain.includes("e+")) return plain;
  return value.toLocaleString("en-US", { useGrouping: false, maximumFractionDigits: 20 });
}

/** An id in the type that the backend delivered. Requests return it in that type; everything else uses the text. */
export type ReceivedId = string | number;

export const readReceivedId = (value: unknown): ReceivedId =>
  typeof value === "number" ? value : text(value);

/** The same, where a record may have none. */
export const optionalId = (value: unknown): ReceivedId | undefined =>
  text(value) === "" ? undefined : readReceivedId(value);

/** True for 1, "1", true and "true". */
export function flag(value: unknown): boolean {
  return value === 1 || value === "1" || value === true || value === "true";
}

export function isRecord<Row extends object>(value: Nested<Row> | undefined): value is Row;
export function isRecord(value: unknown): value is Fields;
export function isRecord(value: unknown): boolean {
  return typeof value === "object" && value !== null && !Array.isArray(value);
}

/** The value as a record; anything else gives an empty one. */
export function record<Row extends object>(value: Nested<Row> | undefined): Row;
export function record(value: unknown): Fields;
export function record(value: unknown): Fields {
  return isRecord(value) ? value : {};
}

/** The objects in an array; other items are dropped, and a non-array gives []. */
export function records<Row extends object>(value: List<Row> | undefined): Row[];
export function records(value: unknown): Fields[];
export function records(value: unknown): Fields[] {
  return Array.isArray(value) ? value.filter(isRecord) : [];
}

/** The text as a full URL; undefined when it is none. */
export function readUrl(address: string): URL | undefined {
  try {
    return new URL(address);
  } catch {
    return undefined;
  }
}

/** The message of a caught error. */
export const failureText = (failure: unknown): string => (failure instanceof Error ? failure.message : "");

export function parseJson(source: string | null | undefined): unknown {
  if (!source) return undefined;
  try {
    return JSON.parse(source);
  } catch {
    return undefined;
  }
}

/** The first of these members that holds a value: some responses carry a field under another name. */
export function firstOf<Row extends object>(row: Row, ...names: readonly (keyof Row)[]): unknown {
  for (const name of names) {
    const value = row[name];
    if (value !== undefined && value !== null && value !== "") return value;
  }
  return undefined;
}

/** The value as a finite number, where "not sent" differs from 0. */
export function optionalNum(value: unknown): number | undefined {
  const parsed = num(value, Number.NaN);
  return Number.isNaN(parsed) ? undefined : parsed;
}

/** An amount in any stored form, such as "₹ 1,23,456.50"; undefined when there is none. */
export const readAmount = (value: unknown): number | undefined =>
  optionalNum(value) ?? optionalNum(text(value).replace(/[^\d.-]/g, ""));

/**
 * The address of a picture that another account supplied, for an `img` element: an HTTPS address, a data address of a
 * raster picture, or the bare Base64 of a PNG. Anything else gives "".
 */
export function readPicture(value: unknown): string {
  const picture = text(value).trim();
  if (/^(https:\/\/|data:image\/(png|jpe?g|webp|gif|avif|bmp|heic)[;,])/i.test(picture)) return picture;
  return picture && !picture.includes(":") ? `data:image/png;base64,${picture}` : "";
}
