/*
 * Draws one open position as a card, in a three-line form for phones and in a compact form with
 * labelled fields. Neither form computes money: each passes the tally and the position's id to
 * LivePnl, once plainly and once with "share" for the viewer's own part. The three-line body is
 * exported apart from its phone card, so that other cards can reuse it with their own term, exit
 * rate, action and client line.
 */
import type { ReactNode } from "react";
import { UplineTags } from "@/core/accounts/AccountLink";
import { LivePnl } from "@/core/live/LivePnl";
import { text } from "@/core/read";
import { SideBadge } from "@/core/ui/display/SideBadge";
import type { Tally } from "@/core/valuation/tally";
import { clientLabel, LastTickTime, LiveExitRate, type Position, termOf } from "@/portfolio";
import {
  BrokerAndMasterTags,
  CardLine,
  CardLines,
  CardSymbol,
  CompactCard,
  useLevelsBelow,
} from "../frame/cards";
import { ActionButton, type RowAction } from "../RowAction";
import { SQUARE_OFF_IN_TABLE, SQUARE_OFF_ON_CARD } from "../row-actions";

interface CardProps {
  position: Position;
  tally: Tally;
}

/**
 * What differs between the cards built on these lines; everything else is taken from the position
 * itself.
 */
interface PositionLinesProps extends CardProps {
  term: string;
  exitRate: ReactNode;
  action: RowAction<Position>;
  /** The client and its uplines. */
  children: ReactNode;
}

/** The three lines of a position's phone card. The results have room for lakhs: a further digit must not move the list. */
export function PositionLines({ position, tally, term, exitRate, action, children }: PositionLinesProps) {
  // The side is written twice, as a badge and as a letter: a buy reads "B", its entry rate, then
  // "C" and the exit rate. Anything but "buy" is shown as "S".
  const { id, symbol, side, qty, rate } = position;
  return (
    <CardLines>
      <CardLine end={<LivePnl tally={tally} id={id} className="min-w-[11.5ch] font-bold" />}>
        <CardSymbol symbol={symbol} term={term} />
        <SideBadge buy={side === "buy"} />
      </CardLine>
      <CardLine
        small
        end={
          <span className="min-w-[15.5ch]">
            Self: <LivePnl share tally={tally} id={id} className="font-semibold" />
          </span>
        }
      >
        {children}
      </CardLine>
      <CardLine small end={<ActionButton action={action} row={position} />}>
        <span className="basis-full">
          QTY : <b>{text(qty)}</b>
        </span>
        <span>
          {side === "buy" ? "B" : "S"} : {text(rate)}
          {" -> C : "}
          <b>{exitRate}</b>
        </span>
      </CardLine>
    </CardLines>
  );
}

/**
 * Uses the card variant of the square-off action, whose messages and request word differ from
 * those of the table variant.
 */
export const PositionCard = ({ position, tally }: CardProps) => (
  <PositionLines
    position={position}
    tally={tally}
    term={termOf(position)}
    exitRate={<LiveExitRate position={position} />}
    action={SQUARE_OFF_ON_CARD}
  >
    <b>{clientLabel(position)}</b>
    <BrokerAndMasterTags deal={position} />
  </PositionLines>
);

/**
 * Takes the table variant of the action. An entry rate of 0 is falsy and therefore shows as a
 * dash, not as 0. The levels hook is called while the props are built, so it must stay free of
 * conditions.
 */
export const CompactPositionCard = ({ position, tally }: CardProps) => (
  <CompactCard
    deal={position}
    expiry="DD-MMM"
    end={<ActionButton action={SQUARE_OFF_IN_TABLE} row={position} />}
    tags={<UplineTags row={position} levels={useLevelsBelow()} />}
    fields={[
      { label: "Entry Rate", value: position.rate ? text(position.rate) : "—" },
      { label: "Live Rate", value: <LiveExitRate position={position} /> },
      { label: "Live P/L", value: <LivePnl tally={tally} id={position.id} /> },
      { label: "Self P/L", value: <LivePnl share tally={tally} id={position.id} /> },
    ]}
  >
    <p className="text-muted text-xs">
      LTT: <LastTickTime symbolId={position.symbolId} />
    </p>
  </CompactCard>
);
