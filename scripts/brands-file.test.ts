/*
 * Checks which brands files `readBrands` accepts and what it prints about the others. Most bad
 * files are made from the project's own by one replacement in its text, written to a temporary
 * file and read again. Console and exit are mocked, so a refusal becomes an error that a test can
 * catch.
 */
import { readFileSync, rmSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { afterAll, afterEach, beforeEach, expect, test, vi } from "vitest";
import { brandsFile, readBrands } from "./brands-file.ts";

/**
 * The empty environment keeps a `BRANDS_FILE` of the shell from naming another file.
 */
const OWN = brandsFile({});
const file = join(tmpdir(), `brands-${process.pid}.json`);

beforeEach(() => {
  vi.spyOn(console, "error").mockReturnValue();
  vi.spyOn(process, "exit").mockImplementation((code) => {
    // The mock has to throw: if it returned, `readBrands` would go on after its exit and return
    // nothing.
    throw new Error(`exit ${code}`);
  });
});
afterEach(() => vi.restoreAllMocks());
afterAll(() => rmSync(file, { force: true }));

/** What is printed about a file when it is refused. */
function refusal(path = file): string {
  expect(() => readBrands(path)).toThrow("exit 1");
  return String(vi.mocked(console.error).mock.lastCall);
}

test("the file of the project is in order, and so is one with a single brand and without passwords", () => {
  const { services, brands } = readBrands(OWN);
  // Leaves out `accountPasswords` and the other brands, which are optional.
  const small = { services, brands: { DUNMARK: brands.DUNMARK } };
  writeFileSync(file, JSON.stringify(small));
  expect(readBrands(file)).toEqual(small);
});

test.each([
  [
    '"WEB_SOCKET"',
    '"WEBSOCKET"',
    ["brands.VELMORA.WEB_SOCKET is missing", "brands.VELMORA.WEBSOCKET is unknown"],
  ],
  [
    'velmora.localhost:30049"',
    'velmora.localhost:30049/"',
    ['API_BASE_URL must be an address without a closing "/"'],
  ],
  ['"http://velmora.', '"velmora.', ["brands.VELMORA.API_BASE_URL must be an address"]],
  ['"DUNMARK"', '"DUNMARC"', ["brands.DUNMARC is unknown"]],
  ['"general"', '"genral"', ["accountPasswords.genral is unknown"]],
  ['"ipLocation"', '"iplocation"', ["services.ipLocation is missing"]],
  ['"velmora.example"', '"https://velmora.example"', ["brands.VELMORA.DOMAIN must be a domain"]],
  ['"00000000000000000000000000000001"', "null", ["brands.VELMORA.ENTRYKEY must be"]],
  ['"brands"', '"brand"', ["brands is missing", "brand is unknown"]],
  ["{", "", ["JSON"]],
])("with %s changed to %s it is refused by name", (right, wrong, faults) => {
  // A text pattern replaces the first match only, so each row depends on the order of the file's
  // fields. If nothing matched, the file would stay valid and `refusal` would fail.
  writeFileSync(file, readFileSync(OWN, "utf8").replace(right, wrong));
  const printed = refusal();
  for (const fault of [file, ...faults]) expect(printed).toContain(fault);
});

test("a file that does not exist, and one without a brand, are refused", () => {
  expect(refusal("/no/such.json")).toContain("/no/such.json");
  writeFileSync(file, JSON.stringify({ ...readBrands(OWN), brands: {} }));
  expect(refusal()).toContain("brands holds no brand");
});
