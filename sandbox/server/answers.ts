/** A backend response: `error` "False" or "True", a `message`, and the operation's own fields. */
export type Answer<Own = object> = Own & { error: "False" | "True"; message?: string; logout?: number };

/** Which fields a response may have follows from the operation that returns it. */
type Members<Returned> = NoInfer<Partial<Awaited<Returned>>>;

export const success = <Returned = Answer>(message = "", members?: Members<Returned>): Returned =>
  ({ error: "False", message, ...members }) as Returned;

export const refusal = <Returned = Answer>(message: string, members?: Members<Returned>): Returned =>
  ({ error: "True", message, ...members }) as Returned;

/** Thrown to refuse a request; the server turns it into an error response. */
export class Refused extends Error {}
