import { useState } from "react";
import { LazyBoundary, lazyView } from "@/core/lazy";
import { isStaff } from "@/core/roles";
import { useSession } from "@/core/session/session";
import { useSignal } from "@/core/signals";
import { GlobalAlert } from "./alerts/GlobalAlert";

const AdminGlobalAlert = lazyView(() => import("./alerts/AdminGlobalAlert"));

/** The global alert pop-up and its composer. */
export default function NoticeHosts() {
  const maySendAlerts = useSession(({ role }) => isStaff(role));
  return (
    <>
      <GlobalAlert />
      {maySendAlerts && <ComposerHost />}
    </>
  );
}

/** Loads the composer at its first use and keeps it mounted, so an unsent alert survives closing it. */
function ComposerHost() {
  const [isOpen, setOpen] = useState<boolean>();
  useSignal("open_admin_global_alert", () => setOpen(true));
  if (isOpen === undefined) return null;
  return (
    <LazyBoundary fallback={null}>
      <AdminGlobalAlert isOpen={isOpen} onClose={() => setOpen(false)} />
    </LazyBoundary>
  );
}
