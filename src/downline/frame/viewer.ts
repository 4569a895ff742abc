import { LEVEL, type Level, levelsBelow } from "@/core/accounts/levels";
import { UserRole } from "@/core/roles";
import { useSession } from "@/core/session/session";

/** The account whose downline the lists show. Its role decides the level columns and filters. */
export const useViewer = () => ({
  accountId: useSession(({ id }) => id),
  role: useSession(({ role }) => role),
});

/** A broker is offered the Broker filter too, although the table has no such column. */
export const filterLevels = (role: UserRole | undefined): Level[] =>
  role === UserRole.broker ? [LEVEL.broker, LEVEL.user] : levelsBelow(role);
