/*
 * Draws one trade of a client as a card, with profit or loss, commission, trade type and, where
 * the caller allows it, a delete button.
 */
import { cx } from "@/core/ui/cx";
import { LossSign } from "@/core/ui/display/LossSign";
import { TONE_TEXT, toneOf } from "@/core/ui/tones";
import { type Trade, tradeTypeColour } from "@/portfolio";
import { CardLine } from "../../frame/cards";
import { ActionButton } from "../../RowAction";
import { TradeLines } from "../../trades/cards";
import { ClientAndBroker } from "../ClientAndBroker";
import { DELETE_TRADE, rowAmount } from "./columns";

/**
 * Replaces the two labels and nothing else, so a card deletes with the same confirmation, request
 * and reload as the table.
 */
const DELETE_ON_CARD = { ...DELETE_TRADE, label: "DEL", busyLabel: "..." };

export function ClientTradeCard({ trade, canDelete }: { trade: Trade; canDelete: boolean }) {
  // `rowAmount` drops the sign, so the card puts it back in front of the profit or loss: zero gets
  // a plus, and amounts below zero get the `LossSign`.
  const { pnl, commission } = trade;
  // An empty type reads as NEW and takes the colour of NEW too.
  const type = trade.type || "NEW";
  return (
    <TradeLines
      trade={trade}
      pnl={
        <span className={cx("font-semibold", TONE_TEXT[toneOf(pnl)])}>
          {pnl >= 0 && "+"}
          <LossSign when={pnl < 0} />
          {rowAmount(pnl)}
        </span>
      }
      commission={rowAmount(commission)}
      owner={
        <CardLine
          small
          end={
            <>
              <span className={cx("font-semibold", tradeTypeColour(type))}>{type}</span>
              {canDelete && <ActionButton action={DELETE_ON_CARD} row={trade} />}
            </>
          }
        >
          <ClientAndBroker deal={trade} />
        </CardLine>
      }
    />
  );
}
