import type { Fields } from "../read";
import type { ProfileFields } from "./records";

const SECRET_FIELDS = new Set([
  "password",
  "tpassword",
  "investor_password",
  "api_password",
  "sb_password",
  "fcm_token",
  "otp",
]);

/** On a symbol or a position, `token` names the instrument. */
const isSecret = (name: string, fields: Fields): boolean =>
  SECRET_FIELDS.has(name) || (name === "token" && "username" in fields && !("symbol_id" in fields));

/**
 * Replaces every secret in a response, at any depth, by whether it is set. Works in place, since a response can hold
 * ten thousand accounts.
 */
export function maskSecrets(value: unknown): void {
  if (typeof value !== "object" || value === null) return;
  if (Array.isArray(value)) {
    for (const item of value) maskSecrets(item);
    return;
  }
  const fields = value as Fields;
  for (const name in fields) {
    if (isSecret(name, fields)) fields[name] = Boolean(fields[name]);
    else maskSecrets(fields[name]);
  }
}

/** An account record as it may be stored on the device. */
export const withoutSecrets = (account: ProfileFields): ProfileFields =>
  Object.fromEntries(
    Object.entries(account).filter(([name]) => name !== "token" && !SECRET_FIELDS.has(name)),
  );
