import { Suspense, useState } from "react";
import { lazyView } from "@/core/lazy";
import { isStaff } from "@/core/roles";
import { acceptRules, mustAcceptRules } from "@/core/session/rules";
import { useSession } from "@/core/session/session";
import { useSignal } from "@/core/signals";
import { GlobalAlert } from "./alerts/GlobalAlert";

const RulesGate = lazyView(() => import("./rules/gate/RulesGate"));
const AdminGlobalAlert = lazyView(() => import("./alerts/AdminGlobalAlert"));

/** The rules gate and, once it is passed, the global alert pop-up and its composer. */
export default function NoticeHosts() {
  const [isGated, setGated] = useState(mustAcceptRules);
  const maySendAlerts = useSession(({ role }) => isStaff(role));
  if (isGated) {
    const accept = () => {
      acceptRules();
      setGated(false);
    };
    return (
      <Suspense fallback={<div className="fixed inset-0 top-(--title-bar,0px) z-999999 bg-page" />}>
        <RulesGate onAccept={accept} />
      </Suspense>
    );
  }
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
    <Suspense fallback={null}>
      <AdminGlobalAlert isOpen={isOpen} onClose={() => setOpen(false)} />
    </Suspense>
  );
}
