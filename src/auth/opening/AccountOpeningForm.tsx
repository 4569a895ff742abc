import type { ComponentPropsWithoutRef, ReactNode } from "react";
import { Button } from "@/core/ui/controls/Button";
import { Switch } from "@/core/ui/controls/Switch";
import { cx } from "@/core/ui/cx";
import { Select } from "@/core/ui/fields/Select";
import { TextField } from "@/core/ui/fields/TextField";
import { FormFooter, FormGroup, FormHeader, FormInputRow, FormSectionHead, FormValueRow } from "../ui/rows";
import { PrivacyLink, TermsLine, TermsLink } from "../ui/TermsLine";
import { ReadOnlyField, WindowBody, WindowFooter, WindowHeading } from "../ui/window";
import {
  accountType,
  type Currency,
  DEMO_DEPOSIT_CHOICES,
  formatDepositAmount,
  isTooYoung,
  latestBirthDate,
  serverOf,
} from "./account";
import { type AccountOpening, type AccountOpeningProps, useAccountOpening } from "./useAccountOpening";

interface AccountOpeningFormProps extends AccountOpeningProps {
  isWide: boolean;
  onBack: () => void;
}

export default function AccountOpeningForm({ isWide, onBack, ...props }: AccountOpeningFormProps) {
  const opening = useAccountOpening(props);
  return isWide ? (
    <WindowForm {...props} opening={opening} />
  ) : (
    <PhoneForm {...props} opening={opening} onBack={onBack} />
  );
}

type FormProps = AccountOpeningProps & { opening: AccountOpening };
type InputName = "first_name" | "last_name" | "dob" | "mobile" | "email";

const INPUTS: Record<InputName, ComponentPropsWithoutRef<"input"> & { label: string }> = {
  first_name: { label: "First Name", placeholder: "enter first name", autoComplete: "given-name" },
  last_name: { label: "Last Name", placeholder: "enter last name", autoComplete: "family-name" },
  dob: { label: "Date of Birth", type: "date", autoComplete: "bday" },
  mobile: { label: "Mobile", placeholder: "enter mobile", type: "tel", autoComplete: "tel" },
  email: {
    label: "Email",
    placeholder: "enter email",
    type: "email",
    autoComplete: "email",
    autoCapitalize: "none",
    autoCorrect: "off",
  },
};

const CODE_INPUT = {
  label: "OTP",
  placeholder: "enter OTP",
  inputMode: "numeric",
  autoComplete: "one-time-code",
} as const;

/** The input props of one field, for the desktop and the phone form. */
function inputOf({ fields, set }: AccountOpening, name: InputName) {
  return {
    ...INPUTS[name],
    max: name === "dob" ? latestBirthDate() : undefined,
    name,
    value: fields[name],
    onChange: (value: string) => set({ [name]: value }),
  };
}

const AGE_HINT = "You must be at least 18 years old";

function SendCodeButton({ opening, waitLabel }: { opening: AccountOpening; waitLabel: string }) {
  const { wait, codeSentTo, canSend, sendCode } = opening;
  return (
    <Button
      variant="quiet"
      disabled={!canSend}
      onClick={sendCode}
      className={cx("px-2.5! tabular-nums lg:h-[38px]!", codeSentTo ? "bg-buy/15 text-buy!" : "bg-brand/10")}
    >
      {wait > 0 ? waitLabel : codeSentTo ? "Resend" : "Verify"}
    </Button>
  );
}

function RegisterButton({ opening, kind, wide }: FormProps & { wide?: boolean }) {
  const busyLabel = kind === "real" ? "Please wait…" : "Opening demo account…";
  return (
    <Button
      variant="primary"
      size="large"
      wide={wide}
      busy={opening.isBusy}
      disabled={!opening.canOpen}
      onClick={opening.open}
    >
      {opening.isBusy ? busyLabel : "Register"}
    </Button>
  );
}

function PhoneForm(props: FormProps & { onBack: () => void }) {
  const { kind, brand, opening, onBack } = props;
  const { fields, codeSentTo } = opening;
  return (
    <>
      <FormHeader brand={brand.record} onBack={onBack} />
      <div className="min-h-0 flex-1 overflow-y-auto bg-(--form-page) pb-6">
        <FormSectionHead>Personal Information</FormSectionHead>
        <FormGroup>
          <FormInputRow {...inputOf(opening, "first_name")} accent />
          <FormInputRow {...inputOf(opening, "last_name")} accent />
          <FormInputRow {...inputOf(opening, "dob")} accent />
        </FormGroup>
        <Note isWrong={isTooYoung(fields.dob)}>{AGE_HINT}</Note>
        <FormGroup>
          <FormInputRow
            {...inputOf(opening, "mobile")}
            accent
            trailing={kind === "real" && <SendCodeButton opening={opening} waitLabel={`${opening.wait}s`} />}
          />
          {codeSentTo && (
            <FormInputRow
              {...CODE_INPUT}
              ref={opening.codeField}
              autoFocus={opening.isCodeJustSent}
              accent
              value={opening.code}
              onChange={opening.setCode}
            />
          )}
          <FormInputRow {...inputOf(opening, "email")} accent />
        </FormGroup>
        {codeSentTo && <Note>OTP sent to {codeSentTo}. Enter it to open the account.</Note>}
        <FormSectionHead>Account Information</FormSectionHead>
        <FormGroup>
          <FormValueRow label="Use hedge" value="not available" trailing={<HedgeSwitch />} />
          <FormValueRow label="Server" value={serverOf(kind, brand.record.SERVER)} />
          {kind === "real" ? (
            <FormValueRow label="Account Type" value={accountType({ kind })} />
          ) : (
            <>
              <FormValueRow label="Account Type" trailing={<CurrencyChoice opening={opening} />} />
              <FormValueRow label="Deposit" trailing={<DepositChoice opening={opening} />} />
            </>
          )}
        </FormGroup>
        <div className="h-6" />
        <FormGroup>
          <FormValueRow label="Accept" trailing={<AcceptSwitch opening={opening} />} />
        </FormGroup>
        <Note>
          By enabling "Accept" you agree with the <TermsLink>terms and conditions</TermsLink> for opening an
          account and the <PrivacyLink>data protection policy</PrivacyLink>.
        </Note>
      </div>
      <FormFooter>
        <RegisterButton {...props} wide />
      </FormFooter>
    </>
  );
}

