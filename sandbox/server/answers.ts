import type { Fields } from "../../src/core/read.ts";

/** A backend response: `error` "False" or "True", a `message`, and the operation's own fields. */
export interface Answer extends Fields {
  error: "False" | "True";
  message?: string;
  data?: unknown;
  logout?: number;
}

export const success = (message = "", members: Fields = {}): Answer => ({
  error: "False",
  message,
  ...members,
});

export const refusal = (message: string, members: Fields = {}): Answer => ({
  error: "True",
  message,
  ...members,
});

/** Thrown to refuse a request; the server turns it into an error response. */
export class Refused extends Error {}
