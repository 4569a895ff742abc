/*
 * Lets a user enter a bank account, for a chosen master where the session has levels to choose
 * from, and sends it to the backend. The page component holds the cascade of parent accounts, the
 * entry and the success flag, because these must outlive the form when the success panel takes its
 * place. The form checks the cascade first and its own fields second, then submits and reports
 * success upwards. The panel then leads on to the list of bank accounts.
 */
import { ArrowLeft } from "lucide-react";
import { type SyntheticEvent, useState } from "react";
import { flushSync } from "react-dom";
import { useNavigate } from "react-router";
import { LEVEL } from "@/core/accounts/levels";
import { ParentAccountPicker } from "@/core/accounts/ParentAccountPicker";
import { type CascadeStep, STILL_LOADING, useParentCascade } from "@/core/accounts/useParentCascade";
import { type Entry, useEntry } from "@/core/api/entry";
import { useSubmit } from "@/core/api/submit";
import { getSession, useSession } from "@/core/session/session";
import { useIsNarrow } from "@/core/ui/breakpoints";
import { Button } from "@/core/ui/controls/Button";
import { Card } from "@/core/ui/display/Card";
import { PasswordField } from "@/core/ui/fields/PasswordField";
import { Select } from "@/core/ui/fields/Select";
import { TextField } from "@/core/ui/fields/TextField";
import { Page, PageBody } from "@/core/ui/page/Page";
import { ACCOUNT_TYPES, digitsOnly, IN_CAPITALS } from "../bank-details";
import { SuccessPanel } from "../SuccessPanel";
import { CONNECTION_ERROR } from "../texts";
import { createBankAccount } from "./actions";
import { type BankForm, type BankFormErrors, checkBankForm, EMPTY_BANK_FORM } from "./bank-form";

/**
 * Keyed by the `key` of a cascade step. Both lookups have a fallback, so a level missing here
 * still gets a label but an empty message.
 */
const PICKERS: Record<string, { label: string; missing: string }> = {
  admin: { label: "Parent Admin", missing: "Please select a parent Admin." },
  super: { label: "Target Super", missing: "Please select a target Super." },
  master: { label: "Master Target", missing: "Please select a target Master." },
};

export default function AddBankAccount() {
  const navigate = useNavigate();
  const isNarrow = useIsNarrow();
  const cascade = useParentCascade({ lowest: "master", sendsAdminId: true });
  // Held above NewBankForm, since the success check below has to compare its value.
  const entry = useEntry(EMPTY_BANK_FORM, cascade.ids.master);
  // True after a successful save, but the panel also needs the entry to be the very
  // EMPTY_BANK_FORM object. Every edit makes a new object, so even text that was typed and deleted
  // again counts as a new entry and keeps the form open.
  const [isAdded, setAdded] = useState(false);
  // Shared by Cancel, the back button and the end of the success panel.
  const openList = () => navigate("/BankAccount");
  // Whoever has begun to enter another bank meanwhile goes on with it.
  if (isAdded && entry.value === EMPTY_BANK_FORM) {
    return (
      <SuccessPanel title="Bank Account Added!" duration={1800} onEnd={openList}>
        Your payment account has been successfully configured and linked to your profile.
      </SuccessPanel>
    );
  }
  return (
    <Page
      title={isNarrow ? "Add Bank" : "Add Payment & Settlement Details"}
      subtitle={!isNarrow && "Configure your settlement bank accounts, digital wallets, and UPI IDs"}
      actions={
        !isNarrow && (
          <Button icon={<ArrowLeft className="size-4" />} onClick={openList}>
            Back to Accounts
          </Button>
        )
      }
    >
      <NewBankForm cascade={cascade} entry={entry} onCancel={openList} setAdded={setAdded} />
    </Page>
  );
}

interface NewBankFormProps {
  cascade: ReturnType<typeof useParentCascade>;
  entry: Entry<BankForm>;
  onCancel: () => void;
  setAdded: (isAdded: boolean) => void;
}