function WindowForm(props: FormProps) {
  const { kind, brand, opening } = props;
  const { fields, codeSentTo } = opening;
  const isYoung = isTooYoung(fields.dob);
  return (
    <>
      <WindowBody>
        <WindowHeading title={kind === "real" ? "Open Real account" : "Open Demo account"}>
          {kind === "real"
            ? "Verify your mobile with an OTP. The account is opened under the broker's active master."
            : "Open an account to learn trading and test your strategies."}
        </WindowHeading>
        <Caption>Personal Information</Caption>
        <div className="mb-4 grid grid-cols-2 gap-x-5 gap-y-3">
          <TextField {...inputOf(opening, "first_name")} autoFocus />
          <TextField {...inputOf(opening, "last_name")} />
          <TextField {...inputOf(opening, "dob")} hint={AGE_HINT} error={isYoung ? AGE_HINT : undefined} />
          <TextField {...inputOf(opening, "email")} />
          <div className="flex items-end gap-2 self-start">
            <TextField {...inputOf(opening, "mobile")} className="flex-1" />
            {kind === "real" && <SendCodeButton opening={opening} waitLabel={`Resend (${opening.wait}s)`} />}
          </div>
          {codeSentTo && (
            <TextField
              {...CODE_INPUT}
              ref={opening.codeField}
              autoFocus={opening.isCodeJustSent}
              value={opening.code}
              onChange={opening.setCode}
              hint={`OTP sent to ${codeSentTo}.`}
            />
          )}
        </div>
        <Caption>Account Information</Caption>
        <div className="flex flex-wrap items-end gap-x-2.5 gap-y-3">
          <ReadOnlyField label="Server" value={serverOf(kind, brand.record.SERVER)} />
          {kind === "real" ? (
            <ReadOnlyField label="Account Type" value={accountType({ kind })} />
          ) : (
            <>
              <CurrencyChoice opening={opening} isLabelled />
              <DepositChoice opening={opening} isLabelled />
            </>
          )}
          <div className="grid shrink-0 gap-1.5 text-muted text-xs">
            <span className="font-medium">Use hedge</span>
            <div className="flex h-[38px] items-center gap-2">
              not available
              <HedgeSwitch />
            </div>
          </div>
        </div>
      </WindowBody>
      <div className="flex shrink-0 items-center gap-4 border-(--form-line) border-t px-8 py-2 text-sm">
        <p className="flex-1">
          <b>Accept</b>
          {"\u00a0 "}I agree with the <TermsLink>terms and conditions</TermsLink> and the{" "}
          <PrivacyLink>data protection policy</PrivacyLink>
        </p>
        <AcceptSwitch opening={opening} />
      </div>
      <WindowFooter>
        <TermsLine lead="Switch on Accept, then Register." />
        <RegisterButton {...props} />
      </WindowFooter>
    </>
  );
}

function Note({ isWrong, children }: { isWrong?: boolean; children: ReactNode }) {
  return (
    <p
      className={cx(
        "px-4 pt-2 pb-5 text-dense leading-snug",
        isWrong ? "text-[#e0413a]" : "text-(--form-sub)",
      )}
    >
      {children}
    </p>
  );
}

function Caption({ children }: { children: ReactNode }) {
  return <h2 className="mb-3 font-semibold text-sm">{children}</h2>;
}

const HedgeSwitch = () => (
  <Switch label="Use hedge" labelHidden disabled checked={false} onChange={() => {}} />
);

const AcceptSwitch = ({ opening }: { opening: AccountOpening }) => (
  <Switch label="Accept the terms" labelHidden checked={opening.isAccepted} onChange={opening.setAccepted} />
);

interface ChoiceProps {
  opening: AccountOpening;
  /** Shows a label above the select; otherwise the surrounding row labels it. */
  isLabelled?: boolean;
}

const CurrencyChoice = ({ opening, isLabelled }: ChoiceProps) => (
  <Select<Currency>
    label={isLabelled ? "Account Type" : "Account currency"}
    labelHidden={!isLabelled}
    className={isLabelled ? "shrink-0" : undefined}
    value={opening.fields.currency}
    onChange={opening.chooseCurrency}
    options={[
      { value: "INR", label: "Demo · INR" },
      { value: "USD", label: "Demo · USD" },
    ]}
  />
);

const DepositChoice = ({ opening: { fields, set }, isLabelled }: ChoiceProps) => (
  <Select
    label="Deposit"
    labelHidden={!isLabelled}
    className={isLabelled ? "shrink-0" : undefined}
    value={String(fields.deposit)}
    onChange={(deposit) => set({ deposit })}
    options={DEMO_DEPOSIT_CHOICES[fields.currency].map((amount) => ({
      value: String(amount),
      label: formatDepositAmount(amount, fields.currency),
    }))}
  />
);
