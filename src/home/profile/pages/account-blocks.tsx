/*
 * Gives each brand family its own arrangement of the same account data. The table at the end picks
 * a component by family, and each one receives the account and an onSwitch callback that its
 * switch control calls. Most of the drawing is done by the shared parts, so the blocks mainly
 * differ in layout and classes; ZENTARO also relabels and extends the balances before they are
 * drawn. None of the blocks here keeps state.
 */
import { BadgeCheck, Repeat } from "lucide-react";
import type { ComponentType } from "react";
import { Link } from "react-router";
import type { BrandFamily } from "@/core/brand/families";
import { formatMoney } from "@/core/format/numbers";
import { Button, buttonClass } from "@/core/ui/controls/Button";
import { IconButton } from "@/core/ui/controls/IconButton";
import { Avatar } from "@/core/ui/display/Avatar";
import { Badge } from "@/core/ui/display/Badge";
import { type Balance, type ProfileAccount, profileRoleLabel } from "../account";
import { GoldBlock } from "./GoldBlock";
import {
  type AccountBlockProps,
  BalanceValue,
  CopyId,
  Identity,
  ProfileBalanceTiles,
  ProfileIdLine,
  ProfileMoneyButtons,
} from "./parts";

/**
 * Used by the Dunmark and Zentaro blocks; the others set their own frame.
 */
const CARD = "grid gap-4 rounded-2xl border border-line bg-card p-4";

/**
 * The className lets a block recolour the button, as Halv22 does to make it readable on its accent
 * background.
 */
const SwitchButton = ({ onSwitch, className }: { onSwitch: () => void; className?: string }) => (
  <Button
    size="small"
    title="Switch Account"
    icon={<Repeat className="size-3.5" />}
    onClick={onSwitch}
    className={className}
  >
    Switch
  </Button>
);

/** Everything on the accent colour is white, gains and losses too: their sign tells them apart. */
const Halv22Block = ({ account, onSwitch }: AccountBlockProps) => (
  <div className="relative isolate grid gap-4 overflow-hidden rounded-3xl bg-brand p-4 text-white [--brand-ink:#fff] [--buy-ink:#fff] [--muted-ink:#fff] [--sell-ink:#fff] [--text:#fff]">
    <svg
      aria-hidden="true"
      viewBox="0 0 100 40"
      preserveAspectRatio="none"
      className="absolute inset-0 -z-1 size-full opacity-15"
    >
      <path
        d="M0 34 18 27 30 30 48 18 60 22 78 9 88 12 100 3"
        fill="none"
        stroke="white"
        strokeWidth={1.5}
        vectorEffect="non-scaling-stroke"
      />
    </svg>
    <Identity account={account} avatarClass="bg-white/20!">
      <SwitchButton onSwitch={onSwitch} className="border-white/30! bg-black/10!" />
    </Identity>
    <ProfileBalanceTiles balances={account.balances} tileClass="bg-black/15" />
    <ProfileMoneyButtons
      account={account}
      className="*:first:bg-white! *:first:text-(--brand-fill)! *:last:border-white/30! *:last:bg-black/10!"
    />
  </div>
);

/**
 * Centres avatar, name and id line in a column, so it builds them itself instead of using
 * Identity. A change to Identity's name row does not reach this block.
 */
const TorvaneBlock = ({ account, onSwitch }: AccountBlockProps) => (
  <div className="grid gap-4">
    <div className="flex min-w-0 flex-col items-center gap-1 pt-2">
      <Avatar name={account.username} className="mb-2 size-20! text-3xl!" />
      <h2 className="max-w-full truncate font-bold text-xl">{account.username}</h2>
      <ProfileIdLine account={account} spaced />
      <Button
        size="small"
        aria-label="Switch account"
        icon={<Repeat className="size-3.5" />}
        onClick={onSwitch}
        className="mt-3 rounded-full!"
      >
        Switch account
      </Button>
    </div>
    <ProfileBalanceTiles balances={account.balances} tileClass="bg-brand/8 text-center" />
    <ProfileMoneyButtons account={account} />
  </div>
);

/**
 * The button shows just an icon, so its label is what tells the user what it does.
 */
