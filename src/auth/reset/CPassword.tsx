/*
 * Joins the state and actions of useReset with the shared step form, dressed in the skin of the
 * current brand.
 */
import { StepForm } from "../steps/StepForm";
import { skinOf } from "../steps/skin";
import { RESET_FOOTERS, RESET_SKINS } from "./skins";
import { useReset } from "./useReset";

/** The password reset screen. */
export default function CPassword() {
  const reset = useReset();
  const skin = skinOf(reset.brandKey);
  return <StepForm skinName={skin} skin={RESET_SKINS[skin]} form={reset} footer={RESET_FOOTERS[skin]} />;
}
