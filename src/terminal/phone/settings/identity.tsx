/*
 * Gathers the user's identity from the terminal state and the session into ready-made display
 * strings, and draws the round person icon. Both the settings tab and the account page read from
 * here, so they word it alike.
 */
import { UserRound } from "lucide-react";
import { roleLabel } from "@/core/accounts/levels";
import { UserRole } from "@/core/roles";
import { useSession } from "@/core/session/session";
import { moneyText } from "../../parts";
import { useCompanyName, useTerminal } from "../../state/terminal";

/** Who is logged in, as the settings and the account page write it. */
export function useIdentity() {
  // `clients` may be absent, which gives a count of "-", while an empty list gives "0". The
  // balance is the deposit of `funds`, not a figure of the live account.
  const { isStaff, funds, clients } = useTerminal();
  const username = useSession((session) => session.username);
  const role = useSession((session) => session.role);
  return {
    isStaff,
    username,
    company: useCompanyName(),
    role: role === UserRole.owner ? "Owner" : (roleLabel(role) ?? ""),
    balance: moneyText(funds?.deposit),
    clientCount: String(clients?.length ?? "-"),
  };
}

export const PersonIcon = () => (
  <span className="grid size-14 shrink-0 place-items-center rounded-full bg-brand text-white">
    <UserRound className="size-7" />
  </span>
);
