/*
 * Sends the requests for opening an account and for resetting a forgotten password. The types take
 * the field names from the API contract, so a field left out by a form is a compile error.
 * Resetting also renews the password remembered on this device.
 */
import type { ApiAnswer, Operation, RequestName, RequestOf } from "@/core/api/contract";
import { type RequestOptions, request } from "@/core/api/request";
import type { OpeningFields } from "./opening/account";
import { updateRememberedPassword } from "./sign-in/saved-accounts";
import type { VisitorPlace } from "./sign-in/visitor";

/** Texts that a request has to carry. */
type Texts<O extends Operation, Name extends RequestName<O>> = Record<Name, string>;

/** An account as a visitor names it: by user name, mobile number and broker. */
type Identity = Texts<"signup_send_otp", "username" | "mobile" | "server" | "domain">;

type Registration = Identity &
  VisitorPlace &
  Texts<"signup_register", "name" | "email" | "password" | "otp"> &
  /** These two are sent for a real account only. */
  Pick<RequestOf<"signup_register">, "real" | "investor_password">;

type DemoRegistration = OpeningFields & Texts<"demo", "server" | "deviceid">;

export const sendSignUpCode = (fields: Identity, options?: RequestOptions) =>
  request("signup_send_otp", fields, options);

export const registerAccount = (fields: Registration, options?: RequestOptions) =>
  request("signup_register", fields, options);

/**
 * The register member stands after the spread, so no field of the form can override it.
 */
export const registerDemoAccount = (fields: DemoRegistration, options: RequestOptions) =>
  request("demo", { ...fields, register: 1 }, options);

export const sendResetCode = (fields: Identity) => request("cpassword_send_otp", fields);

/**
 * The signal is required, so a caller must always be able to abandon the check.
 */
export const verifyResetCode = (
  fields: Identity & Texts<"cpassword_verify_otp", "otp">,
  signal: AbortSignal,
) => request("cpassword_verify_otp", fields, { signal });

export async function resetPassword(
  fields: Identity & Texts<"cpassword_update", "otp" | "password">,
): Promise<ApiAnswer> {
  const answer = await request("cpassword_update", fields);
  // Runs after the request, so a rejected one leaves the remembered password as it was. The caller
  // gets the answer only once this update is done.
  await updateRememberedPassword(fields, fields.password);
  return answer;
}
