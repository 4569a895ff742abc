/**
 * Copying computed styles is the slow part of a snapshot, and the rows of a long list mostly differ in their texts
 * alone. So only one row of each shape is copied in full, and the others are made from it.
 */

function nodesIn(row: Element, kinds: number): Node[] {
  const walker = document.createTreeWalker(row, kinds);
  const nodes: Node[] = [];
  while (walker.nextNode()) nodes.push(walker.currentNode);
  return nodes;
}

function describe(node: Node): string {
  if (!(node instanceof Element)) return "text";
  const attributes = node.getAttributeNames().map((name) => `${name}=${node.getAttribute(name)}`);
  // An inline element has no client width: its size follows its text and is not copied.
  const box = node.clientWidth > 0 ? node.getBoundingClientRect() : undefined;
  return [node.localName, node.childNodes.length, box?.width, box?.height, ...attributes].join(" ");
}

/** Equal for rows whose contents have the same elements, styles and sizes. */
export const shapeOf = (row: Element): string =>
  [
    row.className,
    row.previousElementSibling === null,
    row.nextElementSibling === null,
    ...nodesIn(row, NodeFilter.SHOW_ELEMENT | NodeFilter.SHOW_TEXT).map(describe),
  ].join("\n");

/** Fills an empty row with the contents of a row of the same shape and the texts of its original. */
export function fillRow(row: Element, model: Element, original: Element): void {
  row.append(...model.cloneNode(true).childNodes);
  const texts = nodesIn(original, NodeFilter.SHOW_TEXT);
  for (const [index, node] of nodesIn(row, NodeFilter.SHOW_TEXT).entries())
    node.nodeValue = texts[index]?.nodeValue ?? "";
}
