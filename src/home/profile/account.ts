/*
 * Combines the stored session with two backend answers into the one account object that the
 * profile pages display. Each answer is first reduced to a few plain figures, then the figures are
 * merged and formatted as a pair of labelled balances. The role decides which pair is shown and
 * therefore which of the two loads the balances depend on. Until an answer arrives, the profile
 * and the username come from the session, while unknown amounts stay undefined and are shown as
 * dashes.
 */
import { roleLabel } from "@/core/accounts/levels";
import type { AnswerOf } from "@/core/api/contract";
import { useLoad } from "@/core/api/useLoad";
import type { Viewer } from "@/core/destinations";
import { formatMoney, formatSignedMoney, roundTo } from "@/core/format/numbers";
import { getPlatform } from "@/core/platform/platform";
import { isRecord, num, optionalNum, record, text } from "@/core/read";
import { UserRole } from "@/core/roles";
import { isDemoAccount, useSession } from "@/core/session/session";
import { isWalletEnabled } from "@/core/session/wallet";
import { type Tone, toneOf } from "@/core/ui/tones";

/** The role's name on the profile screens. */
export const profileRoleLabel = (role: number | undefined): string =>
  role === UserRole.client || role === UserRole.sharingBroker ? "Client" : (roleLabel(role) ?? "Client");

/** The backend sends each figure under one of several names, beside `data` or inside it. */
function readProfileFigures(answer: AnswerOf<"profile">) {
  // When `data` is not a record, `profile` stays undefined so that `useProfileAccount` keeps the
  // session's profile.
  const data = record(answer.data);
  return {
    profile: isRecord(answer.data) ? data : undefined,
    credit: optionalNum(data.deposit_total ?? answer.deposit_total ?? answer.credit ?? data.credit),
    bookedPl: num(answer.profit_loss ?? data.profit_loss ?? answer.booked_pl ?? answer.pnl),
    interest: num(answer.interest_amount ?? data.interest_amount ?? answer.interest ?? data.interest),
  };
}

type Figures = Partial<Record<"credit" | "bookedPl" | "booked" | "selfBooked", number>>;

const readBooked = ({ booked, sharing }: AnswerOf<"profit_loss_net">): Figures => ({
  booked: num(booked),
  selfBooked: num(sharing),
});

export interface Balance {
  label: string;
  /** "--" while it is not known. */
  value: string;
  tone?: Tone;
}

/**
 * An amount of 0 is known and gets formatted; only undefined gives "--". The tone is taken from
 * the rounded amount, so a loss too small to survive rounding is coloured as zero.
 */
const signed = (label: string, amount: number | undefined): Balance =>
  amount === undefined
    ? { label, value: "--" }
    : { label, value: formatSignedMoney(amount), tone: toneOf(roundTo(amount)) };

function clientLabels(): [funds: string, result: string] {
  if (getPlatform().system !== "ios") return ["Credit", "Realised P&L"];
  return isDemoAccount() ? ["Virtual Practice Funds", "Simulated P&L"] : ["Real Account", "Live P&L"];
}

/**
 * The client's funds carry neither sign nor tone, unlike the other three figures.
 */
export function profileBalances(isClient: boolean, figures: Figures): [Balance, Balance] {
  if (!isClient) return [signed("Booked", figures.booked), signed("Self Booked", figures.selfBooked)];
  const [funds, result] = clientLabels();
  const value = figures.credit === undefined ? "--" : formatMoney(figures.credit);
  return [{ label: funds, value }, signed(result, figures.bookedPl)];
}

/** The signed-in account as the profile pages show it. */
export interface ProfileAccount extends Viewer {
  id: string;
  username: string;
  isClient: boolean;
  balances: [Balance, Balance];
  /** Undefined until loaded. */
  interest: number | undefined;
  /** Whether it is offered "Deposit" and "Withdraw". */
  hasWallet: boolean;
}

export function useProfileAccount() {
  const session = useSession((current) => current);
  const { id, viewOnly, role = UserRole.client } = session;
  // A sharing broker is labelled "Client" by `profileRoleLabel` but is not one here, so it gets
  // the booked pair and no wallet.
  const isClient = role === UserRole.client;
  // Both hooks run for every role, since React needs the same hooks in the same order on each
  // render.
  const own = useLoad("profile", {}, { read: readProfileFigures });
  const downline = useLoad("profit_loss_net", {}, { read: readBooked, success: {} });
  const profile = own.data?.profile ?? session.profile;
  const account: ProfileAccount = {
    id,
    role,
    viewOnly,
    profile,
    isClient,
    username: text(profile.username) || session.username,
    balances: profileBalances(isClient, { ...own.data, ...downline.data }),
    interest: own.data?.interest,
    hasWallet: isClient && !viewOnly && isWalletEnabled(profile),
  };
  // Hands back the load behind the balances on show, so a page reports the state of the right one.
  return { account, balancesLoad: isClient ? own : downline };
}
