/*
 * Shows the display pieces and the states a list can be in: filled, loading, empty and failed. The
 * contents are constants at the top of the module, formatted by the shared money helpers. One
 * failed-load object, built on each render, feeds both the stale notice and the full failure
 * panel, so a retry in either changes both.
 */
import { Inbox } from "lucide-react";
import { useState } from "react";
import { formatMoney, formatSignedMoney } from "@/core/format/numbers";
import { Button } from "@/core/ui/controls/Button";
import { Avatar } from "@/core/ui/display/Avatar";
import { Badge } from "@/core/ui/display/Badge";
import { Card } from "@/core/ui/display/Card";
import { FigureStrip } from "@/core/ui/display/FigureStrip";
import { pnlFigure } from "@/core/ui/display/figures";
import { EmptyState } from "@/core/ui/states/EmptyState";
import { LoadFailed } from "@/core/ui/states/LoadFailed";
import { SkeletonRows } from "@/core/ui/states/Skeleton";
import { StaleNotice } from "@/core/ui/states/StaleNotice";
import { Row } from "../Row";

/**
 * The three gains cover a profit, a loss and zero. The table tests for gain < 0, so -4812.5 gets
 * the sell colour while 12500 and 0 both get the buy colour. The symbol is also the row key and
 * must stay unique.
 */
const POSITIONS = [
  { symbol: "GOLD 05FEB", side: "buy", price: 71840, gain: 12500 },
  { symbol: "NIFTY 27FEB", side: "sell", price: 22105.5, gain: -4812.5 },
  { symbol: "BTCUSD", side: "buy", price: 64210, gain: 0 },
];

/**
 * Built once when the module loads, so the formatting done here does not follow later changes. The
 * equity entry is written out by hand, without a tone.
 */
const FIGURES = [
  pnlFigure("Booked P/L", 12500),
  pnlFigure("M2M", -4812.5),
  { label: "Equity", value: formatMoney(1007687.5) },
];

export default function Contents() {
  // Stays true until reload is called again, as no timer or request ends it.
  const [isTrying, setTrying] = useState(false);
  const failed = {
    problem: "Network connection error.",
    isLoading: isTrying,
    // Flips the flag rather than loading anything: the first call shows the busy state and the
    // next one ends it. It is async so that callers get a promise, as from a real reload.
    reload: async () => setTrying(!isTrying),
  };
  return (
    <>
      <Row>
        <Badge>MCX FUT</Badge>
        <Badge tone="brand">Limit</Badge>
        <Badge tone="buy">Active</Badge>
        <Badge tone="sell">Blocked</Badge>
        <Badge tone="warning">Close only</Badge>
        <Avatar name="Rohan" />
        <Avatar name="" />
      </Row>
      <Card flush>
        <FigureStrip figures={FIGURES} />
        <StaleNotice load={failed} />
      </Card>
      <div className="grid gap-4 lg:grid-cols-2">
        <Card title="Open" actions={<Button size="small">Square off all</Button>} flush>
          <table className="w-full text-sm">
            <tbody>
              {POSITIONS.map(({ symbol, side, price, gain }) => (
                <tr key={symbol} className="border-b border-line last:border-0">
                  <td className="px-4 py-2.5 font-medium">{symbol}</td>
                  <td>
                    <Badge tone={side === "buy" ? "buy" : "sell"}>{side.toUpperCase()}</Badge>
                  </td>
                  <td className="text-right max-sm:hidden">{formatMoney(price)}</td>
                  <td className={`px-4 text-right font-medium ${gain < 0 ? "text-sell" : "text-buy"}`}>
                    {formatSignedMoney(gain)}
                  </td>
                </tr>
              ))}
            </tbody>
          </table>
        </Card>
        <Card title="Loading" flush>
          <SkeletonRows rows={4} />
        </Card>
        <Card flush>
          <EmptyState icon={<Inbox />} title="No pending orders" sub="Limit and stop orders appear here." />
        </Card>
        <Card flush>
          <LoadFailed message={failed.problem} busy={isTrying} onRetry={failed.reload} />
        </Card>
      </div>
    </>
  );
}
