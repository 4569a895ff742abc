import type { Problem } from "@/core/api/submit";
import { readDecimal } from "@/core/format/decimal";
import type { Instrument } from "@/core/symbols/instruments";
import type { Side } from "@/core/valuation/positions";
import {
  amountOf,
  type EntryMode,
  entryModeOf,
  inMode,
  positive,
  type Quantity,
  switchedQuantity,
} from "../order/quantity";
import type { ManualTrade } from "./actions";
import { codeOf, decimalsOf, idOf } from "./symbols";

export const ORDER_TYPES = ["MARKET", "LIMIT", "STOPLOSS"] as const;
export const MIN_PASSWORD_LENGTH = 4;
export const INVALID_PRICE = "Please enter a valid price.";

export interface ManualTradeForm {
  search: string;
  symbol: Instrument | undefined;
  side: Side;
  orderType: (typeof ORDER_TYPES)[number];
  quantity: Quantity;
  /** The own mode of the symbol that was chosen last: the quantity stays its own while the next one is searched. */
  symbolMode?: EntryMode;
  price: string;
  stopLoss: string;
  password: string;
}

export const EMPTY_FORM: ManualTradeForm = {
  search: "",
  symbol: undefined,
  side: "buy",
  orderType: "MARKET",
  quantity: { mode: "lot", text: "" },
  price: "",
  stopLoss: "",
  password: "",
};

/** "qty" for the symbols that can be entered in units as well as in lots. */
export const defaultModeOf = (symbol: Instrument | undefined): EntryMode =>
  entryModeOf(symbol?.type.toLowerCase() ?? "");

/** The prices leave with the symbol that they were typed for, and so does its lot size: the field stays as it reads. */
const withoutSymbol = (form: ManualTradeForm): ManualTradeForm =>
  form.symbol
    ? {
        ...form,
        symbol: undefined,
        quantity: { ...form.quantity, exact: undefined },
        price: "",
        stopLoss: "",
      }
    : form;

/** @param countsInLots Whether a quantity that is typed before the first symbol is chosen means lots. */
export function withSymbol(form: ManualTradeForm, symbol: Instrument, countsInLots = true): ManualTradeForm {
  if (form.symbol && idOf(form.symbol) === idOf(symbol)) return form;
  const symbolMode = defaultModeOf(symbol);
  const quantity =
    form.symbolMode || countsInLots
      ? switchedQuantity(form.quantity, form.symbolMode ?? "lot", symbolMode)
      : { mode: symbolMode, text: form.quantity.text };
  return { ...withoutSymbol(form), symbol, search: codeOf(symbol), symbolMode, quantity };
}

/** Typing drops the chosen symbol, so that the field never names one symbol while another is traded. */
export const withSearch = (form: ManualTradeForm, search: string): ManualTradeForm =>
  form.symbol && search === codeOf(form.symbol) ? form : { ...withoutSymbol(form), search };

export const withAmount = (form: ManualTradeForm, typed: string): ManualTradeForm => ({
  ...form,
  quantity: { mode: form.quantity.mode, text: typed },
});

export const withMode = (form: ManualTradeForm, mode: EntryMode, lotSize: number): ManualTradeForm =>
  mode === form.quantity.mode ? form : { ...form, quantity: inMode(form.quantity, mode, lotSize) };

/** The total quantity that the form stands for; 0 when it holds none. */
export const unitsOf = ({ quantity }: ManualTradeForm, lotSize: number): number =>
  amountOf(quantity, lotSize)?.units ?? 0;

/** Whether the form holds a total quantity. Unlike a single trade, the queue also takes a total of 0. */
export const hasTotal = (form: ManualTradeForm, lotSize: number): boolean =>
  unitsOf(form, lotSize) > 0 || (form.quantity.mode === "qty" ? /^0+$/ : /^0\.0?$/).test(form.quantity.text);

/** An empty price trades at the market. A text that is no price must not. */
export const isPriceReadable = ({ symbol, price }: ManualTradeForm): boolean =>
  price === "" || (readDecimal(price, decimalsOf(symbol)) ?? -1) >= 0;

export const tradeOf = (form: ManualTradeForm, lotSize: number): ManualTrade => ({
  name: form.search,
  symbol: form.symbol,
  side: form.side,
  quantity: unitsOf(form, lotSize),
  lotSize,
  price: positive(form.price) ?? 0,
});

function stopLossError({ symbol, side, price, stopLoss }: ManualTradeForm): string {
  const stop = positive(stopLoss, decimalsOf(symbol));
  const entry = positive(price);
  if (!stop) return "Please enter a valid stop loss price.";
  if (!entry) return "";
  if (side === "buy") return stop >= entry ? "Stop loss must be below entry price for BUY orders." : "";
  return stop <= entry ? "Stop loss must be above entry price for SELL orders." : "";
}

interface FormRules {
  countsInLots: boolean;
  needsPrice: boolean;
}

/** Why the form cannot be sent as a single trade; undefined when it can. */
export function formProblem(
  form: ManualTradeForm,
  lotSize: number,
  { countsInLots, needsPrice }: FormRules,
): Problem<keyof ManualTradeForm> | undefined {
  const { symbol, quantity, orderType, price, password } = form;
  if (!symbol) return ["Please select a trading symbol.", "symbol"];
  if (unitsOf(form, lotSize) <= 0)
    return [
      countsInLots && quantity.mode === "lot"
        ? "Please enter a valid lot."
        : "Please enter a valid quantity.",
      "quantity",
    ];
  if (!isPriceReadable(form) || (needsPrice && orderType !== "MARKET" && !positive(price)))
    return [INVALID_PRICE, "price"];
  const stopLoss = orderType === "STOPLOSS" && stopLossError(form);
  if (stopLoss) return [stopLoss, "stopLoss"];
  return password.length < MIN_PASSWORD_LENGTH
    ? ["Please enter a valid trading password (minimum 4 characters).", "password"]
    : undefined;
}
