import { deviceStore } from "../platform/storage";
import { UserRole } from "../roles";
import { getSession } from "./session";

const RULES_ACCEPTED = "rules_accepted";

/** Everybody but the owner accepts the trading rules once per login. */
export const mustAcceptRules = (): boolean =>
  getSession().role !== UserRole.owner && deviceStore.get(RULES_ACCEPTED) !== "true";

export function acceptRules(): void {
  deviceStore.set(RULES_ACCEPTED, "true");
}
