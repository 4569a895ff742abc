import { Check, Copy } from "lucide-react";
import { copyText } from "@/core/device/clipboard";
import { ask } from "@/core/overlay/ask";
import { Dialog } from "@/core/overlay/Dialog";
import { BAND } from "@/core/overlay/layers";
import { Button } from "@/core/ui/controls/Button";
import { useTimedFlag } from "@/core/ui/useTimedFlag";
import { accountText, formatDepositAmount, type OpenedAccount, serverOf } from "./account";

interface AccountOpenedSheetProps {
  isOpen: boolean;
  account: OpenedAccount;
  /** The shown brand's key. */
  server: string;
  onClose: () => void;
}

/** Only its own button closes it, so that a stray tap cannot lose the credentials. */
function AccountOpenedSheet({ isOpen, account, server, onClose }: AccountOpenedSheetProps) {
  const [isCopied, setCopied] = useTimedFlag(1800, false);

  const { kind, deposit, isUnconfirmed } = account;
  const [title, advice] = isUnconfirmed
    ? [
        "The account may have been opened",
        "No answer came. Keep these details and try to sign in: they are not shown again.",
      ]
    : [
        kind === "real" ? "Account opened" : "Demo account opened",
        "Save these details. The password is not shown again.",
      ];
  const rows = {
    Server: serverOf(kind, server),
    Login: account.username,
    Password: account.password,
    "Investor password": account.investor_password || "-",
    ...(deposit && { Deposit: formatDepositAmount(deposit, account.currency) }),
  };
  return (
    <Dialog
      open={isOpen}
      bare
      onClose={() => undefined}
      priority={BAND.dialog}
      label={title}
      className="max-w-[340px]"
    >
      <div className="min-h-0 overflow-y-auto p-5">
        <h2 className="font-semibold text-lg">{title}</h2>
        <p className="mt-1 text-muted text-sm">{advice}</p>
        <dl className="my-4 divide-y divide-line border-line border-y text-sm">
          {Object.entries(rows).map(([label, value]) => (
            <div key={label} className="flex items-baseline justify-between gap-4 py-2.5">
              <dt className="shrink-0 text-muted">{label}</dt>
              <dd className="select-text break-all text-right font-semibold">{value}</dd>
            </div>
          ))}
        </dl>
        <p className="text-muted text-xs">Investor password = view only (no trading).</p>
        <div className="mt-5 grid grid-cols-[auto_1fr] gap-2">
          <Button
            icon={isCopied ? <Check className="size-4" /> : <Copy className="size-4" />}
            onClick={async () => setCopied(await copyText(accountText(account, server)))}
          >
            {isCopied ? "Copied" : "Copy"}
          </Button>
          <Button variant="primary" onClick={onClose}>
            Saved, continue
          </Button>
        </div>
      </div>
    </Dialog>
  );
}

/** Shows the new credentials once, even if the visitor has left the sign-in screen meanwhile. */
export const showAccount = (account: OpenedAccount, server: string): Promise<undefined> =>
  ask((isOpen, answer) => (
    <AccountOpenedSheet isOpen={isOpen} account={account} server={server} onClose={() => answer()} />
  ));
