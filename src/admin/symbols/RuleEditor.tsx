/*
 * Runs the dialog that changes one symbol's trading terms for one account. A form definition says
 * which fields there are; their values are the opening terms overlaid with what the user has
 * entered. Saving checks the fields, keeps only real changes, reads the present terms again and
 * passes both on to be saved. The dialog closes without a request when nothing was changed.
 */
import { useState } from "react";
import { useSubmit } from "@/core/api/submit";
import { FormDialog } from "@/core/overlay/FormDialog";
import { useCloseWhenSent } from "@/core/overlay/useCloseWhenSent";
import { text } from "@/core/read";
import { Select } from "@/core/ui/fields/Select";
import { TextField } from "@/core/ui/fields/TextField";
import { lockOf, nameOf, readTermsNow, saveRule, type TermsTarget } from "./actions";
import { contractOf, type SymbolParams, termToSend } from "./rows";
import {
  changeOf,
  hasValue,
  mapTerms,
  offOn,
  STATUS_FIELD,
  TERMS,
  type TermField,
  type Terms,
  termProblem,
} from "./terms";

export interface RuleForm {
  /**
   * Their order is that of the grid, of the search for the first invalid field and of the message
   * about the changes.
   */
  fields: readonly TermField[];
  /** Refuses quantities that are no numbers; otherwise the backend judges them. */
  checksQuantities: boolean;
}

const COMMON: TermField[] = [
  { key: "min_qty", label: "Min Qty" },
  { key: "qty_per_order", label: "Max Qty / Order" },
  { key: "total_quantity", label: "Total Quantity Max" },
  { key: "lot_size", label: "Lot Size", placeholder: "1" },
  { key: "margin", label: "Margin Requirement" },
  { key: "margin_buy", label: "Margin Buy", placeholder: "0" },
  { key: "margin_sell", label: "Margin Sell", placeholder: "0" },
  { key: "block", label: "Block Symbol", choices: offOn("0 (Normal Trading)", "1 (Blocked)") },
  { key: "allow", label: "Allow Symbol", choices: offOn("0 (Normal)", "1 (Explicitly Allowed)") },
];
/**
 * Kept apart from the common fields because the `own` form puts the status field before it.
 */
const ONLY_SQ: TermField = {
  key: "only_sq",
  label: "Only SQ",
  choices: offOn("0 (Normal Trading)", "1 (Square-Off Only)"),
};

/**
 * `satisfies` checks each entry against `RuleForm` and still leaves the names `own`, `staff` and
 * `client` known to the compiler.
 */
export const RULE_FORMS = {
  own: {
    fields: [
      ...COMMON,
      STATUS_FIELD,
      ONLY_SQ,
      { key: "only_sq_day", label: "Only SQ Day", placeholder: "0" },
    ],
    checksQuantities: false,
  },
  staff: { fields: [...COMMON, ONLY_SQ], checksQuantities: true },
  client: {
    fields: [...COMMON, ONLY_SQ, { key: "brokerage", label: "Brokerage", placeholder: "0" }],
    checksQuantities: true,
  },
} satisfies Record<string, RuleForm>;

/**
 * A switch takes the value that would be sent. Other terms take the first that has a value, the
 * account's own or the listed one, and are empty if neither has.
 */
const initialValues = (row: SymbolParams): Terms =>
  mapTerms((key) =>
    TERMS[key].kind === "switch"
      ? termToSend(row, key)
      : ([row.terms[key], row.listed[key]].find(hasValue) ?? ""),
  );

/** In the words of the form: "Margin Buy 500, Only SQ 0 (Normal Trading)". */
const describeChanges = (fields: readonly TermField[], changes: Partial<Terms>): string =>
  fields
    .filter(({ key }) => key in changes)
    .map(({ key, label, choices }) => {
      const value = text(changes[key]);
      // Terms without choices, and values that match none, are written as they are.
      return `${label} ${choices?.find((choice) => choice.value === value)?.label ?? value}`;
    })
    .join(", ");

