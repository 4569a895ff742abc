/** One chunk for both, so that a failed download can never keep new credentials from being shown. */
export { AccountOpenedSheet } from "./AccountOpenedSheet";
export { AccountOpeningForm } from "./AccountOpeningForm";
