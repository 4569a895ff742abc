/*
 * Gives the sign-up, demo and password reset operations of the backend typed fields and passes
 * them to request. Only resetPassword does more: it also brings the password remembered on this
 * device up to date.
 */
import type { ApiAnswer } from "@/core/api/client";
import { type RequestOptions, request } from "@/core/api/request";
import type { OpeningFields } from "./opening/account";
import { updateRememberedPassword } from "./sign-in/saved-accounts";
import type { VisitorPlace } from "./sign-in/visitor";

/** An account as a visitor names it: by user name, mobile number and broker. */
type Identity = { username: string; mobile: string; server: string; domain: string };

type Registration = Identity &
  VisitorPlace & {
    name: string;
    email: string;
    password: string;
    otp: string;
    /** These two are sent for a real account only. */
    real?: 1;
    investor_password?: string;
  };

type DemoRegistration = OpeningFields & { server: string; deviceid: string };

export const sendSignUpCode = (fields: Identity, options?: RequestOptions) =>
  request("signup_send_otp", fields, options);

export const registerAccount = (fields: Registration, options?: RequestOptions) =>
  request("signup_register", { ...fields }, options);

/**
 * The register flag is added here, behind the spread, so callers neither pass it nor can override
 * it.
 */
export const registerDemoAccount = (fields: DemoRegistration, options: RequestOptions) =>
  request("demo", { ...fields, register: 1 }, options);

export const sendResetCode = (fields: Identity) => request("cpassword_send_otp", fields);

/**
 * The signal is required, so that a caller can drop the check when the user leaves that step.
 */
export const verifyResetCode = (fields: Identity & { otp: string }, signal: AbortSignal) =>
  request("cpassword_verify_otp", fields, { signal });

/**
 * The remembered password is changed only after the request has succeeded; if it throws, the old
 * one stays.
 */
export async function resetPassword(
  fields: Identity & { otp: string; password: string },
): Promise<ApiAnswer> {
  const answer = await request("cpassword_update", fields);
  await updateRememberedPassword(fields, fields.password);
  return answer;
}
