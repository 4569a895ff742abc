import { type TonedText, tonedAmount } from "@/core/format/numbers";
import { netOfClient, type WeeklySettlement } from "../settlement";
import { type Advice, SIGNS, type StripFigure, stripFigure } from "../signs";

/** What one layout calls the four figures of a client's settlement. */
type Labels = readonly [m2m: string, commission: string, interest: string, net: string];

/** A client's figures in their order, with the net amount last. */
export function summaryFigures(
  settlement: WeeklySettlement,
  [m2m, commission, interest, net]: Labels,
  advice?: Advice,
): StripFigure[] {
  return [
    stripFigure(m2m, settlement.m2m, SIGNS.signed),
    stripFigure(commission, settlement.commission, SIGNS.cost),
    ...(settlement.hasInterest ? [stripFigure(interest, settlement.weeklyInterest, SIGNS.cost)] : []),
    stripFigure(net, netOfClient(settlement), SIGNS.signed, advice),
  ];
}

export const summaryStrip = (settlement: WeeklySettlement, advice?: Advice): StripFigure[] =>
  summaryFigures(settlement, ["Total P&L", "Total Commission", "Interest", "Net Amount"], advice);

export const signedNet = (settlement: WeeklySettlement): TonedText =>
  tonedAmount(netOfClient(settlement), SIGNS.signed);

/** A client is not shown an interest of 0, in whatever form it arrived. */
export const forClient = (settlement: WeeklySettlement): WeeklySettlement => ({
  ...settlement,
  hasInterest: settlement.weeklyInterest !== 0,
});
