/*
 * Turns a bill into the titles, badges, amounts and tones of a phone card, as ready text without
 * any markup. `cardFigures` picks the client or the upline version by the level, and both build
 * their tiles with the same small helpers. Amounts are stored from one side's view, so the upline
 * version negates some of them before the sign decides badge and tone.
 */
import { roundTo } from "@/core/format/numbers";
import { type Tone, toneOf } from "@/core/ui/tones";
import { billAmount } from "../amounts";
import type { BillForm, WeeklyBill } from "../bills";

export interface CardFigure {
  title: string;
  badge: string;
  amount: string;
  tone: Tone;
  /** By default the badge has the amount's tone. */
  badgeTone?: Tone;
  note?: string;
}

/** The tiles of a phone card and the net line under them. */
export interface CardFigures {
  tiles: CardFigure[];
  net: CardFigure;
}

/**
 * Badge, sign and tone all follow the same number, so a caller who needs the opposite view must
 * negate it beforehand. Zero counts as a gain. Without a `loss` text the badge stays the same for
 * both signs.
 */
const signed = (title: string, amount: number, gain: string, loss = gain): CardFigure => ({
  title,
  badge: amount < 0 ? loss : gain,
  amount: billAmount(amount, "plusFromZero"),
  tone: toneOf(amount),
});

const grossTile = ({ profitLoss }: WeeklyBill) => signed("Gross Trading P&L", profitLoss, "Profit", "Loss");

/**
 * A charge is shown without a sign and in the "sell" tone whatever its amount.
 */
const chargeTile = (title: string, charge: number): CardFigure => ({
  title,
  badge: "Charges",
  amount: billAmount(charge, "none"),
  tone: "sell",
});

function clientFigures(bill: WeeklyBill, { showsInterest }: BillForm): CardFigures {
  // A profit of 1000 with 100 commission and 50 interest leaves 850, shown as "Net Profit". A
  // profit of 100 with the same charges gives -50, a "Net Loss".
  const net = roundTo(bill.profitLoss - bill.commission - bill.interest);
  const costs = showsInterest ? "Comm. & Interest" : "Comm.";
  return {
    tiles: [
      grossTile(bill),
      chargeTile("Brokerage Comm.", bill.commission),
      ...(showsInterest ? [chargeTile("Interest", bill.interest)] : []),
    ],
    net: signed(`Net Result (After ${costs})`, net, "Net Profit", "Net Loss"),
  };
}

/**
 * The sharing amount and the net are negated: a stored net of 250 becomes -250 and reads "Payable
 * (To Pay)", while -250 becomes 250 and reads "Receivable (To Receive)". The returns keep their
 * stored sign.
 */
function uplineFigures(bill: WeeklyBill, { level, showsInterest }: BillForm): CardFigures {
  const sharing = level.showsPercent ? `Sharing (${bill.sharingPercent}%)` : "Sharing";
  const commission = billAmount(bill.commission, "none");
  const tiles: CardFigure[] = [
    grossTile(bill),
    { title: "Commission", badge: "Turnover", badgeTone: "neutral", amount: commission, tone: "buy" },
    signed(sharing, -bill.sharingAmount, "Credit", "Debit"),
    signed("Comm. Return", bill.commissionReturn, "Rebate"),
  ];
  // Pushed after the fixed tiles, so interest comes last. Its note carries the net interest next
  // to the returned amount.
  if (showsInterest) {
    const note = `(Net: ${billAmount(bill.interestNet, "none")})`;
    tiles.push({ ...signed("Interest Return", bill.interestReturn, "Interest"), note });
  }
  return { tiles, net: signed("Net Settlement", -bill.net, "Receivable (To Receive)", "Payable (To Pay)") };
}

export const cardFigures = (bill: WeeklyBill, form: BillForm): CardFigures =>
  form.level.key === "user" ? clientFigures(bill, form) : uplineFigures(bill, form);
