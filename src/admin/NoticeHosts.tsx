import { useEffect, useState } from "react";
import { whenLoadsSettle } from "@/core/api/cache";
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

/** How long the composer's script waits at most for the first screen. */
const LONGEST_WAIT = 5000;

/** Keeps the composer mounted after its first use, so an unsent alert survives closing it. */
function ComposerHost() {
  const [isOpen, setOpen] = useState<boolean>();
  useEffect(() => whenLoadsSettle(() => void AdminGlobalAlert.preload(), LONGEST_WAIT), []);
  useSignal("open_admin_global_alert", () => setOpen(true));
  if (isOpen === undefined) return null;
  return (
    <LazyBoundary fallback={null}>
      <AdminGlobalAlert isOpen={isOpen} onClose={() => setOpen(false)} />
    </LazyBoundary>
  );
}
