import { useEffect, useState } from "react";
import { UserRole } from "@/core/roles";
import { getSession, useSession } from "@/core/session/session";
import { onSignal } from "@/core/signals";
import type { Viewer } from "./menus";

/**
 * Whom the menus are drawn for. The profile is the one of the moment when the frame was drawn, as it is for the
 * routes, so that no entry leads to a screen that is not there; a change that is announced counts at once.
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
