import { useState } from "react";
import { useSubmit } from "@/core/api/submit";
import { useLoad } from "@/core/api/useLoad";
import { isOneOf } from "@/core/roles";
import { useSession } from "@/core/session/session";
import { toast } from "@/core/toast";
import { lotSizeIn } from "../order/quantity";
import { readLimits } from "../order/useContract";
import { placeManualTrade } from "./actions";
import {
  EMPTY_FORM,
  formRefusal,
  hasTotal,
  INVALID_PRICE,
  isPriceReadable,
  type ManualTradeForm,
  MIN_PASSWORD_LENGTH,
  tradeOf,
  withSymbol,
} from "./form";
import { parseTradePaste } from "./paste";
import { codeOf, type TradeSymbol, useTradeSymbols } from "./symbols";
import { useBulkQueue } from "./useBulkQueue";
import type { Variant } from "./variants";

export type ManualTradeState = ReturnType<typeof useManualTrade>;

/** The form, the queue and their actions, for the account with this id ("" while none is chosen). */
export function useManualTrade(variant: Variant, accountId: string) {
  const role = useSession((session) => session.role);
  const symbols = useTradeSymbols();
  const [form, setForm] = useState(EMPTY_FORM);
  const edit = (changes: Partial<ManualTradeForm>) => setForm((now) => ({ ...now, ...changes }));
  const queue = useBulkQueue(() => edit({ password: "" }));
  const [isPasting, setPasting] = useState(false);
  const [submitOnce, isPlacing, refuse] = useSubmit();

  const { countsInLots } = variant;
  const { symbol, password } = form;
  const hasLimits = countsInLots && symbol !== undefined;
  const { data: limits } = useLoad(
    "symbol_qty",
    { symbol_id: symbol?.symbolId },
    { read: readLimits, when: hasLimits },
  );
  const lotSize = hasLimits ? (lotSizeIn(limits) ?? symbol.lotSize) : 1;
  const target = { accountId, password, convertsLots: countsInLots };

  const isQueued = queue.rows.length > 0;
  const isBusy = isPlacing || queue.isRunning;
  const canSubmit =
    !isBusy && accountId !== "" && symbols.length > 0 && (isQueued ? password !== "" : symbol !== undefined);

  const placeSingle = async () => {
    const refusal = formRefusal(form, lotSize, variant);
    if (refusal) return refuse(refusal);
    const { status } = await submitOnce(() => placeManualTrade(tradeOf(form, lotSize), target), {
      done: "Trade placed successfully!",
      refused: "Failed to place trade.",
      network: "Network connection error encountered.",
    });
    if (status === "done" || status === "unknown") setForm(EMPTY_FORM);
  };

  const runQueue = async () => {
    if (password.length < MIN_PASSWORD_LENGTH)
      toast.error("Please enter trading password (minimum 4 characters)");
    else await queue.run(target);
  };

  const queueFormTrade = () => {
    if (!symbol || !hasTotal(form, lotSize))
      return void toast.error("Please select symbol and enter quantity");
    if (!isPriceReadable(form)) return void toast.error(INVALID_PRICE);
    queue.add([tradeOf(form, lotSize)]);
    setForm({ ...EMPTY_FORM, orderType: form.orderType, password });
    toast.success("Trade added to bulk list");
  };

  /** Returns the text that stays in the field. */
  const queuePaste = (pasted: string): string => {
    const { trades, unreadable } = parseTradePaste(pasted, symbols);
    if (unreadable.length > 0)
      toast.warning(`Skipped ${unreadable.length} lines whose quantity or price is not a valid number.`);
    if (trades.length === 0) return pasted;
    queue.add(trades);
    toast.success(`Added ${trades.length} trades from paste`);
    return unreadable.join("\n");
  };

  const count = symbols.length > 0 ? `${symbols.length} symbols available` : "Loading symbols...";
  return {
    variant,
    subtitle: isQueued ? `${count} • ${queue.rows.length} ${variant.texts.inQueue}` : count,
    hasPrice: isOneOf(role, variant.priceRoles),
    mayPaste: isOneOf(role, variant.pasteRoles),
    symbols,
    form,
    setForm,
    edit,
    chooseSymbol: (chosen: TradeSymbol) =>
      countsInLots ? setForm(withSymbol(form, chosen)) : edit({ symbol: chosen, search: codeOf(chosen) }),
    limits: hasLimits ? limits : undefined,
    lotSize,
    queue,
    queueFormTrade,
    queuePaste,
    clearQueue() {
      queue.clear();
      edit({ password: "" });
    },
    isPasting,
    setPasting,
    isPlacing,
    isBusy,
    canSubmit,
    async submitManualTrade() {
      if (canSubmit) await (isQueued ? runQueue() : placeSingle());
    },
  };
}
