/*
 * Lays out the pane's scrolling body, heading, footer and read-only values; body and footer belong
 * in a flex column of limited height.
 */
import type { ReactNode } from "react";
import { Field } from "@/core/ui/fields/Field";

/** The right pane of the sign-in window: a scrolling body above a fixed footer. */

export function WindowBody({ children }: { children: ReactNode }) {
  // Without `min-h-0` the body would not shrink below its content, and would push the footer out
  // instead of scrolling.
  return <div className="min-h-0 flex-1 overflow-y-auto px-8 pt-6 pb-3">{children}</div>;
}

export function WindowHeading({ title, children }: { title: string; children: ReactNode }) {
  return (
    <div className="mb-5">
      <h1 className="font-semibold text-xl">{title}</h1>
      <p className="mt-1 text-(--form-sub) text-sm">{children}</p>
    </div>
  );
}

export function WindowFooter({ children }: { children: ReactNode }) {
  return (
    <footer className="flex shrink-0 items-center justify-between gap-4 border-(--form-line) border-t px-8 py-4">
      {children}
    </footer>
  );
}

/**
 * The id from `Field` goes on an `output`, an element that a label can refer to, unlike a span.
 */
export function ReadOnlyField({ label, value }: { label: string; value: string }) {
  return (
    <Field label={label} className="min-w-max! flex-1">
      {({ id }) => (
        <output
          id={id}
          className="block truncate border border-line border-dashed bg-(--form-soft) px-3 text-muted text-sm leading-9"
        >
          {value}
        </output>
      )}
    </Field>
  );
}
