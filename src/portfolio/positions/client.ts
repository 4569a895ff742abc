import { openOrderPanel } from "@/core/entry-points";
import { creditCoverOf, type Funds } from "@/core/valuation/funds";
import { oppositeSide } from "@/core/valuation/positions";
import { symbolOf } from "../records";
import type { Position } from "./positions";

/** The client's own screens show this fixed level for an account without credit. */
const LEVEL_WITHOUT_CREDIT = 100.63;

export const clientCreditCover = (funds: Funds, live: number): number =>
  creditCoverOf(funds, live, LEVEL_WITHOUT_CREDIT);

/** The order panel shows the position with the button that closes it. */
export const openClosingOrder = (position: Position): void =>
  openOrderPanel(symbolOf(position), oppositeSide(position.side));
