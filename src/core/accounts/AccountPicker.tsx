import { type ReactNode, useMemo } from "react";
import { PickList, type PickListProps, PickSheet } from "../overlay/PickList";
import type { AccountRef } from "./chain";

interface AccountPickerProps<Account> extends Omit<PickListProps, "options"> {
  /** In the order shown. Accounts without a user name are left out. */
  accounts: readonly Account[] | undefined;
  /** The text at the end of a row, such as the role. Define it outside the component. */
  badge?: (account: Account) => string;
  /** Before the user name. Define it outside the component. */
  lead?: (account: Account) => ReactNode;
  /** What the search finds besides the user name. */
  searchAlso?: "id" | "name";
  /** Opens a bottom sheet with this title in place of the drop-down. */
  sheetTitle?: string;
}

/** Picks one account by its id from a searchable, virtualised list. */
export function AccountPicker<Account extends AccountRef>({
  accounts,
  badge,
  lead,
  searchAlso,
  sheetTitle,
  ...field
}: AccountPickerProps<Account>) {
  const options = useMemo(
    () =>
      (accounts ?? [])
        .filter(({ username }) => username)
        .map((account) => ({
          value: account.id,
          label: account.username,
          badge: badge?.(account),
          lead: lead?.(account),
          keywords: searchAlso && account[searchAlso],
        })),
    [accounts, badge, lead, searchAlso],
  );
  return sheetTitle ? (
    <PickSheet {...field} options={options} title={sheetTitle} />
  ) : (
    <PickList {...field} options={options} />
  );
}
