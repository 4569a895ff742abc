import type { Answer, Fields } from "./types.ts";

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
