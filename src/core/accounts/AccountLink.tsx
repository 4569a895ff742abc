import type { ReactNode } from "react";
import { openAccount } from "../entry-points";
import { isOneOf } from "../roles";
import { getSession, useSession } from "../session/session";
import { toast } from "../toast";
import { cx } from "../ui/cx";
import { type AccountRef, accountAt, type ChainedRow } from "./chain";
import type { Level } from "./levels";

/** Opens an account's workspace. Does nothing for a view-only login. Returns whether it opened. */
export function openWorkspace(id: string, failureText = "Unable to open edit panel."): boolean {
  if (getSession().viewOnly) return false;
  if (openAccount.isProvided()) openAccount(id);
  else toast.error(failureText);
  return openAccount.isProvided();
}

interface AccountLinkProps {
  account: Pick<AccountRef, "id" | "username">;
  /** Its level, where the account can be one above the viewer: nobody can open these. */
  level?: Level;
  /** By default the user name, or "—". */
  children?: ReactNode;
  /** The toast when the workspace is not available. */
  failureText?: string;
  className?: string;
}

/** An account's name that opens its workspace; plain text where the viewer cannot open it. */
export function AccountLink({
  account,
  level,
  children = account.username || "—",
  failureText,
  className,
}: AccountLinkProps) {
  const canOpen = useSession(
    ({ viewOnly, role }) => !viewOnly && (!level || role === level.role || isOneOf(role, level.viewers)),
  );
  const classes = cx("max-w-full truncate align-bottom", className);
  if (!account.id || !canOpen) return <span className={cx("inline-block", classes)}>{children}</span>;
  return (
    <button
      type="button"
      title={account.username}
      onClick={(event) => {
        // The row or card around it may have a click action of its own.
        event.stopPropagation();
        openWorkspace(account.id, failureText);
      }}
      className={cx(classes, "text-left [text-transform:inherit] hover:text-brand hover:underline")}
    >
      {children}
    </button>
  );
}

interface UplineTagsProps {
  row: ChainedRow;
  /** In the order shown. */
  levels: readonly Level[];
  /** The tags open no workspace. */
  plain?: boolean;
  /** "Admin: " and "Super: " in place of "A: " and "S: "; with "all", every level's word. */
  spelledOut?: boolean | "all";
}

/** A card's tags such as "M: ravi", the client's in the brand's colour; a level without a name is left out. */
export const UplineTags = ({ row, levels, plain, spelledOut }: UplineTagsProps) =>
  levels.map((level) => {
    const { key, word } = level;
    const { id, username } = accountAt(row, key);
    const isSpelledOut = spelledOut === "all" || (spelledOut && (key === "admin" || key === "super"));
    return (
      username && (
        <AccountLink
          key={key}
          account={{ id: plain ? "" : id, username }}
          level={level}
          className="rounded border border-line bg-well px-1.5 py-0.5 text-2xs font-medium text-muted"
        >
          {isSpelledOut ? word : word[0]}:{" "}
          <span className={key === "user" ? "text-brand" : undefined}>{username}</span>
        </AccountLink>
      )
    );
  });
