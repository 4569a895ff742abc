/*
 * Turns a choice in the shared account picker into a whole BookAccount, and offers a plain name
 * with a tag for screens whose account is fixed. The picker reports only an id, so the listed
 * account is looked up again and converted with `roleOf`, the same function that writes the
 * badges.
 */
import type { ComponentProps } from "react";
import { AccountPicker } from "@/core/accounts/AccountPicker";
import type { ListedAccount } from "@/core/accounts/directory";
import { Badge } from "@/core/ui/display/Badge";
import { type BookAccount, toBookAccount } from "./account";

type PickerProps = ComponentProps<typeof AccountPicker<ListedAccount>>;

interface BookAccountPickerProps extends Omit<PickerProps, "onChange" | "label" | "badge"> {
  roleOf: Parameters<typeof toBookAccount>[1];
  /** Undefined when the extra `first` row was chosen. */
  onChange: (account: BookAccount | undefined) => void;
}

export function BookAccountPicker({ roleOf, onChange, ...picker }: BookAccountPickerProps) {
  const choose = (id: string) => {
    // An id that is not in the list, or a list that has not arrived, also ends as undefined, which
    // callers can't tell from the `first` row.
    const account = picker.accounts?.find((listed) => listed.id === id);
    onChange(account && toBookAccount(account, roleOf));
  };
  return (
    <AccountPicker
      {...picker}
      label="Account"
      labelHidden
      badge={roleOf}
      keepsSearch
      onChange={choose}
      className="min-w-40 flex-1 lg:w-56 lg:flex-none xl:w-80"
    />
  );
}

/** Stands in for the picker where the account is fixed. */
export const FixedAccount = ({ name, tag }: { name: string; tag: string }) => (
  <span className="flex min-h-8 min-w-0 items-center gap-2 font-semibold text-sm">
    <span className="truncate">{name}</span>
    <Badge tone="brand">{tag}</Badge>
  </span>
);
