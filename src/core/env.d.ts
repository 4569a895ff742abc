/**
 * Types the `#settings` import and the browser's optional data-saving hint.
 */
declare module "#settings" {
  const settings: import("./brand/settings").Settings;
  export default settings;
}

interface Navigator {
  /** Chromium only. */
  connection?: { saveData?: boolean };
}
