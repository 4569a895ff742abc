/** `?view=` names what is measured; `scripts/bench.mjs` opens one after the other. */
const root = document.getElementById("root") as HTMLElement;

const VIEWS: Record<string, () => Promise<void>> = {
  watch: async () => (await import("./watch")).showWatch(root),
  positions: async () => (await import("./positions")).showPositions(root),
  "bare-in-view": async () => (await import("./bare")).showBare(true),
  "bare-all": async () => (await import("./bare")).showBare(false),
};

VIEWS[new URLSearchParams(window.location.search).get("view") ?? "watch"]?.();
