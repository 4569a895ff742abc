import type { ListedAccount } from "@/core/accounts/directory";
import { Button } from "@/core/ui/controls/Button";
import type { BookAccount } from "../account";

/** The choice of every account at once, which only the phone view offers. */
export const ALL_ACCOUNTS: BookAccount = { id: "all", name: "All Accounts", role: "" };

/** The state that the desktop and the phone view share. */
export interface LedgerViewProps {
  own: BookAccount & { isClient: boolean };
  accounts: readonly ListedAccount[] | undefined;
  isLoadingAccounts: boolean;
  selected: BookAccount;
  onSelect: (account: BookAccount) => void;
  isMergeWallet: boolean;
  setIsMergeWallet: (isOn: boolean) => void;
}

export const LedgerSwitch = ({
  label,
  isOn,
  onChange,
}: {
  label: string;
  isOn: boolean;
  onChange: (isOn: boolean) => void;
}) => (
  <Button
    variant={isOn ? "primary" : "secondary"}
    className="max-sm:px-1.5! max-sm:text-xs max-[400px]:w-14 max-[400px]:whitespace-normal max-[400px]:leading-tight"
    title={`Toggle ${label}`}
    aria-pressed={isOn}
    onClick={() => onChange(!isOn)}
  >
    {label}
  </Button>
);
