import { Hammer } from "lucide-react";
import { askToLogOut } from "@/core/overlay/askToLogOut";
import { UserRole } from "@/core/roles";
import { useSession } from "@/core/session/session";
import { Button } from "@/core/ui/controls/Button";
import { EmptyState } from "@/core/ui/states/EmptyState";

/** Stands where a menu entry leads to a screen that this version does not have yet. */
export function ComingScreen() {
  const hasNoMenus = useSession(({ role }) => role === UserRole.sharingBroker);
  return (
    <div className="flex h-full items-center justify-center">
      <EmptyState
        icon={<Hammer />}
        title="Not available yet"
        sub="This page comes with a later version."
        action={hasNoMenus && <Button onClick={askToLogOut}>Log out</Button>}
      />
    </div>
  );
}
