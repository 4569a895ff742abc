/*
 * Shows the sign-up steps in the skin of the current brand; one `useSignUp` result drives the
 * form, and its brand key picks texts and footer alike.
 */
import { StepForm } from "../steps/StepForm";
import { skinOf } from "../steps/skin";
import { SIGN_UP_FOOTERS } from "./footers";
import { SIGN_UP_SKINS } from "./skins";
import { useSignUp } from "./useSignUp";

/** The sign-up screen for a paper-trading account. */
export default function SignUp() {
  const signUp = useSignUp();
  const skin = skinOf(signUp.brandKey);
  const Footer = SIGN_UP_FOOTERS[skin];
  return (
    <StepForm
      skinName={skin}
      skin={SIGN_UP_SKINS[skin]}
      form={signUp}
      footer={<Footer place={signUp.place} />}
    />
  );
}
