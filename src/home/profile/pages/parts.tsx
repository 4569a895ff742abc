/*
 * Holds the building blocks that the brand-specific account blocks are put together from: the name
 * row, the copyable id, the balance figures and the wallet links. They take what they show from
 * the account or balances passed in, and their class props let a brand restyle them. The copied
 * mark is the one thing that changes without new props.
 */
import { ArrowDownToLine, ArrowUpFromLine, Check, Copy } from "lucide-react";
import type { ReactNode } from "react";
import { Link } from "react-router";
import { buttonClass } from "@/core/ui/controls/Button";
import { useCopy } from "@/core/ui/controls/CopyButton";
import { cx } from "@/core/ui/cx";
import { Avatar } from "@/core/ui/display/Avatar";
import { TONE_TEXT } from "@/core/ui/tones";
import { type Balance, type ProfileAccount, profileRoleLabel } from "../account";

export interface AccountBlockProps {
  account: ProfileAccount;
  /**
   * Called by the switch control that each block places itself.
   */
  onSwitch: () => void;
}

/** Copies the account id when pressed. */
export function CopyId({ id, className, children }: { id: string; className?: string; children: ReactNode }) {
  // The flag swaps the copy glyph for a check mark, which is the button's own sign that the press
  // worked.
  const [copy, isCopied] = useCopy(id);
  const Glyph = isCopied ? Check : Copy;
  return (
    <button
      type="button"
      title="Copy account ID"
      onClick={copy}
      className={cx("-my-2 flex items-center gap-1.5 whitespace-nowrap py-2 text-muted text-xs", className)}
    >
      {children}
      <Glyph aria-hidden="true" className="size-3 shrink-0" />
    </button>
  );
}

/**
 * With "spaced" the line is shown in capitals by CSS alone, so the copied id keeps its original
 * case.
 */
export const ProfileIdLine = ({
  account: { id, role },
  spaced,
}: {
  account: ProfileAccount;
  spaced?: boolean;
}) => (
  <CopyId id={id} className={spaced ? "uppercase tracking-[0.14em]" : undefined}>
    {profileRoleLabel(role)} · #{id}
  </CopyId>
);

interface IdentityProps {
  account: ProfileAccount;
  avatarClass?: string;
  /** In place of the id line. */
  detail?: ReactNode;
  /** At the right. */
  children?: ReactNode;
}

/**
 * The fallback to the id line happens for a null or undefined detail. The min-w-0 on the text
 * column lets a long name be truncated instead of pushing the children out of the row.
 */
export const Identity = ({ account, avatarClass, detail, children }: IdentityProps) => (
  <div className="flex min-w-0 items-center gap-3">
    <Avatar name={account.username} className={cx("size-12! text-lg!", avatarClass)} />
    <div className="min-w-0 flex-1">
      <h2 className="truncate font-bold text-title">{account.username}</h2>
      {detail ?? <ProfileIdLine account={account} />}
    </div>
    {children}
  </div>
);

/**
 * A balance without a tone gets no colour class and inherits the colour around it.
 */
export const BalanceValue = ({ balance: { value, tone } }: { balance: Balance }) => (
  <span className={cx("whitespace-nowrap font-bold tabular-nums", tone && TONE_TEXT[tone])}>{value}</span>
);

/** Side by side while both fit; an amount is never cut. */
export const ProfileBalanceTiles = ({
  balances,
  tileClass,
}: {
  /**
   * Labels double as React keys, so they must be unique within one list.
   */
  balances: readonly Balance[];
  tileClass: string;
}) => (
  <dl className="flex flex-wrap gap-2">
    {balances.map((balance) => (
      <div key={balance.label} className={cx("flex-1 rounded-xl px-3 py-2.5", tileClass)}>
        <dt className="whitespace-nowrap text-muted text-xs">{balance.label}</dt>
        <dd className="text-base">
          <BalanceValue balance={balance} />
        </dd>
      </div>
    ))}
  </dl>
);

interface MoneyButtonsProps {
  account: ProfileAccount;
  /** Follows "Deposit" and "Withdraw". */
  suffix?: string;
  className?: string;
}

/**
 * Renders nothing for an account without a wallet, so callers need no check of their own. A
 * missing suffix adds no text.
 */
export const ProfileMoneyButtons = ({ account, suffix, className }: MoneyButtonsProps) =>
  account.hasWallet && (
    <div className={cx("flex flex-wrap gap-2 *:flex-1", className)}>
      <Link to="/Deposit" className={buttonClass({ variant: "primary" })}>
        <ArrowDownToLine aria-hidden="true" className="size-4" />
        Deposit{suffix}
      </Link>
      <Link to="/Withdrawal" className={buttonClass()}>
        <ArrowUpFromLine aria-hidden="true" className="size-4" />
        Withdraw{suffix}
      </Link>
    </div>
  );
