/*
 * Runs the password reset on top of useSteps, which supplies the fields, messages, code boxes and
 * current step. Each action checks its input, sends one request and moves on only if that
 * succeeded. The account goes out with every request, and the last one also repeats the code that
 * was verified before.
 */
import { useRef } from "react";
import { Refusal } from "@/core/api/request";
import { resetPassword, sendResetCode, verifyResetCode } from "../actions";
import { type Messages, mobileMessage, passwordMessages, sendStep, useSteps } from "../steps/useSteps";
import { useSignInBrand } from "../ui/brand";

/**
 * The starting values also define the field names: both types below are derived from them.
 */
const noFields = { username: "", phone: "", newPassword: "", confirmPassword: "" };
type ResetFields = typeof noFields;
export type ResetField = keyof ResetFields;

export const accountMessages = ({ username, phone }: ResetFields): Messages<ResetField> => ({
  username: username.trim() ? "" : "Username is required",
  phone: mobileMessage(phone),
});

function newPasswordMessages(fields: ResetFields): Messages<ResetField> {
  const [newPassword, confirmPassword] = passwordMessages(fields.newPassword, fields.confirmPassword, {
    missing: "New password is required",
    short: "Password must be at least 6 characters",
    notRepeated: "Confirm password is required",
  });
  return { newPassword, confirmPassword };
}

/** The three steps to a new password: the account, the code sent to its phone, the password. */
export function useReset() {
  const steps = useSteps(noFields);
  const { key, record } = useSignInBrand();
  // Kept in a ref so that back, called from a later render, reaches the request that an earlier
  // render started.
  const verifying = useRef<AbortController>(undefined);
  const { fields } = steps;
  // The brand key serves as the server. A brand record without a domain falls back to the host
  // name of the page.
  const account = {
    username: fields.username,
    mobile: fields.phone,
    server: key,
    domain: record.DOMAIN || window.location.hostname,
  };

  async function sendCode() {
    if (!steps.check(accountMessages(fields))) return;
    const isSent = await steps.sendCode(() => sendResetCode(account), {
      done: "Security OTP sent to registered phone",
      refused: "Failed to send OTP",
      network: "Network error. Please try again.",
    });
    if (isSent) steps.setStep(2);
  }

  async function verifyCode() {
    const otp = steps.readCode();
    if (!otp) return;
    verifying.current = new AbortController();
    const { signal } = verifying.current;
    const refused = "Invalid OTP code";
    const texts = { done: "OTP verified successfully", refused, network: "Verification failed" };
    // The failure comes back as a value and is not thrown, so the lines below decide by testing
    // it.
    const failure = await sendStep(() => verifyResetCode({ ...account, otp }, signal), texts);
    // Only a refusal speaks about the code itself, so a lost connection leaves no message at the
    // code boxes.
    if (failure instanceof Refusal) steps.setMessages({ otp: failure.message || refused });
    if (failure) return;
    // Written anew, since it goes out with the password: a late answer to "Resend OTP" would empty the boxes.
    steps.setOtp([...otp]);
    steps.setStep(3);
  }

  async function changePassword() {
    if (!steps.check(newPasswordMessages(fields))) return;
    const change = { ...account, otp: steps.otp.join(""), password: fields.newPassword };
    const failure = await sendStep(() => resetPassword(change), {
      done: "Password updated! Please sign in.",
      refused: "Failed to reset password",
      network: "Password reset failed",
    });
    steps.finish(failure);
  }

  // The keys are the step numbers, so next finds the action of the current step without a
  // condition.
  const actions = { 1: sendCode, 2: verifyCode, 3: changePassword };
  return {
    ...steps,
    brandKey: key,
    next: () => steps.run(actions[steps.step]),
    resendCode: () => steps.resendCode(() => sendResetCode(account)),
    /** A late response for the step that was left is ignored. */
    back() {
      verifying.current?.abort();
      steps.back();
    },
  };
}
