import { randomBytes, scryptSync, timingSafeEqual } from "node:crypto";

const digest = (text: string, salt: string) => scryptSync(text, salt, 32, { N: 1024 });

/** What is kept of a password; an empty one stays empty, which means that none is set. */
export function seal(password: string): string {
  if (!password) return "";
  const salt = randomBytes(8).toString("hex");
  return `${salt}:${digest(password, salt).toString("hex")}`;
}

export function passwordMatches(typed: unknown, sealed: string): boolean {
  const [salt, kept] = sealed.split(":");
  if (!salt || !kept || typeof typed !== "string") return false;
  return timingSafeEqual(digest(typed, salt), Buffer.from(kept, "hex"));
}
