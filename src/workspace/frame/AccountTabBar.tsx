/*
 * Lays out the head of the workspace: who the account is, the tabs and the button that closes it.
 * The tabs come second in the markup but are placed in the second row, so the keyboard reaches
 * them before the button although the button is drawn above them.
 */
import { X } from "lucide-react";
import type { ReactNode } from "react";
import { levelOf } from "@/core/accounts/levels";
import { UserRole } from "@/core/roles";
import { Button } from "@/core/ui/controls/Button";
import { Badge } from "@/core/ui/display/Badge";
import type { AccountDetail } from "../account/detail";

interface AccountTabBarProps {
  /**
   * Undefined until the account has loaded. The heading has a fixed height, so the tabs do not
   * move when the name appears.
   */
  account: AccountDetail | undefined;
  /** The row of tabs. */
  children: ReactNode;
  onClose: () => void;
}

/** The tabs have a line of their own: up to thirteen of them do not fit beside a name. */
export const AccountTabBar = ({ account, children, onClose }: AccountTabBarProps) => (
  <header className="grid shrink-0 grid-cols-[minmax(0,1fr)_auto] items-center gap-x-3 border-line border-b bg-card">
    <h2 className="flex h-12 min-w-0 items-center gap-2 pl-4 max-sm:standstill:pt-1.5 lg:h-11">
      {account && <Identity account={account} />}
    </h2>
    <div className="col-span-2 row-start-2 min-w-0 px-1 **:[[role=tab]]:font-semibold **:[[role=tab]]:text-xs lg:max-xl:px-2.5 lg:max-xl:**:[[role=tab]]:px-1.5">
      {children}
    </div>
    <Button size="small" className="mr-2" icon={<X className="size-4" />} onClick={onClose}>
      CLOSE
    </Button>
  </header>
);

/**
 * The badge has a fixed word for the owner. Other types take theirs from levelOf, with "User"
 * where it knows none.
 */
function Identity({ account: { username, name, type } }: { account: AccountDetail }) {
  // The name is left out when it is empty, "NoName" or the same as the username. The comparison is
  // case-sensitive: username "abc" with name "Abc" shows as "ABC (Abc)".
  const showsName = ![username, "", "NoName"].includes(name);
  return (
    <>
      <span className="truncate text-muted text-sm">
        <span className="font-semibold text-ink text-md">{username.toUpperCase() || "User"}</span>
        {showsName && ` (${name})`}
      </span>
      <Badge tone="brand">{type === UserRole.owner ? "God" : (levelOf(type)?.word ?? "User")}</Badge>
    </>
  );
}
