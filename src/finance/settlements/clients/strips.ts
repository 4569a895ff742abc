import { netWithParent, type WeeklySettlement } from "../settlement";
import {
  type Advice,
  PROFIT_ABOVE_ZERO,
  PROFIT_BELOW_ZERO,
  payTo,
  SIGNS,
  type StripFigure,
  stripFigure,
  takeFrom,
} from "../signs";

const strip =
  (underSharing: Advice, underNet: Advice) =>
  (settlement: WeeklySettlement): StripFigure[] => [
    stripFigure("Total P&L", settlement.booked, SIGNS.signed),
    stripFigure("Your Sharing", settlement.sharing, SIGNS.signed, underSharing),
    stripFigure("Net Amount Sharing", netWithParent(settlement), SIGNS.uplinePlusOnly, underNet),
  ];

export const brokerStrip = strip(payTo("Master"), PROFIT_BELOW_ZERO);
export const workspaceStrip = strip(PROFIT_ABOVE_ZERO, takeFrom("Master"));
