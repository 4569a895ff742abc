import { Zap } from "lucide-react";
import { useState } from "react";
import { type EditDialogProps, useDialogSubmit } from "@/accounts";
import type { Permissions } from "@/core/accounts/permissions";
import { FormDialog } from "@/core/overlay/FormDialog";
import { IconTitle } from "@/core/overlay/IconTitle";
import type { Segment } from "@/core/segments";
import { toast } from "@/core/toast";
import { cx } from "@/core/ui/cx";
import { DecimalField } from "@/core/ui/fields/DecimalField";
import { saveExchangeTerms } from "../../account/actions";
import type { AccountDetail } from "../../account/detail";
import type { OpenAccount } from "../../account/useAccount";
import { checkTerms, savedFields, storedTerms, termFields } from "./terms";

interface ExchangeSettingsDialogProps extends EditDialogProps<never> {
  segment: Segment;
  open: OpenAccount;
  can: Permissions["can"];
}

/** The margins and commissions of one segment, within the upline's. */
export function ExchangeSettingsDialog({ segment, open, can, ...dialog }: ExchangeSettingsDialogProps) {
  const { account, upline, apply, reload } = open;
  const subject = { key: segment.flag, account, upline };
  const name = segment.name.toUpperCase();
  const [typed, setTyped] = useState(() => storedTerms(subject));
  const onSaved = (changes: Partial<AccountDetail>) => {
    apply(changes);
    // Only the backend knows which of the MCX fields it has written.
    if (segment.flag === "mcx" || segment.flag === "mcx_options") void reload();
  };
  const [save, busy] = useDialogSubmit(
    { ...dialog, onSaved },
    { done: `${name} configuration updated successfully!`, refused: "Failed to save configuration metrics." },
  );
  const submit = () => {
    const terms = checkTerms(subject, typed, can);
    if (typeof terms === "string") toast.error(terms);
    else void save(() => saveExchangeTerms(account.receivedId, terms), savedFields(subject, terms));
  };
  return (
    <FormDialog
      open
      title={<IconTitle icon={Zap}>{`Config: ${name}`}</IconTitle>}
      subtitle={account.username}
      busy={busy}
      submitLabel="Confirm"
      onSubmit={submit}
      onClose={dialog.onClose}
    >
      {termFields(subject, typed).map(({ name, label, permission, bound }) => (
        <DecimalField
          key={name}
          label={
            <span className="flex justify-between gap-3">
              {label}{" "}
              {bound && (
                <span
                  className={cx("shrink-0 tabular-nums", bound.kind === "cap" ? "text-sell" : "text-buy")}
                >
                  {bound.head}
                </span>
              )}
            </span>
          }
          placeholder={bound?.placeholder}
          disabled={busy || !can(permission)}
          value={typed[name]}
          onChange={(edit) => setTyped({ ...typed, [name]: edit })}
        />
      ))}
    </FormDialog>
  );
}
