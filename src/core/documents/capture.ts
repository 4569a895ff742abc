import { fillRow, shapeOf } from "./row-shapes";

const TIME_SLICE_MS = 40;
const NOT_ALLOWED_IN_XML = /[^\P{Cc}\t\n\r]/gu;

/** The rows of the shared tables and lists. */
export const LIST_ROWS = "[data-row-index]";

/** Copying all of the several hundred computed styles of every element takes many times as long. */
const COPIED_STYLE = new RegExp(
  `^(${[
    "display|position|top|right|bottom|left|z-index|visibility|opacity|box-sizing|box-shadow|clip-path|object-fit",
    "(min-|max-)?(width|height)|(margin|padding)-(top|right|bottom|left)|overflow-(x|y|wrap)",
    "border-(top|right|bottom|left)-.*|border-collapse|-webkit-border-.*-spacing|table-layout|vertical-align",
    "color|background-(color|image|size|position|repeat|clip)|list-style-type|transform|translate|rotate|scale",
    "font-(family|size|style|weight|variant-numeric|feature-settings)|line-height|letter-spacing|word-break",
    "text-(align|transform|overflow|decoration-line|wrap-mode)|white-space(-collapse)?|-webkit-(line-clamp|box-orient)",
    "flex-.*|grid-.*|(align|justify)-(content|items|self)|(row|column)-gap|order|fill|stroke(-width|-linecap|-linejoin)?",
  ].join("|")})$`,
);

/** A block as it looked when it was copied. Positions are pixels from its top. */
export interface Capture {
  width: number;
  height: number;
  background: string;
  /** Where a page may end: below table rows, list items, cards and `data-unbroken` elements. */
  rowEnds: readonly number[];
  /** A vector image of the block, without the list rows that lie outside `top` to `bottom`. */
  imageOf: (top: number, bottom: number) => Promise<HTMLImageElement>;
}

export const nextTask = () => new Promise((resolve) => setTimeout(resolve));

/** For a long loop: awaiting the returned function lets the page handle input whenever a time slice is used up. */
function pauser(): () => Promise<void> {
  let sliceStart = performance.now();
  return async () => {
    if (performance.now() - sliceStart < TIME_SLICE_MS) return;
    await nextTask();
    sliceStart = performance.now();
  };
}

/** The top and bottom of each matching element, from the top of the block. */
function measureRows(block: HTMLElement, selector: string) {
  const blockTop = block.getBoundingClientRect().top;
  return [...block.querySelectorAll(selector)].map((row) => {
    const { top, bottom } = row.getBoundingClientRect();
    return { top: top - blockTop, bottom: bottom - blockTop };
  });
}

/** The library reads default styles from a frame. Its own is used while still loading, which breaks once we yield. */
function blankFrame(): Promise<HTMLIFrameElement> {
  const frame = document.createElement("iframe");
  frame.style.cssText = "position:fixed;visibility:hidden;width:0;height:0";
  frame.srcdoc = "<!DOCTYPE html><body>";
  return new Promise((resolve) => {
    frame.onload = () => resolve(frame);
    document.body.append(frame);
  });
}

/** The `repeats` are copied without their contents. */
async function copyToSvg(block: HTMLElement, { width, height }: DOMRect, repeats: ReadonlySet<Node | null>) {
  const { createContext, destroyContext, domToForeignObjectSvg } = await import("modern-screenshot");
  const context = await createContext(block, {
    width,
    height,
    style: { margin: "0" },
    includeStyleProperties: [...getComputedStyle(block)].filter((name) => COPIED_STYLE.test(name)),
    fetch: { requestInit: { credentials: "omit" } },
    filter: (node) => !repeats.has(node.parentNode),
    onCloneEachNode: pauser(),
  });
  context.sandbox = await blankFrame();
  const svg = await domToForeignObjectSvg(context).finally(() => destroyContext(context));
  if (!block.isConnected) throw new Error("The block was removed while it was being copied");
  return svg;
}

function spacerFor(row: Element, height: number): HTMLElement {
  const spacer = document.createElement(row.localName);
  spacer.style.cssText = `height:${height}px;list-style:none`;
  return spacer;
}

/** Rows repeat the same few inline styles, of kilobytes each. As rules in a style sheet, each is parsed only once. */
function styleSharer(svg: SVGElement): (row: Element) => void {
  const sheet = svg.appendChild(document.createElementNS(svg.namespaceURI, "style"));
  const classNames = new Map<string, string>();
  return (row) => {
    for (const element of [row, ...row.querySelectorAll("[style]")]) {
      const style = element.getAttribute("style");
      if (!style) continue;
      const name = classNames.get(style) ?? `row-style-${classNames.size}`;
      if (!classNames.has(style)) sheet.append(`.${name}{${style}}`);
      classNames.set(style, name);
      element.removeAttribute("style");
      element.classList.add(name);
    }
  };
}

/** For each row, the index of the first row of its shape. */
async function findModels(rows: readonly Element[]): Promise<number[]> {
  const firstOfShape = new Map<string, number>();
  const models: number[] = [];
  const pause = pauser();
  for (const [index, row] of rows.entries()) {
    const shape = shapeOf(row);
    if (!firstOfShape.has(shape)) firstOfShape.set(shape, index);
    models.push(firstOfShape.get(shape) ?? index);
    await pause();
  }
  return models;
}

/** The result no longer needs the block, which may then leave the page. */
export async function capture(block: HTMLElement): Promise<Capture> {
  const background = getComputedStyle(document.body).backgroundColor;
  const box = block.getBoundingClientRect();
  const positions = measureRows(block, LIST_ROWS);
  // Rounded up, or a sliver of a card's border would start the next page.
  const rowEnds = measureRows(block, "tr, li, section, [role=row], [data-unbroken]").map(({ bottom }) =>
    Math.ceil(bottom),
  );
  const originals = [...block.querySelectorAll(LIST_ROWS)];
  const models = await findModels(originals);
  const svg = await copyToSvg(block, box, new Set(originals.filter((_, index) => models[index] !== index)));
  const rows = [...svg.querySelectorAll(LIST_ROWS)].flatMap((row, index) => {
    const position = positions[index];
    return position ? { ...position, row, spacer: spacerFor(row, position.bottom - position.top) } : [];
  });
  const shareStyles = styleSharer(svg);
  const pause = pauser();
  for (const [index, { row, spacer }] of rows.entries()) {
    row.replaceWith(spacer);
    shareStyles(row);
    const [model, original] = [rows[models[index] ?? index]?.row, originals[index]];
    if (model && original && model !== row) fillRow(row, model, original);
    await pause();
  }

  // The browser parses and lays out an image in one task, which would take seconds with a thousand rows in it.
  async function imageOf(top: number, bottom: number) {
    const shown = rows.filter((row) => row.bottom > top && row.top < bottom);
    for (const { row, spacer } of shown) spacer.replaceWith(row);
    const markup = new XMLSerializer().serializeToString(svg).replace(NOT_ALLOWED_IN_XML, "");
    for (const { row, spacer } of shown) row.replaceWith(spacer);
    const image = new Image();
    // An object URL would taint the canvas.
    image.src = `data:image/svg+xml;charset=utf-8,${encodeURIComponent(markup)}`;
    await image.decode();
    await nextTask();
    return image;
  }
  return { width: box.width, height: box.height, background, rowEnds, imageOf };
}
