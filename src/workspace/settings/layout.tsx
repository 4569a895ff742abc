/*
 * Presentational pieces for settings views: a card frame, a titled section, an edit button and a
 * row with a label and its value. They keep no state and load nothing; texts and handlers come in
 * as props, and a press goes straight to the handler given.
 */
import type { LucideIcon } from "lucide-react";
import type { ReactNode } from "react";
import { Button } from "@/core/ui/controls/Button";
import { cx } from "@/core/ui/cx";

export const SettingsCard = ({ className, children }: { className?: string; children: ReactNode }) => (
  <div
    className={cx(
      "relative min-w-0 divide-y divide-line rounded-xl border border-line bg-card *:px-4 *:py-3 lg:overflow-y-auto",
      className,
    )}
  >
    {children}
  </div>
);

interface SectionProps {
  title: string;
  icon: LucideIcon;
  children: ReactNode;
}

export const Section = ({ title, icon: Icon, children }: SectionProps) => (
  <section aria-label={title}>
    <h3 className="mb-2 flex items-center gap-2 font-semibold text-sm">
      <Icon aria-hidden="true" className="size-4 text-brand" />
      {title}
    </h3>
    {children}
  </section>
);

interface EditButtonProps {
  subject: string;
  busy?: boolean;
  onClick: () => void;
}

/**
 * The caption is the same in every row, so the accessible name carries the subject: CREDIT BALANCE
 * gives "Edit CREDIT BALANCE".
 */
export const EditButton = ({ subject, ...button }: EditButtonProps) => (
  <Button size="small" variant="quiet" className="-mr-2" aria-label={`Edit ${subject}`} {...button}>
    EDIT
  </Button>
);

interface ValueRowProps {
  label: string;
  value: string;
  onEdit?: () => void;
}

/**
 * Renders a dt and a dd, so it belongs inside a dl. Without onEdit the button is left out but its
 * fixed-width slot stays, which keeps values aligned across rows.
 */
export const ValueRow = ({ label, value, onEdit }: ValueRowProps) => (
  <div className="flex min-h-10 items-center gap-2 lg:min-h-9">
    <dt className="flex-1 font-medium text-muted text-xs">{label}</dt>
    <dd className="flex min-w-0 items-center justify-end gap-1">
      <span className="wrap-anywhere py-1 text-right font-semibold text-sm tabular-nums">{value}</span>
      <span className="flex w-12 shrink-0 justify-end lg:w-10">
        {onEdit && <EditButton subject={label} onClick={onEdit} />}
      </span>
    </dd>
  </div>
);
