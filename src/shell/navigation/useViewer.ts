import { useEffect, useState } from "react";
import type { Viewer } from "@/core/destinations";
import { UserRole } from "@/core/roles";
import { getSession, useSession } from "@/core/session/session";
import { onSignal } from "@/core/signals";

/**
 * The account that the menus are built for. Like the routes it uses the profile as of mounting, so that no entry
 * leads to a missing screen; a settings change event updates it at once.
 */
export function useViewer(): Viewer {
  const role = useSession((session) => session.role) ?? UserRole.client;
  const viewOnly = useSession((session) => session.viewOnly);
  const [profile, setProfile] = useState(() => getSession().profile);
  useEffect(() => {
    const read = () => setProfile(getSession().profile);
    const stop = onSignal("auth_state_changed", read);
    window.addEventListener("storage", read);
    return () => {
      stop();
      window.removeEventListener("storage", read);
    };
  }, []);
  return { role, viewOnly, profile };
}
