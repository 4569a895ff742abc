import { inflateRawSync } from "node:zlib";
import { Refused } from "./answers.ts";

const MAX_UNPACKED = 50_000_000;

/** One file of a ZIP archive as text; "" when it is not there. */
function unzip(archive: Buffer, path: string): string {
  const directoryEnd = archive.lastIndexOf("PK\x05\x06", undefined, "latin1");
  let entry = archive.readUInt32LE(directoryEnd + 16);
  while (entry < directoryEnd) {
    const nameLength = archive.readUInt16LE(entry + 28);
    if (archive.toString("utf8", entry + 46, entry + 46 + nameLength) === path) {
      const header = archive.readUInt32LE(entry + 42);
      const start = header + 30 + archive.readUInt16LE(header + 26) + archive.readUInt16LE(header + 28);
      const packed = archive.subarray(start, start + archive.readUInt32LE(entry + 20));
      const isStored = archive.readUInt16LE(entry + 10) === 0;
      return String(isStored ? packed : inflateRawSync(packed, { maxOutputLength: MAX_UNPACKED }));
    }
    entry += 46 + nameLength + archive.readUInt16LE(entry + 30) + archive.readUInt16LE(entry + 32);
  }
  return "";
}

const elements = (xml: string, tag: string) => [
  ...xml.matchAll(new RegExp(`<${tag}( [^>]*?)?(?:/>|>(.*?)</${tag}>)`, "gs")),
];

const textOf = (xml = "") =>
  elements(xml, "[tv]")
    .map((element) => element[2])
    .join("")
    .replaceAll("&amp;", "&");

function workbookRows(archive: Buffer): string[][] {
  const shared = elements(unzip(archive, "xl/sharedStrings.xml"), "si").map((item) => textOf(item[2]));
  return elements(unzip(archive, "xl/worksheets/sheet1.xml"), "row").map((row) =>
    elements(row[2] ?? "", "c").map(([, attributes, content]) =>
      attributes?.includes('t="s"') ? (shared[Number(textOf(content))] ?? "") : textOf(content),
    ),
  );
}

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
  try {
    return workbookRows(Buffer.from(await file.arrayBuffer()));
  } catch {
    throw new Refused("This workbook cannot be read.");
  }
}
