/** The zeros of Arabic, Persian and the Indian scripts. The other nine digits follow each. */
const ZEROS = [0x660, 0x6f0, 0x966, 0x9e6, 0xa66, 0xae6, 0xb66, 0xbe6, 0xc66, 0xce6, 0xd66];

const withPlainDigits = (text: string): string =>
  text.replace(/\p{Nd}/gu, (digit) => {
    const code = digit.charCodeAt(0);
    const zero = ZEROS.find((zero) => code >= zero && code <= zero + 9);
    return zero === undefined ? digit : String(code - zero);
  });

/** A password that is shown is marked, for it looks like any other text. A file's name cannot be changed. */
const FIELD = "input:not([type=password], [data-password], [type=file]), textarea";

const isField = (target: unknown): target is HTMLInputElement | HTMLTextAreaElement =>
  target instanceof HTMLElement && target.matches(FIELD);

function convert({ target, type, isComposing }: Event & { isComposing?: boolean }): void {
  // A phone's keyboard repeats a text that changes while it composes it.
  if (isComposing || !isField(target)) return;
  const { value, selectionStart, selectionEnd } = target;
  const plain = withPlainDigits(value);
  if (plain === value) return;
  // Not the field's own setter, which would hide the change from React.
  Object.getOwnPropertyDescriptor(Object.getPrototypeOf(target), "value")?.set?.call(target, plain);
  // An email field has no selection.
  if (selectionStart !== null) target.setSelectionRange(selectionStart, selectionEnd);
  if (type === "compositionend") target.dispatchEvent(new Event("input", { bubbles: true }));
}

/** Some phones type the digits of their own script. They become 0 to 9 in every field but passwords, before it is read. */
export function installPlainDigits(): void {
  for (const type of ["input", "compositionend"]) document.addEventListener(type, convert, { capture: true });
}
