import type { Fields } from "../../src/core/read.ts";

/** An answer as the backend sends it: `error` "False" or "True", a `message`, and members of its own. */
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

/** Thrown by a check deep inside an operation; the server turns it into the answer. */
export class Refused extends Error {}