function NewBankForm({ cascade: { steps, ids, isLoading }, entry, onCancel, setAdded }: NewBankFormProps) {
  // A view-only session can open the form but gets no Save button.
  const viewOnly = useSession((session) => session.viewOnly);
  const { value: form, set: setForm } = entry;
  const [errors, setErrors] = useState<BankFormErrors>({});
  const [submit, isSaving, refuse] = useSubmit("new-bank");

  // Builds the props that tie a text field to its key in the form. `clean` runs before the text is
  // stored, so digitsOnly turns "12-34 56" into "123456". A prop written after the spread wins, as
  // the password field's autoComplete does. The account type is excluded because its Select has no
  // error and takes its value directly.
  const field = (name: Exclude<keyof BankForm, "accountType">, clean = (typed: string) => typed) => ({
    value: form[name],
    error: errors[name],
    autoComplete: "off",
    onChange(typed: string) {
      setForm({ ...form, [name]: clean(typed) });
      // Only the edited field loses its message; the others keep theirs until the next submit.
      setErrors({ ...errors, [name]: undefined });
    },
  });

  // The order of the checks matters: while the cascade loads, its steps can't be judged, and an
  // owner must be chosen before the fields are looked at. Each failed check returns before
  // anything is sent.
  async function submitBankAccount(event: SyntheticEvent<HTMLFormElement>) {
    // Without this the browser would submit the form itself and reload the page.
    event.preventDefault();
    if (isLoading) return refuse(STILL_LOADING);
    // Finds the first gap only. With an admin chosen but no super and no master, the message asks
    // for the super, on which the master list depends.
    const unchosen = steps.find(({ value }) => !value);
    if (unchosen) return refuse(PICKERS[unchosen.key]?.missing ?? "", unchosen.key);
    const found = checkBankForm(form);
    // React would otherwise render the errors after this handler, and the query below would not
    // find the fields just marked invalid.
    flushSync(() => setErrors(found));
    // Looks at the messages and not at the keys, since a key may be present with the value
    // undefined.
    if (Object.values(found).some(Boolean)) {
      // It may be scrolled away: the button is at the end of a long form.
      event.currentTarget.querySelector<HTMLElement>("[aria-invalid=true]")?.focus();
      return;
    }
    // The last step is the lowest level. It is undefined when the session has no steps, and the
    // account is then described with the session's own username.
    const master = steps.at(-1);
    // Used only in the description of the action; the request itself gets `ids`.
    const owner = master?.list.data?.find(({ id }) => id === master.value)?.username ?? getSession().username;
    // The flag may still be true from an earlier bank whose panel was held back by new typing.
    // Left that way, it could show the panel for this bank before its result is known.
    setAdded(false);
    // The callback uses the form and ids of the render in which Save was pressed, so typing during
    // the request does not change what is sent.
    const { status } = await submit(() => createBankAccount(form, ids), {
      what: `Add ${form.bankName} ${form.accountNumber} for ${owner}`,
      where: "the bank accounts",
      entry,
      done: "Bank account created successfully!",
      refused: "Failed to create bank account",
      network: CONNECTION_ERROR,
    });
    // Any status other than "done" keeps the form on screen.
    setAdded(status === "done");
  }

  // noValidate turns off the browser's own messages for required fields, so that submitBankAccount
  // runs and shows the ones from checkBankForm.
  return (
    <form noValidate onSubmit={submitBankAccount} className="mx-auto w-full max-w-3xl">
      <PageBody>
        {steps.length > 0 && (
          <Card title="Hierarchy Target Assignment">
            <div className="grid gap-4 sm:auto-cols-fr sm:grid-flow-col">
              {steps.map((step) => (
                <OwnerPicker key={step.key} step={step} />
              ))}
            </div>
          </Card>
        )}
        <Card title="Core Bank Account Details">
          <div className="grid gap-4 sm:grid-cols-2">
            <TextField
              required
              label="Account Name"
              placeholder="Enter Full Account Name"
              {...field("accountName")}
            />
            <TextField
              required
              label="Account Number"
              inputMode="numeric"
              placeholder="9-18 Digits Account No"
              {...field("accountNumber", digitsOnly)}
            />
            <TextField
              required
              label="IFSC Code"
              placeholder="11 Digits IFSC"
              className={IN_CAPITALS}
              {...field("ifscCode")}
            />
            <Select
              label="Account Type"
              options={ACCOUNT_TYPES}
              value={form.accountType}
              onChange={(accountType) => setForm({ ...form, accountType })}
            />
            <TextField
              required
              label="Bank Name"
              placeholder="Enter Bank Name (e.g. HDFC Bank)"
              className="sm:col-span-2"
              {...field("bankName")}
            />
          </div>
        </Card>
        <Card title="Digital UPI Gateways">
          <div className="grid gap-4 sm:grid-cols-2">
            <TextField
              label="UPI ID (Optional)"
              placeholder="username@upi"
              autoCapitalize="off"
              {...field("upiId")}
            />
            <TextField
              label="QR Display Name (Optional)"
              placeholder="Display Name on QR Code"
              {...field("qrName")}
            />
          </div>
        </Card>
        <Card title="Action Authorization">
          <PasswordField
            required
            label="Transaction Password"
            placeholder="••••••••"
            hint="Enter security password to authorize bank account linkage."
            className="sm:max-w-sm"
            {...field("tpassword")}
            autoComplete="one-time-code"
          />
        </Card>
        <div className="flex justify-end gap-3 max-sm:*:flex-1">
          <Button onClick={onCancel}>Cancel</Button>
          {!viewOnly && (
            <Button type="submit" variant="primary" busy={isSaving}>
              {isSaving ? "Saving Details..." : "Save Details"}
            </Button>
          )}
        </div>
      </PageBody>
    </form>
  );
}

/**
 * Draws one level of the cascade. The same text serves as placeholder and as the entry that clears
 * the choice. While a higher level is unchosen, the picker names that level instead.
 */
function OwnerPicker({ step }: { step: CascadeStep }) {
  const { word } = LEVEL[step.key];
  const choose = `Choose ${word} Account`;
  return (
    <ParentAccountPicker
      required
      step={step}
      label={PICKERS[step.key]?.label ?? word}
      placeholder={choose}
      clearLabel={choose}
      waitingMessage={step.waitsFor && `Select ${step.waitsFor.word} first`}
      loadingMessage={`Fetching ${word}s...`}
    />
  );
}
