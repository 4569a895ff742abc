import { text } from "../read";

/** Copies a text to the clipboard; true only when that worked. */
export async function copyText(value: unknown): Promise<boolean> {
  const copied = text(value);
  try {
    if (navigator.clipboard && window.isSecureContext !== false) {
      await navigator.clipboard.writeText(copied);
      return true;
    }
  } catch {
    // Fall back to the legacy copy command below.
  }
  return copyBySelection(copied);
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
