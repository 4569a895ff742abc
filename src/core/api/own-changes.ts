import { Refusal } from "./request";

/**
 * Today's record with only the user's own changes over it: what he has not touched stays as a colleague has set it since
 * the form was opened. Read `now` from the backend just before it is sent.
 */
export function withOwnChanges<T extends object>(now: T, opened: T, entered: T): T {
  const isTouched = ([name, value]: [string, unknown]) => value !== opened[name as keyof T];
  return { ...now, ...Object.fromEntries(Object.entries(entered).filter(isTouched)) };
}

/** What the user saw when he made his change is no longer true. `submit` loads the record again. */
export class NoLongerTrue extends Refusal {}

/** For a change whose reason was the value on the screen: sends nothing when that is no longer true. */
export function requireStill(isStillTrue: boolean, message: string): void {
  if (!isStillTrue) throw new NoLongerTrue({ message });
}
