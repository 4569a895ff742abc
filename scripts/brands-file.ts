/*
 * Finds the brands file of a build and checks it before use. Small checks are combined into one
 * for the whole file: each takes a value and its path and returns a list of faults, so one run
 * reports them all. `readBrands` prints that list and ends the process, or returns the content as
 * it was read.
 */
import { readFileSync } from "node:fs";
import { resolve } from "node:path";
import { BRANDS, type Settings } from "../src/core/brand/settings.ts";
import { failureText, isRecord } from "../src/core/read.ts";

/** Returns the faults of a value, each with the path of its field. */
type Check = (value: unknown, path: string) => string[];
type Fields = Record<string, Check>;

const text =
  (fault: string, isRight: (value: string) => boolean): Check =>
  (value, path) =>
    typeof value === "string" && isRight(value) ? [] : [`${path} ${fault}`];

/**
 * A misspelt required field gives two faults, one for the missing name and one for the unknown
 * name; a misspelt optional field gives only the second.
 */
function group(required: Fields, optional: Fields = {}): Check {
  const checks = { ...required, ...optional };
  return (value, path) => {
    if (!isRecord(value)) return [`${path || "The file"} must hold named fields`];
    // The whole file has the path "", so its fields get no leading dot: "brands", then
    // "brands.VELMORA".
    const at = (name: string) => (path ? `${path}.${name}` : name);
    const missing = Object.keys(required).filter((name) => !Object.hasOwn(value, name));
    const faults = Object.entries(value).flatMap(([name, content]) => {
      // Without `hasOwn`, a field called "toString" would find the method that every object
      // inherits and call it as a check.
      const check = Object.hasOwn(checks, name) ? checks[name] : undefined;
      return check ? check(content, at(name)) : [`${at(name)} is unknown`];
    });
    return [...missing.map((name) => `${at(name)} is missing`), ...faults];
  };
}

const each = (names: readonly string[], check: Check): Fields =>
  Object.fromEntries(names.map((name) => [name, check]));

/**
 * `canParse` alone is not enough: it takes "velmora.localhost:30049" for an address whose scheme
 * is "velmora.localhost:".
 */
const isAddress = (value: string) => /^(https?|wss?):\/\/[^/]/.test(value) && URL.canParse(value);
const word = text("must be a text", (value) => value.trim() !== "");
const address = text("must be an address, such as https://example.com/", isAddress);
const baseAddress = text(
  'must be an address without a closing "/", such as https://example.com',
  (value) => isAddress(value) && !value.endsWith("/"),
);
const domain = text("must be a domain, such as example.com", (value) => /^[^\s/:@]+$/.test(value));

const SERVICES = {
  ipLocation: address,
  reverseGeocoding: address,
  map: address,
  whatsAppChat: address,
  telegramChat: address,
  videoPlayer: address,
  videoPlayerPrivate: address,
  videoWatch: address,
  whatsAppShare: address,
  telegramShare: address,
} satisfies Record<keyof Settings["services"], Check>;

const brand = group(
  { API_BASE_URL: baseAddress, WEB_SOCKET: baseAddress, ENTRYKEY: word, DOMAIN: domain },
  { WEBSITE_LINK: address },
);

/**
 * Each brand is optional, so `group` alone would accept an empty object.
 */
const brands: Check = (value, path) =>
  isRecord(value) && Object.keys(value).length === 0
    ? [`${path} holds no brand`]
    : group({}, each(BRANDS, brand))(value, path);

const settings = group(
  { services: group(SERVICES), brands },
  { accountPasswords: group({}, each(["general", ...BRANDS], word)) },
);

/** The brands file of a build: `brands.json`, or the one that `BRANDS_FILE` names. */
export const brandsFile = ({ BRANDS_FILE }: NodeJS.ProcessEnv = process.env): string =>
  resolve(import.meta.dirname, "..", BRANDS_FILE || "brands.json");

/** Reads a brands file. One that cannot be used ends the command, which names each missing, misspelt or wrong field. */
export function readBrands(file: string): Settings {
  try {
    const content = JSON.parse(readFileSync(file, "utf8"));
    const faults = settings(content, "");
    // The indent lines up further faults with the first one in the message below.
    if (faults.length > 0) throw new Error(faults.join("\n  "));
    return content;
  } catch (failure) {
    console.error(`\nThe brands file ${file} cannot be used:\n  ${failureText(failure)}\n`);
    process.exit(1);
  }
}

/** The same file, for a command that needs no more than its path. */
export function usableBrandsFile(): string {
  const file = brandsFile();
  readBrands(file);
  return file;
}
