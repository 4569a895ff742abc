/*
 * Turns an uploaded CSV file or workbook into rows of text cells, and refuses other files with a
 * message for the user.
 */
import { readSheet as readWorkbook } from "read-excel-file/node";
import { text } from "../../src/core/read.ts";
import { Refused } from "./answers.ts";

/**
 * Quotes protect commas: the line "a,b",,c gives the cells a,b, an empty one and c.
 */
const csvRows = (content: string): string[][] =>
  content
    .split(/\r?\n/)
    .map((line) =>
      [...line.matchAll(/(?:^|,)(?:"([^"]*)"|([^,]*))/g)].map((cell) => cell[1] ?? cell[2] ?? ""),
    );

/** The cells of an uploaded CSV file, or of the first sheet of an .xlsx workbook. */
export async function readSheet(file: unknown): Promise<string[][]> {
  if (!(file instanceof File) || !/\.(csv|xlsx)$/i.test(file.name))
    throw new Refused("Please upload an .xlsx or .csv file.");
  if (/\.csv$/i.test(file.name)) return csvRows(await file.text());
  // Converts the library's parse errors into a refusal.
  const rows = await readWorkbook(await file.arrayBuffer()).catch((): never => {
    throw new Refused("This workbook cannot be read.");
  });
  return rows.map((row) => row.map(text));
}
