/** `?view=` names what is measured; `scripts/bench.mjs` opens one after the other. */
const root = document.getElementById("root") as HTMLElement;

const VIEWS: Record<string, () => Promise<void>> = {
  table: async () => (await import("./table")).showTable(root),
  positions: async () => (await import("./positions")).showPositions(root),
  "bare-in-view": async () => (await import("./bare")).showBare(true),
  "bare-all": async () => (await import("./bare")).showBare(false),
};

VIEWS[new URLSearchParams(window.location.search).get("view") ?? "table"]?.();
