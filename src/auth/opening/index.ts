/** One file to fetch: once the form is there, nothing can keep the new credentials from being shown. */
export { AccountOpenedSheet } from "./AccountOpenedSheet";
export { AccountOpeningForm } from "./AccountOpeningForm";
