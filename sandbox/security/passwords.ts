import { randomBytes, scryptSync, timingSafeEqual } from "node:crypto";

const digest = (text: string, salt: string) => scryptSync(text, salt, 32, { N: 1024 });

/** A salted hash. An empty password stays empty, meaning that none is set. */
export function hashPassword(password: string): string {
  if (!password) return "";
  const salt = randomBytes(8).toString("hex");
  return `${salt}:${digest(password, salt).toString("hex")}`;
}

export function passwordMatches(typed: unknown, hash: string): boolean {
  const [salt, kept] = hash.split(":");
  if (!salt || !kept || typeof typed !== "string") return false;
  return timingSafeEqual(digest(typed, salt), Buffer.from(kept, "hex"));
}
