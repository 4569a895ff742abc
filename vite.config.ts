import { resolve } from "node:path";
import tailwindcss from "@tailwindcss/vite";
import react from "@vitejs/plugin-react";
import { defineConfig } from "vitest/config";

const fromRoot = (path: string) => resolve(import.meta.dirname, path);

export default defineConfig({
  base: "./",
  plugins: [react(), tailwindcss()],
  define: { "import.meta.env.TERMINAL_LAYOUT": process.env.TERMINAL_LAYOUT === "1" },
  resolve: {
    alias: {
      "@": fromRoot("src"),
      // The brands' addresses, keys and outside services: another file takes their place without a change of code.
      "#settings": fromRoot(process.env.BRANDS_FILE ?? "brands.json"),
    },
  },
  // jsPDF imports these lazily for features that the PDF worker never uses.
  worker: { rolldownOptions: { external: ["html2canvas", "dompurify", "canvg"] } },
  build: { target: "es2022", chunkSizeWarningLimit: 900 },
  test: {
    include: ["src/**/*.test.{ts,tsx}", "{sandbox,scripts}/**/*.test.ts"],
    environment: "happy-dom",
    // Generous enough for a busy machine.
    testTimeout: 30_000,
    hookTimeout: 30_000,
  },
});
