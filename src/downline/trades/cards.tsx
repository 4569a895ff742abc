/*
 * Draws one trade as a card in two forms: stacked lines for the phone and labelled fields for the
 * compact list. `TradeLines` lays out the phone form and takes the P&L, commission and owner
 * ready-made, so its caller decides how they look; `TradeBookCard` is such a caller. Both forms
 * collect their fields in an object before drawing them, and the order of its keys is the order on
 * the card.
 */
import { Clock3 } from "lucide-react";
import { Fragment, type ReactNode } from "react";
import { UplineTags } from "@/core/accounts/AccountLink";
import type { Level } from "@/core/accounts/levels";
import { formatMagnitude, formatTrimmed } from "@/core/format/numbers";
import { dateText } from "@/core/format/periods";
import { text } from "@/core/read";
import { cx } from "@/core/ui/cx";
import { Badge } from "@/core/ui/display/Badge";
import type { Figure } from "@/core/ui/display/figures";
import { SideBadge } from "@/core/ui/display/SideBadge";
import {
  clientLabel,
  isOpening,
  rateText,
  type Trade,
  type TradeColumns,
  tradeTypeColour,
} from "@/portfolio";
import {
  BrokerAndMasterTags,
  CardLine,
  CardLines,
  CardSymbol,
  ClientName,
  CompactCard,
} from "../frame/cards";
import { Pnl } from "./columns";

/** What the cards show outside their fields, or not at all. */
type OutsideFields = "symbol" | "type" | "pl" | "other" | "date" | "time";

interface TradeLinesProps {
  trade: Trade;
  pnl: ReactNode;
  /**
   * Printed as given, so the caller must format it, zero included.
   */
  commission: string;
  /** The line that names the client. */
  owner: ReactNode;
  children?: ReactNode;
}

/** The lines that every phone card of a trade has. */
export function TradeLines({ trade, pnl, commission, owner, children }: TradeLinesProps) {
  const { side, symbol, expiry, qty, openRate, rate } = trade;
  // With an open rate of 100 and a rate of 105 the field reads as "100 → 105"; with an open rate
  // of 0 it shows the rate alone. The second type argument lists the columns this card leaves out,
  // so a field added here must also leave that list.
  const fields: TradeColumns<ReactNode, OutsideFields | "open" | "balance" | "volume" | "comm"> = {
    qty: (
      <span>
        Qty: <b>{text(qty)}</b> <span className="max-[359px]:hidden">|</span>
      </span>
    ),
    rate: (
      <span>
        Rate: <b>{openRate ? `${text(openRate)} → ${text(rate)}` : text(rate)}</b>
      </span>
    ),
  };
  return (
    <CardLines>
      <CardLine
        end={
          <>
            <span className="text-muted text-xs">P&amp;L:</span> {pnl}
          </>
        }
      >
        <SideBadge buy={side === "buy"} />
        <CardSymbol symbol={symbol} term={dateText(expiry, "DD-MMM")} />
      </CardLine>
      {owner}
      <CardLine
        small
        end={
          <>
            Comm: <span className="text-sell">{commission}</span>
          </>
        }
      >
        {Object.entries(fields).map(([key, field]) => (
          <Fragment key={key}>{field}</Fragment>
        ))}
      </CardLine>
      {children}
    </CardLines>
  );
}

export function TradeBookCard({ trade }: { trade: Trade }) {
  const { pnl, volume, commission, createdAt, remark } = trade;
  // An empty type stays empty in upper case and so becomes "NEW". The colour is looked up with
  // this final text, which keeps it in line with the word shown.
  const type = trade.type.toUpperCase() || "NEW";
  // The comparison yields false for a volume of 0, which React leaves out. A bare `volume &&`
  // would yield the 0 itself, and React prints that.
  const owner = (
    <CardLine small end={volume > 0 && `Vol: ${formatTrimmed(volume)}`}>
      <ClientName>{clientLabel(trade)}</ClientName>
      <BrokerAndMasterTags deal={trade} />
    </CardLine>
  );
  // A commission of 0 is written as "0.00" instead of going through `text`. The time falls back in
  // two steps: a date that gives no formatted text appears as received, and only an empty one
  // becomes a dash.
  return (
    <TradeLines
      trade={trade}
      pnl={<Pnl amount={pnl} />}
      commission={commission ? text(commission) : "0.00"}
      owner={owner}
    >
      <CardLine small>
        <Clock3 aria-hidden="true" className="-mr-1 size-3" />
        {dateText(createdAt, "DD-MM-YYYY HH:mm:ss") || createdAt || "—"}
        <span className={cx("wrap-anywhere ml-auto font-semibold", tradeTypeColour(type))}>
          {type}
          {remark && ` (${remark})`}
        </span>
      </CardLine>
    </TradeLines>
  );
}

export function CompactTradeCard({ trade, levels }: { trade: Trade; levels: readonly Level[] }) {
  const { qty, rate, commission, openRate, volume, balance, type } = trade;
  // Open rate, volume and balance keep a bare 0 when there is nothing to show, and the filter on
  // `value` below drops those fields. A volume of 0 disappears, while 1500 turns into text and
  // stays. Quantity, rate and commission go straight to their formatters, and a text such as "0"
  // counts as true, so a formatted zero is kept.
  const fields: TradeColumns<Figure, OutsideFields> = {
    qty: { label: "Qty", value: text(qty) },
    rate: { label: "Trade Rate", value: rateText(rate) },
    comm: { label: "Comm", value: formatMagnitude(commission), tone: "sell" },
    open: { label: "Open Rate", value: openRate && text(openRate) },
    volume: { label: "Volume", value: volume && formatMagnitude(volume) },
    balance: { label: "Balance", value: balance && formatMagnitude(balance) },
  };
  // The badge appears only for a trade with a type, without the "NEW" of the phone card. `levels`
  // comes from the caller, which lets the tags follow the table's visible level columns.
  return (
    <CompactCard
      deal={trade}
      expiry="DD MMM"
      end={
        <span>
          <Pnl amount={trade.pnl} />
          <span className="block text-muted text-xs">
            {dateText(trade.createdAt, "DD MMM, HH:mm") || "--"}
          </span>
        </span>
      }
      tags={
        <>
          <UplineTags spelledOut row={trade} levels={levels} />
          {type && <Badge tone={isOpening(trade) ? "buy" : "sell"}>{type}</Badge>}
        </>
      }
      fields={Object.values(fields).filter(({ value }) => value)}
    />
  );
}
