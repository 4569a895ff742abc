import { useCallback, useMemo, useState } from "react";
import type { RequestOf } from "@/core/api/contract";
import type { BillAnswer } from "@/core/api/records";
import { useLoad } from "@/core/api/useLoad";
import { useReloadOnDownlineEvent } from "@/core/channel/useReloadOnEvent";
import { useNewDay } from "@/core/period/useNewDay";
import { useSearch } from "@/core/table/useSearch";
import { type BillAccount, type BillForm, NO_BILLS, readBillBook } from "./bills";
import { type BillLevel, loadTexts } from "./levels";

/** With a `user_id` the backend would list the bills of that account alone. */
const DOWNLINE: RequestOf<"admin_bill"> = { user_id: undefined };

/** The state of a staff bill screen: the load, the Current Only filter, the account search and the chosen account. */
export function useBills(level: BillLevel) {
  const read = useCallback((answer: BillAnswer) => readBillBook(answer, level), [level]);
  const load = useLoad(`${level.key}_bill`, DOWNLINE, { read, texts: loadTexts(level) });
  useReloadOnDownlineEvent(load.reload);
  // Another week's bill may be the current one.
  useNewDay(load.reload);
  const { accounts, total, showsInterest } = load.data ?? NO_BILLS;
  const form = useMemo((): BillForm => ({ level, showsInterest }), [level, showsInterest]);

  const [currentOnly, setCurrentOnly] = useState(false);
  const filtered = useMemo(
    () => (currentOnly ? accounts.filter(({ hasCurrentBill }) => hasCurrentBill) : accounts),
    [accounts, currentOnly],
  );
  const searchFields = useCallback(
    ({ name, username, id, chain }: BillAccount) => [
      name,
      username,
      id,
      ...level.searchedUplines.map((key) => chain[key].username),
    ],
    [level],
  );
  const search = useSearch(filtered, searchFields);

  // When the chosen account drops out of the list, the choice moves to the first one and stays there.
  const [chosenKey, setChosenKey] = useState<string>();
  const chosen = search.rows.find(({ key }) => key === chosenKey) ?? search.rows[0];
  if (chosen?.key !== chosenKey) setChosenKey(chosen?.key);

  const chosenBills = useMemo(
    () => (chosen?.bills ?? []).filter(({ isCurrent }) => isCurrent || !currentOnly),
    [chosen, currentOnly],
  );
  const choose = ({ key }: BillAccount) => setChosenKey(key);
  return {
    level,
    form,
    load,
    accounts,
    total,
    currentOnly,
    setCurrentOnly,
    search,
    chosen,
    choose,
    chosenBills,
  };
}

export type Bills = ReturnType<typeof useBills>;
