import { logOut } from "../session/logout";
import { getSession } from "../session/session";
import { ask } from "./ask";
import { LogoutConfirmDialog } from "./LogoutConfirmDialog";

/** Logs out after a confirmation. The dialog is not a lazy chunk: logging out must work offline too. */
export async function askToLogOut(): Promise<void> {
  const { username } = getSession();
  const isSure = await ask<boolean>((isOpen, answer) => (
    <LogoutConfirmDialog
      isOpen={isOpen}
      username={username}
      onCancel={() => answer()}
      onConfirm={() => answer(true)}
    />
  ));
  if (isSure) logOut();
}
