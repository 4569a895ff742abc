/*
 * Loads the connected accounts and loads them again when the channel reports a change that
 * concerns the viewer. A notice first passes concernsViewer, then marks the load as silent and
 * reloads. The failure effect reads that mark to decide on a toast, while the caller gets the
 * problem's text either way.
 */
import { useEffect, useRef, useState } from "react";
import { explain, toastFailure } from "@/core/api/request";
import { useLoad } from "@/core/api/useLoad";
import type { PresenceNotice } from "@/core/channel/events";
import { useReloadOnEvent } from "@/core/channel/useReloadOnEvent";
import { type Nested, record, text } from "@/core/read";
import { getSession } from "@/core/session/session";
import { readOnlineUsers } from "./records";

const TEXTS = {
  refused: "Failed to load online users",
  network: "Network error: Could not fetch online users",
};

/**
 * A missing notice counts as relevant, and a session on the server "GOD" takes every notice.
 * Otherwise the server or the admin id has to match.
 */
function concernsViewer(notice?: Nested<PresenceNotice>): boolean {
  const { id, server } = getSession();
  if (!notice || server.trim().toUpperCase() === "GOD") return true;
  const about = record(notice);
  return about.server === server || text(about.admin_id) === id;
}

const NOTICES = {
  events: ["online_user", "userreload"],
  delay: 1500,
  concerns: concernsViewer,
} as const;

/** The connected accounts, reloaded on the channel's notices. Those reloads fail without a toast. */
export function useOnlineUsers() {
  const [latency, onLatency] = useState<number>();
  const load = useLoad("online_user", {}, { read: readOnlineUsers, onLatency });
  const { failure } = load;

  // A ref and not state: the effect needs the current value, and changing it should not cause a
  // render.
  const isSilent = useRef(false);
  useReloadOnEvent(() => {
    // Set before the reload starts, so that its failure already finds the mark.
    isSilent.current = true;
    load.reload();
  }, NOTICES);
  // Depends on the failure alone, so other renders do not repeat the toast.
  useEffect(() => {
    if (failure && !isSilent.current) toastFailure(failure, TEXTS);
  }, [failure]);

  return { load: { ...load, problem: failure ? explain(failure, TEXTS) : "" }, latency };
}
