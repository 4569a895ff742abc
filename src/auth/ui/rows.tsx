/*
 * Builds the phone forms from a header, grouped rows and a footer that hold no state: values come
 * in as props and changes go out through callbacks. The rows share one set of base classes, so
 * input, value and link rows line up within a group. Neither the header nor the footer shrinks,
 * which leaves a lack of height to whatever stands between them.
 */
import { ChevronLeft, ChevronRight } from "lucide-react";
import type { ComponentProps, ReactNode } from "react";
import { cx } from "@/core/ui/cx";
import { BrandLogoBadge } from "./BrandLogoBadge";
import type { BrandRecord } from "./brand";

/** The widgets of the phone forms: a grouped settings list in the colours of `.phone-form`. */

const row = "flex min-h-[46px] w-full items-center gap-3 px-4 text-base -outline-offset-2";
/** On the smallest phones the value needs the room that a short label leaves. */
const rowLabel = "shrink-0 truncate min-[375px]:w-[120px]";

/**
 * The outer columns are both 48 pixels wide, which keeps the title centred. Without `onBack` an
 * empty span fills the first one; otherwise the title would slip into that narrow column.
 */
export function FormHeader({ brand, onBack }: { brand?: BrandRecord; onBack?: () => void }) {
  return (
    <header className="grid h-12 shrink-0 grid-cols-[48px_1fr_48px] items-center border-(--form-line) border-b-[0.5px] bg-(--form-bar)">
      {onBack ? (
        <button
          type="button"
          aria-label="Back"
          onClick={onBack}
          className="grid size-12 place-items-center text-brand"
        >
          <ChevronLeft />
        </button>
      ) : (
        <span />
      )}
      <span className="flex min-w-0 items-center justify-center gap-2">
        {brand && <BrandLogoBadge brand={brand} size={26} />}
        <span className="truncate font-semibold">{brand?.APP_NAME || "Login"}</span>
      </span>
    </header>
  );
}

export function FormSectionHead({ children }: { children: ReactNode }) {
  return (
    <h2 className="px-4 pt-6 pb-1.5 text-(--form-head) text-dense uppercase leading-tight">{children}</h2>
  );
}

/**
 * The hairlines are drawn between direct children, so each row should be a child of its own and
 * not wrapped together with others.
 */
export function FormGroup({ children }: { children: ReactNode }) {
  return (
    <div className="divide-y-[0.5px] divide-(--form-line) border-(--form-line) border-y-[0.5px] bg-(--form-card)">
      {children}
    </div>
  );
}

export function FormLinkRow({ title, sub, onClick }: { title: string; sub: string; onClick: () => void }) {
  return (
    <button type="button" onClick={onClick} className={cx(row, "py-2.5 text-left active:bg-(--form-page)")}>
      <span className="flex-1">
        {title}
        <span className="block text-(--form-sub) text-dense leading-snug">{sub}</span>
      </span>
      <ChevronRight className="size-5 shrink-0 text-(--form-line)" />
    </button>
  );
}

interface FormInputRowProps extends Omit<ComponentProps<"input">, "onChange" | "value"> {
  label: string;
  value: string;
  onChange: (value: string) => void;
  /** Shows the typed text in the brand's colour. */
  accent?: boolean;
  /**
   * Stands outside the label, so a tap on it does not focus the input.
   */
  trailing?: ReactNode;
}

/** A tap anywhere on the row focuses its input. */
export function FormInputRow({ label, onChange, accent, trailing, ...input }: FormInputRowProps) {
  // The label's negative margin cancels the row's padding, so that the edges of the row belong to
  // the tap area too. `onChange` and `className` follow the spread and therefore win over a
  // `className` from the caller.
  return (
    <div className={cx(row, "focus-within:bg-brand/5")}>
      <label className="-mx-4 flex h-[46px] min-w-0 flex-1 items-center gap-3 px-4">
        <span className={rowLabel}>{label}</span>
        <input
          {...input}
          onChange={(event) => onChange(event.target.value)}
          className={cx(
            "h-full w-full min-w-0 flex-1 bg-transparent text-right outline-none",
            accent && (input.value ? "text-brand" : "text-(--form-placeholder)"),
          )}
        />
      </label>
      {trailing}
    </div>
  );
}

interface FormValueRowProps {
  label: string;
  value?: string;
  trailing?: ReactNode;
  /** Makes the row a button. */
  onClick?: () => void;
}

export function FormValueRow({ label, value, trailing, onClick }: FormValueRowProps) {
  // A row without `onClick` stays a plain div and gets no button attributes. With it,
  // `type="button"` keeps a tap from submitting a surrounding form, and a chevron appears unless
  // `trailing` takes its place.
  const Row = onClick ? "button" : "div";
  return (
    <Row {...(onClick && { type: "button", onClick })} className={cx(row, "text-left")}>
      <span className={rowLabel}>{label}</span>
      <span className="min-w-0 flex-1 truncate text-right text-(--form-sub)">{value}</span>
      {trailing ?? (onClick && <ChevronRight className="-ml-1 size-5 shrink-0 text-(--form-line)" />)}
    </Row>
  );
}

export function FormFooter({ children }: { children: ReactNode }) {
  return (
    <footer className="grid shrink-0 gap-3 border-(--form-line) border-t-[0.5px] bg-(--form-bar) px-4 pt-3 pb-4">
      {children}
    </footer>
  );
}
