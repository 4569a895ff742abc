/*
 * Supplies the building blocks that wizard steps are put together from, from the page around them
 * to the buttons. The pieces keep no form values: text and callbacks come in as props, and the
 * caller owns the state. A submit button placed inside StepForm ends in its onSubmit, while Back,
 * the quick amounts and the choice rows report through callbacks of their own.
 */
import { ChevronRight, History } from "lucide-react";
import { type ReactNode, useEffect, useRef } from "react";
import { Link } from "react-router";
import { isTouchScreen } from "@/core/device/focus";
import { readDecimal } from "@/core/format/decimal";
import { formatTransfer } from "@/core/format/numbers";
import { Button, buttonClass } from "@/core/ui/controls/Button";
import { BackHeader } from "@/core/ui/page/BackHeader";
import { StyledPage } from "@/core/ui/page/StyledPage";
import { Tile } from "../Tile";

/** Desktop wizards group digits as the device does; phones use Indian grouping. */
export const localAmount = (amount: number): string => formatTransfer(amount, "device");

export const WizardCard = ({ children }: { children: ReactNode }) => (
  <div className="mx-auto max-w-xl p-6">
    <section className="grid grid-cols-1 gap-5 rounded-2xl border border-line bg-card p-6 shadow-card">
      {children}
    </section>
  </div>
);

interface WizardPhonePageProps {
  title: string;
  refresh: ReactNode;
  onBack?: () => void;
  children: ReactNode;
}

export const WizardPhonePage = ({ title, refresh, onBack, children }: WizardPhonePageProps) => (
  <StyledPage>
    <BackHeader title={title} right={refresh} onBack={onBack} />
    <div className="mx-auto grid w-full max-w-lg grid-cols-1 gap-4 px-4 pt-1 pb-6">{children}</div>
  </StyledPage>
);

/** One step, which begins in its first field. Enter in a field does what its main button does. */
export function StepForm({ onSubmit, children }: { onSubmit: () => void; children: ReactNode }) {
  const form = useRef<HTMLFormElement>(null);
  // Runs once per mount, so typing never pulls the focus back to the first field. On a touch
  // screen the focus would bring up the keyboard over the step, so it is left alone there. File
  // inputs are passed over.
  useEffect(() => {
    if (!isTouchScreen()) form.current?.querySelector<HTMLInputElement>("input:not([type=file])")?.focus();
  }, []);
  // With noValidate, a form with empty required fields still reaches onSubmit, where the caller's
  // checks can give their own messages instead of the browser's.
  return (
    <form
      ref={form}
      noValidate
      className="grid grid-cols-1 gap-4"
      onSubmit={(event) => {
        // Without this the browser would send the form itself and load the page anew.
        event.preventDefault();
        onSubmit();
      }}
    >
      {children}
    </form>
  );
}

export const StepHeading = ({ title, note, aside }: { title: string; note?: string; aside?: ReactNode }) => (
  <header className="flex items-start justify-between gap-3">
    <div className="min-w-0">
      <h2 className="text-base font-semibold">{title}</h2>
      {note && <p className="text-xs text-muted">{note}</p>}
    </div>
    {aside}
  </header>
);

/**
 * The last child takes the remaining width. That is the main button if one is passed, and Back
 * itself if there are no children or they render nothing.
 */
export const StepButtons = ({ onBack, children }: { onBack: () => void; children?: ReactNode }) => (
  <div className="flex gap-3 *:last:flex-1">
    <Button size="large" onClick={onBack}>
      Back
    </Button>
    {children}
  </div>
);

interface QuickAmountsProps {
  amounts: readonly number[];
  format: (amount: number) => string;
  /** The amount as typed. */
  value: string;
  onChange: (value: string) => void;
}

/**
 * Compares numbers rather than text, so a button is pressed whenever readDecimal reads its amount
 * from the field. A click hands over plain digits, "10000" for 10_000, and not the formatted
 * label, which may contain group separators.
 */
export const QuickAmounts = ({ amounts, format, value, onChange }: QuickAmountsProps) => (
  <div className="grid grid-cols-3 gap-2">
    {amounts.map((amount) => (
      <Button
        key={amount}
        aria-pressed={readDecimal(value) === amount}
        className="tabular-nums aria-pressed:border-brand aria-pressed:bg-brand/10! aria-pressed:text-brand"
        onClick={() => onChange(String(amount))}
      >
        {format(amount)}
      </Button>
    ))}
  </div>
);

interface ChoiceRowProps {
  badge: ReactNode;
  title: string;
  note: string;
  onClick: () => void;
}

/** A choice that leads to the next step. */
export const ChoiceRow = ({ badge, title, note, onClick }: ChoiceRowProps) => (
  <button
    type="button"
    onClick={onClick}
    className="flex w-full items-center gap-3 rounded-xl border border-line bg-surface p-3 text-left -outline-offset-2 transition-colors hover:border-brand"
  >
    <Tile>{badge}</Tile>
    <span className="min-w-0 flex-1">
      <span className="block text-sm font-semibold wrap-anywhere">{title}</span>
      <span className="block text-xs text-muted">{note}</span>
    </span>
    <ChevronRight aria-hidden="true" className="size-4 shrink-0 text-muted" />
  </button>
);

export const HistoryLink = ({ to, children }: { to: string; children: string }) => (
  <Link to={to} className={buttonClass({ variant: "quiet" })}>
    <History aria-hidden="true" className="size-4" />
    {children}
  </Link>
);
