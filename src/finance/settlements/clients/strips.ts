import { netWithParent, type WeeklySettlement } from "../settlement";
import { PROFIT_ABOVE_ZERO, SIGNS, type StripFigure, stripFigure, takeFrom } from "../signs";

/** What an account keeps of its clients' result, and what it settles with its parent. */
export const clientsStrip = (settlement: WeeklySettlement): StripFigure[] => [
  stripFigure("Total P&L", settlement.booked, SIGNS.signed),
  stripFigure("Your Sharing", settlement.sharing, SIGNS.signed, PROFIT_ABOVE_ZERO),
  stripFigure("Net Amount Sharing", netWithParent(settlement), SIGNS.uplinePlusOnly, takeFrom("Master")),
];
