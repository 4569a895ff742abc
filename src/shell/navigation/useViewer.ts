import type { Viewer } from "@/core/destinations";
import { UserRole } from "@/core/roles";
import { useSession } from "@/core/session/session";

/** The account that the menus are built for. They follow its stored profile, as the routes do. */
export function useViewer(): Viewer {
  const { role = UserRole.client, viewOnly, profile } = useSession((session) => session);
  return { role, viewOnly, profile };
}
