import { endSession } from "./session";

type LogoutStep = () => void;
const steps = new Set<LogoutStep>();

/** Something to do while the session is still stored, such as the brand's logout sound. */
export function beforeLogout(step: LogoutStep): () => void {
  steps.add(step);
  return () => steps.delete(step);
}

export function logOut(): void {
  for (const step of steps) step();
  endSession();
}