const DunmarkBlock = ({ account, onSwitch }: AccountBlockProps) => (
  <div className={CARD}>
    <Identity account={account}>
      <IconButton label="Switch account" onClick={onSwitch} className="border border-line">
        <Repeat />
      </IconButton>
    </Identity>
    <ProfileBalanceTiles balances={account.balances} tileClass="border border-line" />
    <ProfileMoneyButtons account={account} />
  </div>
);

/**
 * Does without ProfileMoneyButtons because Deposit shares a bar with the switch button, while
 * Withdraw stands below the balances. Both links therefore repeat the hasWallet check. Without a
 * wallet the switch button stretches over the whole bar.
 */
const VelmoraBlock = ({ account, onSwitch }: AccountBlockProps) => (
  <div className="grid gap-3">
    <Identity account={account} avatarClass="rounded-xl!" />
    <div className="flex h-11 divide-x divide-white/25 overflow-hidden rounded-xl bg-brand font-semibold text-on-brand text-sm *:grid *:flex-1 *:place-items-center *:outline-white *:-outline-offset-4 *:hover:bg-white/10">
      {account.hasWallet && <Link to="/Deposit">Deposit</Link>}
      <button type="button" aria-label="Switch account" onClick={onSwitch}>
        Switch account
      </button>
    </div>
    <ProfileBalanceTiles balances={account.balances} tileClass="border border-line bg-card" />
    {account.hasWallet && (
      <Link to="/Withdrawal" className={buttonClass({ wide: true })}>
        Withdraw
      </Link>
    )}
  </div>
);

/** The headline figure, then the two under it. */
function zentaroBalances({
  isClient,
  balances: [first, second],
  interest,
}: ProfileAccount): [Balance, Balance, Balance] {
  // Accounts that are not clients have no third figure, so the first balance appears twice, as
  // headline and as tile, under different labels. The spreads make copies, leaving the account's
  // own balances untouched.
  if (!isClient) return [{ ...first, label: "Total Booked P/L" }, { ...first, label: "Booked P/L" }, second];
  // An interest of 250 is formatted from -250, since it is shown as a deduction. A negative
  // interest is clamped to zero so it can't turn into a gain, and an unknown one shows "--", not
  // zero.
  const deducted = interest === undefined ? "--" : formatMoney(-Math.max(0, interest));
  // Just the label "Credit" is replaced. Any other, such as the iOS app's "Real Account", stays as
  // profileBalances worded it.
  return [
    first.label === "Credit" ? { ...first, label: "Total Available Margin" } : first,
    second,
    { label: "Interest Deductions", value: deducted, tone: "sell" },
  ];
}

function ZentaroBlock({ account, onSwitch }: AccountBlockProps) {
  // The first entry becomes the large figure and the other two become tiles. The tiles use labels
  // as React keys, so those two labels must differ.
  const [headline, ...others] = zentaroBalances(account);
  // Takes the place of Identity's id line. The text shows the role without the id, yet pressing it
  // still copies the id.
  const detail = (
    <div className="mt-0.5 flex flex-wrap items-center gap-x-2 gap-y-1">
      <CopyId id={account.id}>{profileRoleLabel(account.role)}</CopyId>
      <Badge tone="buy">
        <BadgeCheck aria-hidden="true" className="size-3.5" />
        Verified
      </Badge>
    </div>
  );
  // Identity and money sit in separate cards. The suffix needs its leading space, as it is
  // appended directly: "Deposit" and " Funds" give "Deposit Funds".
  return (
    <div className="grid gap-3">
      <div className={CARD}>
        <Identity account={account} avatarClass="rounded-xl!" detail={detail}>
          <SwitchButton onSwitch={onSwitch} />
        </Identity>
      </div>
      <div className={CARD}>
        <p className="text-2xl">
          <span className="block text-muted text-xs">{headline.label}</span>
          <BalanceValue balance={headline} />
        </p>
        <ProfileBalanceTiles balances={others} tileClass="border border-line" />
        <ProfileMoneyButtons account={account} suffix=" Funds" />
      </div>
    </div>
  );
}

/** The top of the profile page: who is signed in, and the balances. */
export const ACCOUNT_BLOCKS: Record<BrandFamily, ComponentType<AccountBlockProps>> = {
  HALV22: Halv22Block,
  TORVANE: TorvaneBlock,
  DUNMARK: DunmarkBlock,
  VELMORA: VelmoraBlock,
  Q4HALV: GoldBlock,
  KIVENTA: GoldBlock,
  ZENTARO: ZentaroBlock,
};