interface RuleEditorProps {
  form: RuleForm;
  target: TermsTarget;
  row: SymbolParams;
  onSaved: () => unknown;
  onClose: () => void;
}

/** Edits the terms of one symbol for one account. It is open while mounted. */
export function RuleEditor({ form, target, row, onSaved, onClose }: RuleEditorProps) {
  /** The terms when the dialog was opened, or as the user has saved them since. */
  const [opened, setOpened] = useState(() => initialValues(row));
  // Holds only touched fields; an absent key leaves the opening value in force.
  const [entered, setEntered] = useState<Partial<Terms>>({});
  // Entries win over the opening terms. An emptied field is an entry too, so it shows empty, with
  // the old value as its placeholder.
  const values = { ...opened, ...entered };
  // `EditTermsButton` uses the same lock, which is how the symbol's button turns busy during this
  // save.
  const [submit, isSaving, refuse] = useSubmit(lockOf(target, row));
  const closeWhenSent = useCloseWhenSent(onClose, entered);
  const problemOf = ({ key }: TermField) => termProblem(key, values[key], form.checksQuantities);

  const save = async () => {
    const invalid = form.fields.find(problemOf);
    // Reports one problem at a time, and passes the key of the field along with the text.
    if (invalid) return refuse(`${invalid.label}: ${problemOf(invalid)}`, invalid.key);
    // An emptied field changes nothing.
    const isChange = ([key, value]: [string, Terms[keyof Terms]]) =>
      hasValue(value) && text(value) !== text(opened[key as keyof Terms]);
    // With `min_qty` "5" and `margin` "500" at opening, entering "10" and again "500" leaves just
    // `min_qty` "10".
    const changes: Partial<Terms> = Object.fromEntries(Object.entries(entered).filter(isChange));
    const details = describeChanges(form.fields, changes);
    // During an earlier save an unchanged form does not close here but goes on to `submit`.
    if (!details && !isSaving) return onClose();
    // The terms are read inside the submitted step, so they are fetched for this save and not
    // taken from the time of opening. `readTermsNow` resolves to a function that finds those of
    // the row.
    const send = async () => {
      const answer = await saveRule(target, (await readTermsNow(target))(row), changes);
      // Reached only if the save did not throw. Should the dialog stay open, the saved values are
      // the new basis, and submitting them again is no change.
      setOpened({ ...opened, ...changes });
      return answer;
    };
    const close = closeWhenSent();
    const { status } = await submit(send, {
      what: `Set ${nameOf(target, row)}: ${details}`,
      where: `the symbols of ${target.username}`,
      done: () => "User symbol configuration updated successfully",
      refused: "Execution verification failed",
      network: "Failed to connect to market configuration server gateway",
      reload: onSaved,
    });
    // Any other status leaves the dialog open with the entries in place.
    if (status === "done" || status === "unknown") close();
  };

  return (
    <FormDialog
      open
      onClose={onClose}
      title="User Script Configuration"
      subtitle={`${contractOf(row)} (${target.segment.exchangeLabel})`}
      className="max-w-lg"
      busy={isSaving}
      onSubmit={save}
      submitLabel="Save Configuration"
      busyLabel="Saving..."
    >
      <div className="grid grid-cols-2 gap-3">
        {form.fields.map((field) => {
          const { key, label, placeholder, choices } = field;
          const onChange = (value: string) => setEntered({ ...entered, ...changeOf(key, value) });
          const control = { label, value: text(values[key]), onChange };
          // Choices make a select, all else a text field. In the client form the brokerage is the
          // eleventh field and would stand alone in the two-column grid, so it spans both.
          return choices ? (
            <Select key={key} {...control} options={choices} className="max-[440px]:col-span-2" />
          ) : (
            <TextField
              key={key}
              {...control}
              name={key}
              // What stays when the field is emptied.
              placeholder={text(opened[key]) || placeholder}
              inputMode={TERMS[key].kind === "quantity" ? "decimal" : undefined}
              autoComplete="off"
              error={problemOf(field)}
              className={key === "brokerage" ? "col-span-2" : undefined}
            />
          );
        })}
      </div>
    </FormDialog>
  );
}
