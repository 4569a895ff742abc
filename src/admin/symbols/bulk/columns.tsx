/*
 * Builds the columns of the bulk editing table: a pinned name, one editable column for each given
 * field, and a button that reverts the row. The cells share one draft store and find their row's
 * edits by its key. A keystroke is turned into a term, merged into the edits by withChanges and
 * read back through currentTerm, which prefers an edited term to the loaded one. A cell itself
 * holds nothing but the text being typed.
 */
import { Undo2 } from "lucide-react";
import { useState } from "react";
import { useStore } from "zustand";
import { useSubmit } from "@/core/api/submit";
import { readDecimal, textWithFigures } from "@/core/format/decimal";
import { text } from "@/core/read";
import type { Column } from "@/core/table/columns";
import { toast } from "@/core/toast";
import { IconButton } from "@/core/ui/controls/IconButton";
import { contractOf, coveredExpiries, type SymbolParams } from "../rows";
import { changeOf, NO_LIMIT, TERMS, type Term, type TermField, type TermKey, termProblem } from "../terms";
import { changeDraft, type Draft } from "./draft";
import { currentTerm, withChanges, withoutRows } from "./edits";

interface CellProps {
  draft: Draft;
  row: SymbolParams;
}

const CONTROL =
  "h-9 w-full rounded-md border border-line bg-surface px-2 text-base tabular-nums outline-none placeholder:text-muted/70 focus:border-brand focus:ring-2 focus:ring-brand/20 aria-invalid:border-sell aria-invalid:text-sell lg:h-8 lg:text-dense";

/** What a cell's text stands for. A text that is no number is kept, so that saving can refuse it. */
const termOf = (key: TermKey, typed: string): Term =>
  TERMS[key].kind === "amount"
    ? (textWithFigures(typed) ?? typed)
    : (readDecimal(typed.trim() || "0") ?? typed);

/**
 * Shows a select for a field with choices and a text input for the others. Both write through the
 * same `change`, so marking and unmarking work alike.
 */
function TermCell({ draft, row, field }: CellProps & { field: TermField }) {
  const { key, label, placeholder, choices } = field;
  // The selector returns just this cell's term, so an edit to another cell leaves the result equal
  // and does not render this one again.
  const term = useStore(draft, ({ edits }) => currentTerm(edits, row, key));
  // What is typed stays as it is until the field is left, so that "" and "2." do not snap to "0" and "2".
  const [typed, setTyped] = useState<string>();
  // This checks the loaded term too, whereas editProblem looks at edited terms alone. A cell can
  // therefore be flagged in a row that has no mark.
  const problem = termProblem(key, term, true);
  const name = `${label} of ${contractOf(row)}`;
  const change = (value: string) =>
    changeDraft(draft, (edits) =>
      withChanges(edits, [row], () => changeOf(key, termOf(key, value)), {
        // The loaded value, typed back during a save, is the next change.
        keepMarks: draft.getState().isSaving,
      }),
    );

  // The hooks stand above this return because React needs the same ones on every render. In the
  // select only the number 1 counts as on; currentTerm has already turned a switch's text into a
  // number.
  if (choices) {
    return (
      <select
        aria-label={name}
        value={term === 1 ? "1" : "0"}
        onChange={(event) => change(event.target.value)}
        className={`${CONTROL} select-arrow cursor-pointer appearance-none`}
      >
        {choices.map((choice) => (
          <option key={choice.value} value={choice.value}>
            {choice.label}
          </option>
        ))}
      </select>
    );
  }
  // A term without a limit appears as the placeholder of an empty input, so a figure can be typed
  // without deleting that text first.
  const isUnset = term === NO_LIMIT;
  // An emptied margin stays as it is, an emptied quantity becomes 0.
  const kept = TERMS[key].kind === "amount" && text(row.terms[key]);
  return (
    <input
      aria-label={name}
      autoComplete="off"
      aria-invalid={problem ? true : undefined}
      title={problem || undefined}
      inputMode={TERMS[key].kind === "quantity" ? "decimal" : undefined}
      placeholder={isUnset ? NO_LIMIT : kept || placeholder}
      value={typed ?? (isUnset ? "" : text(term))}
      onChange={({ target: { value } }) => {
        // While `typed` is set it wins over the stored term. On blur it is cleared and the cell
        // shows what the draft holds, so "2." becomes "2".
        setTyped(value);
        change(value);
      }}
      onBlur={() => setTyped(undefined)}
      className={`${CONTROL} text-right`}
    />
  );
}

/**
 * Gives a boolean, so a marked row's name and button do not render again for further keystrokes in
 * that row.
 */
const useIsMarked = ({ draft, row }: CellProps) => useStore(draft, ({ edits }) => edits.has(row.key));

function NameCell(props: CellProps) {
  const { name } = props.row;
  return (
    <span className="flex items-center gap-2">
      <span className="min-w-0 leading-tight">
        <span className="block truncate font-semibold" title={name}>
          {name}
        </span>
        <span className="block text-2xs text-muted first-letter:uppercase">{coveredExpiries(props.row)}</span>
      </span>
      {useIsMarked(props) && (
        <span title="Modified" className="size-2 shrink-0 animate-pulse rounded-full bg-brand" />
      )}
    </span>
  );
}

/**
 * The button exists for marked rows alone and drops the row's edits in all columns at once.
 */
function RevertCell({ draft, row, lock }: CellProps & { lock: string }) {
  // Both hooks run before the early return takes effect. Using the save's own lock disables the
  // button while that save runs.
  const [, isSaving] = useSubmit(lock);
  if (!useIsMarked({ draft, row })) return null;
  const revert = () => {
    changeDraft(draft, (edits) => withoutRows(edits, [row]));
    toast.info("Reverted changes for symbol");
  };
  return (
    <IconButton
      label="Revert changes for this symbol"
      className="align-middle"
      disabled={isSaving}
      onClick={revert}
    >
      <Undo2 />
    </IconButton>
  );
}

/** `lock` is that of the save, during which nothing can be reverted. */
export const bulkColumns = (
  draft: Draft,
  lock: string,
  fields: readonly TermField[],
): Column<SymbolParams>[] => [
  {
    key: "name",
    title: "Symbol",
    width: 170,
    pinned: true,
    // The cells are components, not inline markup, because each needs hooks and state of its own.
    cell: (row) => <NameCell draft={draft} row={row} />,
  },
  ...fields.map(
    (field): Column<SymbolParams> => ({
      key: field.key,
      title: field.label,
      width: field.choices ? 132 : 102,
      align: "center",
      cell: (row) => <TermCell draft={draft} row={row} field={field} />,
    }),
  ),
  {
    key: "action",
    title: "Action",
    width: 64,
    align: "center",
    cell: (row) => <RevertCell draft={draft} lock={lock} row={row} />,
  },
];
