/*
 * Edits the margins and commission rates of one segment, laying the user's changes over the latest
 * state of the account. It keeps two sets of texts, `opened` as the baseline and `typed` as the
 * input, and their difference is what the user changed. Submitting first checks the terms against
 * the account at hand; `send` then reads the account again, repeats the check on the fresh record
 * and only then makes the request. The accepted terms finally go into the open account and become
 * the new baseline.
 */
import { Zap } from "lucide-react";
import { useState } from "react";
import { type EditDialogProps, requireBroker, useDialogSubmit } from "@/accounts";
import type { Permissions } from "@/core/accounts/permissions";
import { requireStill, withOwnChanges } from "@/core/api/own-changes";
import { Refusal } from "@/core/api/request";
import { FormDialog } from "@/core/overlay/FormDialog";
import { IconTitle } from "@/core/overlay/IconTitle";
import type { Segment } from "@/core/segments";
import { cx } from "@/core/ui/cx";
import { DecimalField } from "@/core/ui/fields/DecimalField";
import { saveExchangeTerms } from "../../account/actions";
import { type AccountRecords, brokerOf, commissionField } from "../../account/detail";
import type { OpenAccount } from "../../account/useAccount";
import { termsLock } from "../../account/useSwitch";
import { checkTerms, isProblem, savedFields, storedTerms, termFields } from "./terms";

interface ExchangeSettingsDialogProps extends EditDialogProps {
  segment: Segment;
  open: OpenAccount;
  can: Permissions["can"];
}

/** The margins and commissions of one segment, within the upline's. */
export function ExchangeSettingsDialog({ segment, open, can, ...dialog }: ExchangeSettingsDialogProps) {
  const { id, receivedId, username } = open.account;
  const key = segment.flag;
  const name = segment.name.toUpperCase();
  // State without a setter keeps the mode from when the dialog was opened, even if the account is
  // updated behind it. `send` compares with it, because a rate typed for one mode must not be
  // saved as the rate of the other.
  const [mode] = useState(commissionField(open.account, key));
  const [broker] = useState(brokerOf(open.account));
  /** What the user's changes are measured by: the terms when the dialog was opened, or as he has saved them since. */
  const [opened, setOpened] = useState(() => storedTerms({ key, ...open }));
  const [typed, setTyped] = useState(opened);
  // Worked out again on each render, since the ceiling of the broker's rate moves with the
  // commission being typed.
  const fields = termFields({ key, ...open }, typed);
  // SegmentTerms watches the same lock, which is how its edit button knows that a save of these
  // terms is running.
  const [save, busy, refuse] = useDialogSubmit(termsLock(id, key), dialog, typed);
  /** The terms as the account holds them, with the user's own changes. */
  const termsOf = (now: AccountRecords) => {
    const subject = { key, ...now };
    return checkTerms(subject, withOwnChanges(storedTerms(subject), opened, typed), can);
  };
  const send = async () => {
    const now = await open.readAgain();
    requireStill(
      commissionField(now.account, key) === mode,
      "Somebody else has switched between LOT WISE and VOLUME WISE. Open the settings again.",
    );
    // The broker's identity matters only if his rate was edited, so an untouched rate skips this
    // check.
    if (typed.broker !== opened.broker) requireBroker(now.account.broker_id, broker.id);
    const terms = termsOf(now);
    // The account or the upline's bounds may differ from those of the first check, so terms that
    // passed then can still fail here. Throwing keeps the request from being made.
    if (isProblem(terms)) throw new Refusal({ message: terms[0] });
    const answer = await saveExchangeTerms(receivedId, terms);
    // Uses the record just read, so the fields to update are chosen by the account's present mode.
    // It follows the request, so a request that throws leaves the open account as it was.
    open.apply(savedFields({ key, ...now }, terms));
    // `typed` is the text from when the save began, so anything typed during the request still
    // counts as a change afterwards.
    setOpened(typed);
    return answer;
  };
  const submit = () => {
    const terms = termsOf(open);
    // Without changes the dialog just closes, unless a save is still running. In that case `save`
    // is called all the same, and its description lists all shown fields because there are no
    // changes to name.
    const changes = fields.filter(({ name }) => typed[name] !== opened[name]);
    if (isProblem(terms)) refuse(...terms);
    else if (changes.length === 0 && !busy) dialog.onClose();
    else
      void save(send, {
        what: `Change ${segment.name} of ${username}: ${(changes.length > 0 ? changes : fields).map(({ name, label }) => `${label} ${typed[name]}`).join(", ")}`,
        where: `the settings of ${username}`,
        done: `${name} configuration updated successfully!`,
        refused: "Failed to save configuration metrics.",
      });
  };
  return (
    <FormDialog
      open
      title={<IconTitle icon={Zap}>{`Config: ${name}`}</IconTitle>}
      subtitle={broker.id ? `${username} · Broker ${broker.username}` : username}
      busy={busy}
      submitLabel="Confirm"
      onSubmit={submit}
      onClose={dialog.onClose}
    >
      {fields.map(({ name, label, permission, bound }) => (
        <DecimalField
          key={name}
          name={name}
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
          disabled={!can(permission)}
          value={typed[name]}
          onChange={(edit) => setTyped({ ...typed, [name]: edit })}
        />
      ))}
    </FormDialog>
  );
}
