import { fixed, formatMagnitude, formatMoney, roundTo } from "@/core/format/numbers";
import { UserRole } from "@/core/roles";
import { type Figure, pnlFigure } from "@/core/ui/display/figures";
import { unsignedResult } from "@/core/ui/display/LossSign";
import { type Tone, toneOf } from "@/core/ui/tones";
import { creditCoverOf, equityOf, freeMarginOf } from "@/core/valuation/funds";
import type { PnlSums } from "@/core/valuation/tally";
import type { Balance } from "./balance";

/** The booked figures of an account together with the live result of its open positions. */
export interface FundsFigures {
  role: UserRole | undefined;
  booked: number;
  interest: number;
  credit: number;
  /** Live profit and loss. */
  total: number;
  equity: number;
  margins: number;
  freeMargin: number;
  /** In percent of the credit. */
  creditCover: number;
  /** A client's net result. */
  netProfitLoss: number;
  sharing: number;
  /** The viewer's share of the live result. */
  netAdminPF: number;
  /** An upline's net share; positive when the clients gained. */
  selfNetAdminPF: number;
}

export function fundsFigures(role: UserRole | undefined, balance: Balance, live: PnlSums): FundsFigures {
  const { booked, interest, credit, margin, sharing } = balance;
  return {
    role,
    booked,
    interest,
    credit,
    total: live.total,
    equity: equityOf(balance, live.total),
    margins: margin,
    freeMargin: freeMarginOf(balance, live.total),
    creditCover: creditCoverOf(balance, live.total),
    netProfitLoss: roundTo(booked + live.total - interest),
    sharing,
    netAdminPF: live.sharing_pf,
    selfNetAdminPF: roundTo(live.sharing_pf - sharing),
  };
}

/** The viewer's net result: an upline gains what the clients lose. */
export function netOf({ role, netProfitLoss, selfNetAdminPF }: FundsFigures) {
  const gain = role === UserRole.client ? netProfitLoss : -selfNetAdminPF;
  return { isProfit: gain >= 0, amount: formatMagnitude(gain) };
}

export const percentText = (value: number): string => `${fixed(value, 1)}%`;

export interface FundsRows {
  top: Figure[];
  rest: Figure[];
  net: { value: string; tone: Tone };
}

/** The figures as the rows of the funds sheet. */
export function buildFundsRows(figures: FundsFigures): FundsRows {
  const { role, booked, total, interest, sharing, netAdminPF } = figures;
  const { equity, credit, margins, freeMargin, creditCover } = figures;
  const { isProfit, amount } = netOf(figures);
  return {
    top: [pnlFigure("Booked P/L", booked), pnlFigure("Live P/L", total)],
    rest:
      role === UserRole.client
        ? [
            // So that the rows add up to the net.
            ...(interest === 0 ? [] : [pnlFigure("Interest", -interest)]),
            { label: "Equity", value: formatMoney(equity), tone: "brand" },
            { label: "Credit", value: formatMoney(credit) },
            { label: "Margin Used", value: formatMoney(margins) },
            { label: "Free Margin", value: formatMoney(freeMargin) },
            { label: "Margin Level", value: percentText(creditCover) },
          ]
        : [
            { label: "Self Booked", value: formatMoney(sharing), tone: toneOf(sharing) },
            { label: "Self P/L", value: unsignedResult(-netAdminPF), tone: toneOf(-netAdminPF) },
          ],
    net: { value: (isProfit ? "+" : "-") + amount, tone: isProfit ? "buy" : "sell" },
  };
}
