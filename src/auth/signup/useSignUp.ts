/*
 * Collects a new account's details in three steps and registers it with a one-time code. The field
 * values, messages, code and current step live in `useSteps`; this hook supplies the checks and
 * the request for each step. The code is requested when the personal details pass, before the
 * password is chosen, and goes to the server only with the registration. Both requests carry the
 * same `broker`, taken from the current brand.
 */
import { useEffect, useState } from "react";
import { Refusal } from "@/core/api/request";
import { getPlatform } from "@/core/platform/platform";
import { registerAccount, sendSignUpCode } from "../actions";
import { placeByAddress, unknownPlace, unnamedPlace } from "../sign-in/visitor";
import { type Messages, mobileMessage, passwordMessages, sendStep, useSteps } from "../steps/useSteps";
import { useSignInBrand } from "../ui/brand";

/**
 * The keys also form the `SignUpField` type, so a field added here must get a message from one of
 * the two functions below.
 */
const noFields = { fullName: "", username: "", email: "", phone: "", password: "", confirmPassword: "" };
type SignUpFields = typeof noFields;
export type SignUpField = keyof SignUpFields;

/**
 * An empty string means the field is right. The email is optional, so a blank one passes, while
 * "asha@example" fails for want of a dot after the @.
 */
export function personMessages({ fullName, username, email, phone }: SignUpFields): Messages<SignUpField> {
  const isNamed = username.trim() !== "";
  return {
    fullName: fullName.trim() ? "" : "Full name is required",
    username: !isNamed ? "Username is required" : username.length < 3 ? "Min 3 characters required" : "",
    email: email.trim() && !/\S+@\S+\.\S+/.test(email) ? "Invalid email format" : "",
    phone: mobileMessage(phone),
  };
}

export function newPasswordMessages(fields: SignUpFields): Messages<SignUpField> {
  const [password, confirmPassword] = passwordMessages(fields.password, fields.confirmPassword, {
    missing: "Password is required",
    short: "Min 6 characters required",
    notRepeated: "Confirm your password",
  });
  return { password, confirmPassword };
}

/** The three sign-up steps: personal details, password, one-time code. */
export function useSignUp() {
  const steps = useSteps(noFields);
  const [place, setPlace] = useState(unknownPlace);
  const { key, record } = useSignInBrand();
  const { fullName, username, email, phone, password } = steps.fields;
  const broker = { server: key, domain: record.DOMAIN || window.location.hostname };

  useEffect(() => {
    // Registration does not wait for this lookup: it sends whatever `place` holds by then. On iOS
    // that stays `unknownPlace`; a lookup that finds nothing gives `unnamedPlace`.
    if (getPlatform().system !== "ios") placeByAddress().then((found) => setPlace(found ?? unnamedPlace));
  }, []);

  // Shared by the first sending and the resending, so that both ask for the same number and user
  // name.
  const requestCode = () => sendSignUpCode({ mobile: phone, username, ...broker });

  async function sendCode() {
    if (!steps.check(personMessages(steps.fields))) return;
    const isSent = await steps.sendCode(requestCode, {
      done: "Security OTP sent to your phone",
      refused: "Failed to send OTP",
      network: "Network error sending OTP",
    });
    if (isSent) steps.setStep(2);
  }

  async function choosePassword() {
    if (steps.check(newPasswordMessages(steps.fields))) steps.setStep(3);
  }

  async function register() {
    const otp = steps.readCode();
    if (!otp) return;
    const person = { name: fullName, username, email, mobile: phone, password, otp };
    const failure = await sendStep(() => registerAccount({ ...person, ...broker, ...place }), {
      done: "Paper account created! Please sign in.",
      refused: "Registration failed",
      network: "Connection error. Try again.",
    });
    steps.finish(failure);
    // Only a refusal by the server is shown at the code field. Other failures, such as a lost
    // connection, say nothing about the code.
    if (failure instanceof Refusal)
      steps.setMessages({ otp: failure.message || "Invalid OTP code or registration failed" });
  }

  const actions = { 1: sendCode, 2: choosePassword, 3: register };
  return {
    ...steps,
    brandKey: key,
    place,
    // The step is read at each render, so one button serves all three actions.
    next: () => steps.run(actions[steps.step]),
    resendCode: () => steps.resendCode(requestCode),
  };
}
