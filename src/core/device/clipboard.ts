import { text } from "../read";

/**
 * Copies a text to the clipboard; true only when that worked. A text that has to be loaded first is passed as its promise,
 * because Safari copies only what was begun within the press. Rejects when that promise does.
 */
export async function copyText(value: unknown): Promise<boolean> {
  try {
    if (navigator.clipboard && window.isSecureContext !== false) {
      await (value instanceof Promise ? copyLater(value) : navigator.clipboard.writeText(text(value)));
      return true;
    }
  } catch {
    // Fall back to the legacy copy command below.
  }
  return copyBySelection(text(await value));
}

function copyLater(value: Promise<unknown>): Promise<void> {
  const type = "text/plain";
  const content = value.then((loaded) => new Blob([text(loaded)], { type }));
  return navigator.clipboard.write([new ClipboardItem({ [type]: content })]);
}

function copyBySelection(copied: string): boolean {
  const field = document.createElement("textarea");
  field.value = copied;
  field.readOnly = true;
  field.style.cssText = "position:fixed;top:-1000px;opacity:0";
  document.body.append(field);
  try {
    field.select();
    return document.execCommand("copy");
  } catch {
    return false;
  } finally {
    field.remove();
  }
}
