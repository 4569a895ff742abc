/*
 * Lays out a single trade: symbol, side and order type, then the amount and prices, then the
 * account's figures and the password. The fields show the one form held in the trade state and
 * write back to it, through edit here and through their own components for the symbol and the
 * amount. The trade can leave in two ways: Add Bulk hands it to queueFormTrade, while placing it
 * goes through the submit button of the form element in TradeDesk that surrounds this.
 */
import { Plus } from "lucide-react";
import { Button } from "@/core/ui/controls/Button";
import { Card } from "@/core/ui/display/Card";
import { NumberField } from "@/core/ui/fields/NumberField";
import { PasswordField } from "@/core/ui/fields/PasswordField";
import { Select } from "@/core/ui/fields/Select";
import { AccountFigures, type AccountFunds } from "./AccountFigures";
import { AmountFields } from "./AmountFields";
import { ORDER_TYPES } from "./form";
import { SymbolField } from "./SymbolField";
import { decimalsOf } from "./symbols";
import type { ManualTradeState } from "./useManualTrade";

/**
 * The values double as labels, which leaves ORDER_TYPES as the one list to extend. formProblem
 * reads the chosen type for its checks, but tradeOf does not carry it into the trade.
 */
const ORDER_OPTIONS = ORDER_TYPES.map((value) => ({ value, label: value }));
/**
 * Shared by the price and the stop loss. The decimals are set apart from this, since they depend
 * on the chosen symbol.
 */
const PRICE_INPUT = { placeholder: "0.00", step: 0.01 };

/** One trade, in three columns where there is room. */
export function TradeForm({ trade, funds }: { trade: ManualTradeState; funds: AccountFunds }) {
  const { form, edit, variant } = trade;
  // The stop loss shows for STOPLOSS only, and formProblem checks it only then. Its hint follows
  // the side: a buy at 100 passes with a stop of 99.5 but not with 100, as an equal price is
  // refused too. With no entry price there is nothing to compare, and a positive stop is enough.
  return (
    <div className="grid grid-cols-1 gap-3 sm:gap-4 @xl:grid-cols-2 @4xl:grid-cols-3">
      <Card
        title="Trade Details"
        actions={
          <Button
            size="small"
            variant="quiet"
            icon={<Plus className="size-4" />}
            disabled={trade.isPlacing}
            onClick={trade.queueFormTrade}
          >
            Add Bulk
          </Button>
        }
      >
        <div className="grid gap-4">
          <SymbolField trade={trade} />
          <fieldset className="grid grid-cols-2 gap-2">
            <legend className="mb-1.5 font-medium text-muted text-xs">Side</legend>
            {(["buy", "sell"] as const).map((side) => (
              <Button
                key={side}
                variant={form.side === side ? side : "secondary"}
                aria-pressed={form.side === side}
                onClick={() => edit({ side })}
              >
                {side.toUpperCase()}
              </Button>
            ))}
          </fieldset>
          <Select
            label="Order Type"
            options={ORDER_OPTIONS}
            value={form.orderType}
            onChange={(orderType) => edit({ orderType })}
          />
        </div>
      </Card>
      <Card title="Parameters">
        <div className="grid gap-4">
          <AmountFields trade={trade} />
          {trade.hasPrice && (
            <NumberField
              {...PRICE_INPUT}
              name="price"
              label="Price"
              decimals={decimalsOf(form.symbol)}
              value={form.price}
              onChange={(price) => edit({ price })}
            />
          )}
          {form.orderType === "STOPLOSS" && (
            <NumberField
              {...PRICE_INPUT}
              name="stopLoss"
              label="Stop Loss"
              decimals={decimalsOf(form.symbol)}
              hint={form.side === "buy" ? "Below entry price" : "Above entry price"}
              value={form.stopLoss}
              onChange={(stopLoss) => edit({ stopLoss })}
            />
          )}
        </div>
      </Card>
      <Card title="Confirmation" className="@xl:col-span-2 @4xl:col-span-1">
        <div className="grid gap-4">
          <AccountFigures funds={funds} signsProfit={variant.signsProfit} />
          <PasswordField
            name="password"
            label="Password"
            placeholder="••••••"
            value={form.password}
            onChange={(password) => edit({ password })}
          />
        </div>
      </Card>
    </div>
  );
}
