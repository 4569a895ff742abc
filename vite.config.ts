import { realpathSync } from "node:fs";
import { resolve } from "node:path";
import tailwindcss from "@tailwindcss/vite";
import react from "@vitejs/plugin-react";
import { normalizePath } from "vite";
import { defineConfig } from "vitest/config";
import { usableBrandsFile } from "./scripts/brands-file.ts";

const fromRoot = (path: string) => resolve(import.meta.dirname, path);

/** A file that was renamed or removed fails the build here. */
function isOneOf(...files: string[]) {
  const ids = files.map((file) => normalizePath(realpathSync(fromRoot(`src/${file}`))));
  return (id: string) => ids.includes(id);
}

/**
 * Scripts that are needed at the same time become one file: on a phone's network, a request takes as long as 30 KB. A
 * group also takes what its modules import, unless an earlier group has it.
 */
const groups = [
  { name: "start", tags: ["$initial" as const] },
  {
    // The frame, its gates and a client's first screen.
    name: "signed-in",
    test: isOneOf(
      "app/SignedIn.tsx",
      "shell/gates/SessionGate.tsx",
      "market/watchlist/Watchlist.tsx",
      // The rules gate is a script of its own, and needs these.
      "core/overlay/MandatoryDialog.tsx",
    ),
  },
  {
    // What is mounted over every screen.
    name: "overlays",
    test: isOneOf(
      "trading/index.ts",
      "admin/NoticeHosts.tsx",
      "workspace/frame/EditUserHost.tsx",
      "home/help/HelpGuideHost.tsx",
      "home/support/SupportButton.tsx",
    ),
  },
  { name: "common", test: /\/(src\/core|node_modules)\//, minShareCount: 5 },
  { name: "home", test: isOneOf("home/dashboard/Home.tsx") },
];

export default defineConfig({
  base: "./",
  plugins: [react(), tailwindcss()],
  define: { "import.meta.env.TERMINAL_LAYOUT": process.env.TERMINAL_LAYOUT === "1" },
  resolve: {
    alias: {
      "@": fromRoot("src"),
      // The brands' addresses, keys and outside services: another file takes their place without a change of code.
      "#settings": usableBrandsFile(),
    },
  },
  // jsPDF imports these lazily for features that the PDF worker never uses.
  worker: { rolldownOptions: { external: ["html2canvas", "dompurify", "canvg"] } },
  build: {
    target: "es2022",
    license: { fileName: "licenses.txt" },
    chunkSizeWarningLimit: 900,
    rolldownOptions: { output: { codeSplitting: { groups } } },
  },
  test: {
    include: ["src/**/*.test.{ts,tsx}", "{sandbox,scripts}/**/*.test.ts"],
    environment: "happy-dom",
    setupFiles: "scripts/test-setup.ts",
    // Node.js 25 and newer have an empty storage of their own, which would hide the test page's.
    execArgv: "localStorage" in globalThis ? ["--no-experimental-webstorage"] : [],
    // Generous enough for a busy machine.
    testTimeout: 30_000,
    hookTimeout: 30_000,
  },
});
