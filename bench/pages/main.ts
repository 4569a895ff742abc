/** Shows the file of this folder that `?page=` names: its default export fills the root element. */
const pages = import.meta.glob<{ default: (root: HTMLElement) => void }>("./*.page.{ts,tsx}");
const name = new URLSearchParams(window.location.search).get("page");

const load = pages[`./${name}.page.tsx`] ?? pages[`./${name}.page.ts`];
if (!load) throw new Error(`There is no bench page "${name}".`);
load().then((page) => page.default(document.getElementById("root") as HTMLElement));
