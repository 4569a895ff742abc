import { posix } from "node:path";

/** The folders of `src/`, from the top. Each imports only from floors below its own. */
const FLOORS = [
  ["main.tsx"],
  ["app", "kit"],
  ["terminal"],
  ["workspace", "home"],
  ["accounts"],
  ["finance", "funds", "admin", "monitor"],
  ["chart", "downline"],
  ["shell", "portfolio"],
  ["auth", "trading", "market"],
  ["core"],
];

/** These have no `index.ts`: their files are imported directly. */
const OPEN_FOLDERS = ["core", "app"];

const IMPORT = /\b(from|import|import\(|vi\.\w+\()\s*"((?:\.|@\/)[^"]*)"/g;

const floorOf = (folder: string) => FLOORS.findIndex((floor) => floor.includes(folder));

/** The route registry loads each screen as a chunk of its own, and tests of the composition look inside features. */
const maySkipIndex = (file: string, keyword: string) =>
  (file === "src/app/screens.ts" && keyword === "import(") || /^src\/app\/.*\.test\.tsx?$/.test(file);

function violation(file: string, keyword: string, specifier: string): string | undefined {
  const target = specifier.startsWith("@/")
    ? posix.join("src", specifier.slice(2))
    : posix.join(posix.dirname(file), specifier);
  const from = file.split("/")[1] ?? "";
  const [root, to = "", ...inside] = target.split("/");
  if (target === "package.json") return undefined;
  if (root !== "src") return "the application imports nothing from outside src/ but its version";
  if (to === from) return undefined;
  if (floorOf(to) <= floorOf(from)) return `${to} is not on a floor below ${from}`;
  const isIndex = /^(index(\.ts)?)?$/.test(inside.join("/"));
  if (isIndex || OPEN_FOLDERS.includes(to) || maySkipIndex(file, keyword)) return undefined;
  return `import ${to} through its index.ts`;
}

/** What a file of `src/` imports against the rules, type-only and dynamic imports included. */
export function importViolations(file: string, source: string): string[] {
  if (floorOf(file.split("/")[1] ?? "") < 0) return [`${file}: its folder has no floor in scripts/floors.ts`];
  return [...source.matchAll(IMPORT)].flatMap(({ 1: keyword = "", 2: specifier = "", index }) => {
    const reason = violation(file, keyword, specifier);
    return reason ? `${file}:${source.slice(0, index).split("\n").length} "${specifier}": ${reason}` : [];
  });
}
