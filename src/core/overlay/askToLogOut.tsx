import { logOut } from "../session/logout";
import { getSession } from "../session/session";
import { ask } from "./ask";

/** Logs out after a confirmation. The dialog is loaded on demand. */
export async function askToLogOut(): Promise<void> {
  const { LogoutConfirmDialog } = await import("./LogoutConfirmDialog");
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
