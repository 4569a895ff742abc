import { roundTo } from "../format/numbers";

/** An account's booked money. The live result of its open positions comes on top. */
export interface Funds {
  /** This period's realised profit and loss. */
  booked: number;
  credit: number;
  deposit: number;
  /** The margin in use. */
  margin: number;
}

export const equityOf = ({ deposit }: Funds, live: number): number => roundTo(deposit + live);

export const freeMarginOf = (funds: Funds, live: number): number =>
  roundTo(equityOf(funds, live) - funds.margin);

/** Equity in percent of the credit. Screens differ in what they show for an account without credit. */
export const creditCoverOf = (funds: Funds, live: number, withoutCredit = 0): number =>
  funds.credit > 0 ? (equityOf(funds, live) / funds.credit) * 100 : withoutCredit;
