/*
 * Joins the trade form, the queue of trades and the chosen account into one state object for the
 * screen and the panel. The stored form keeps what was typed, and each render derives the shown
 * form from it by the current lot size. Submitting goes to the queue if it has rows, and otherwise
 * places the form's trade. The form's password serves both ways, so it stays when a trade is
 * queued and is cleared after a run without failures.
 */
import { useRef, useState } from "react";
import { useEntry } from "@/core/api/entry";
import { useSubmit } from "@/core/api/submit";
import { isOneOf } from "@/core/roles";
import { useSession } from "@/core/session/session";
import type { Instrument } from "@/core/symbols/instruments";
import { toast } from "@/core/toast";
import { type EntryMode, shownQuantity } from "../order/quantity";
import { useContractLimits } from "../order/useContract";
import { placeManualTrade, type TradeClient, tradeText } from "./actions";
import {
  EMPTY_FORM,
  formProblem,
  hasTotal,
  INVALID_PRICE,
  isPriceReadable,
  type ManualTradeForm,
  MIN_PASSWORD_LENGTH,
  tradeOf,
  withMode,
  withSymbol,
} from "./form";
import { parseTradePaste } from "./paste";
import { useTradeSymbols } from "./symbols";
import { useBulkQueue } from "./useBulkQueue";
import type { Variant } from "./variants";

export type ManualTradeState = ReturnType<typeof useManualTrade>;

const LOT_SIZE_UNKNOWN = "The account's lot size is not known yet. Please try again.";

/** The form, the queue and their actions, for an account, if one is chosen. */
export function useManualTrade(variant: Variant, account: TradeClient | undefined) {
  const accountId = account?.id ?? "";
  const role = useSession((session) => session.role);
  const symbols = useTradeSymbols();
  const symbolField = useRef<HTMLInputElement>(null);
  const entry = useEntry(EMPTY_FORM, accountId, symbolField);
  const { value: entered, set: setForm } = entry;
  // Works on the newest form rather than the rendered one, so edits made before the next render
  // don't undo each other.
  const edit = (changes: Partial<ManualTradeForm>) => setForm((now) => ({ ...now, ...changes }));
  const queue = useBulkQueue(() => edit({ password: "" }), account);
  const [isPasting, setPasting] = useState(false);
  // The key holds the account, so a trade being sent for one account doesn't block another. The
  // queue uses a key of its own.
  const [submitOnce, isPlacing, refuse] = useSubmit(`manual-trade:${accountId}`);

  const { countsInLots } = variant;
  const { symbol, password } = entered;
  const hasLimits = countsInLots && symbol !== undefined && account !== undefined;
  // Not the viewer's own: each account may count in other lots.
  const terms = useContractLimits({ symbolId: symbol?.symbolId }, hasLimits, accountId, true);
  // With 1 the panel's number passes through unchanged.
  const lotSize = countsInLots ? terms.lotSize : 1;
  // 150 units in lot mode read 1.5 at a lot size of 100 and 2 at 75. Checks and trades use this
  // form, not `entered`.
  const form = { ...entered, quantity: shownQuantity(entered.quantity, lotSize) };
  // Without an account this is false on the screen: the symbol's own lot size may be shown, but
  // not traded by.
  const isLotSizeKnown = !countsInLots || (hasLimits && terms.isLotSizeFinal);
  const target = { accountId, password, convertsLots: countsInLots };

  const isQueued = queue.rows.length > 0;
  const isBusy = isPlacing || queue.isRunning || queue.isWaiting;
  // A queue needs a password here, while a single trade needs just a symbol, because `placeSingle`
  // names what else is missing.
  const canSubmit =
    !queue.isRunning &&
    !queue.isWaiting &&
    accountId !== "" &&
    symbols.length > 0 &&
    (isQueued ? password !== "" : symbol !== undefined);

  // The lot size is checked first, since the form's check and the trade are both counted by it.
  // The trade is built before sending, so later edits can't change it.
  const placeSingle = async () => {
    if (!isLotSizeKnown) return refuse(LOT_SIZE_UNKNOWN);
    const problem = formProblem(form, lotSize, variant);
    if (problem) return refuse(...problem);
    const trade = tradeOf(form, lotSize);
    await submitOnce(() => placeManualTrade(trade, target), {
      what: `${tradeText(trade)} for ${account?.label}`,
      where: `the trades of ${account?.label}`,
      entry,
      done: "Trade placed successfully!",
      refused: "Failed to place trade.",
      network: "Network connection error encountered.",
    });
  };

  const runQueue = async () => {
    // Checked once before the run, so a short password doesn't use up an attempt for any row.
    if (password.length < MIN_PASSWORD_LENGTH)
      refuse("Please enter trading password (minimum 4 characters)", "password");
    else if (!queue.isCounted) toast.error(LOT_SIZE_UNKNOWN);
    else await queue.run(target);
  };

  const queueFormTrade = () => {
    if (!symbol || !hasTotal(form, lotSize))
      return void toast.error("Please select symbol and enter quantity");
    if (!isPriceReadable(form)) return void toast.error(INVALID_PRICE);
    // `entered` lets the queue count the row again when the account changes: 2 lots are 200 units
    // at 100 a lot and 20 at 10. An unknown account lot size is therefore no obstacle here. The
    // panel leaves it undefined, which fixes the quantity.
    queue.add([{ ...tradeOf(form, lotSize), entered: countsInLots ? form.quantity : undefined }]);
    setForm({ ...EMPTY_FORM, orderType: form.orderType, password });
    toast.success("Trade added to bulk list");
  };

  /** Returns the text that stays in the field. */
  const queuePaste = (pasted: string): string => {
    const { trades, unreadable } = parseTradePaste(pasted, symbols);
    if (unreadable.length > 0)
      toast.warning(`Skipped ${unreadable.length} lines whose quantity or price is not a valid number.`);
    // If nothing could be added, the whole text stays, including lines that were skipped silently.
    if (trades.length === 0) return pasted;
    queue.add(trades);
    toast.success(`Added ${trades.length} trades from paste`);
    return unreadable.join("\n");
  };

  const count = symbols.length > 0 ? `${symbols.length} symbols available` : "Loading symbols...";
  return {
    variant,
    account,
    subtitle: isQueued ? `${count} • ${queue.rows.length} ${variant.texts.inQueue}` : count,
    hasPrice: isOneOf(role, variant.priceRoles),
    mayPaste: isOneOf(role, variant.pasteRoles),
    symbols,
    form,
    setForm,
    edit,
    // Starts from the shown form, so an amount that is kept is the one the user sees.
    chooseSymbol: (chosen: Instrument) => setForm(withSymbol(form, chosen, countsInLots)),
    countIn: (mode: EntryMode) => setForm(withMode(form, mode, lotSize)),
    limits: hasLimits ? terms.limits : undefined,
    /** In the account's own terms; undefined until they are known. */
    lotSize: isLotSizeKnown ? lotSize : undefined,
    symbolField,
    queue,
    queueFormTrade,
    queuePaste,
    clearQueue() {
      queue.clear();
      edit({ password: "" });
    },
    /** Another account is chosen: the queue stays, but not what belonged to the last run. */
    leaveAccount() {
      // This also removes unknown outcomes, which the start of another run would keep.
      queue.clearResults();
      edit({ password: "" });
    },
    isPasting,
    setPasting,
    isPlacing,
    isBusy,
    canSubmit,
    async submitManualTrade() {
      // Checked again here, so a call that doesn't come from an enabled button does nothing.
      if (canSubmit) await (isQueued ? runQueue() : placeSingle());
    },
  };
}
