/*
 * Two entry points drive one piece of state, the current opening: `openAccount` fills it,
 * `closeAccount` or the workspace itself clears it, and a view-only session draws nothing.
 */
import { useState } from "react";
import { closeAccount, openAccount, useEntryPoint } from "@/core/entry-points";
import { LazyBoundary, lazyView } from "@/core/lazy";
import { useSession } from "@/core/session/session";

const EditUser = lazyView(() => import("./EditUser"));

/** Shows the workspace that `openAccount` asks for, and tells host pages whose it is. Every opening starts afresh. */
export default function EditUserHost() {
  const viewOnly = useSession((session) => session.viewOnly);
  const [opening, setOpening] = useState<{ id: string; serial: number }>();
  const close = () => setOpening(undefined);
  useEntryPoint(closeAccount, close);
  useEntryPoint(openAccount, (id) => {
    if (viewOnly) return;
    window.user_id = id;
    // The serial becomes the React key, so opening account "7" again while it is open goes from 1
    // to 2 and remounts the workspace.
    setOpening((last) => ({ id: String(id), serial: (last?.serial ?? 0) + 1 }));
  });
  if (!opening || viewOnly) return null;
  return (
    <LazyBoundary fallback={null}>
      <EditUser key={opening.serial} id={opening.id} onClose={close} />
    </LazyBoundary>
  );
}
