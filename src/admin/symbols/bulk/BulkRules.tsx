/*
 * Offers the changes that touch a whole segment: a multiplier for a chosen mode, and a switch of
 * `only_sq`. Both write to the shared draft through `changeDraft`, so nothing is sent until the
 * editor saves. They work on the full `rows`, whether or not the table is showing edited rows
 * only.
 */
import { useState } from "react";
import { readDecimal } from "@/core/format/decimal";
import { toast } from "@/core/toast";
import { Button } from "@/core/ui/controls/Button";
import { Select } from "@/core/ui/fields/Select";
import { TextField } from "@/core/ui/fields/TextField";
import type { SymbolParams } from "../rows";
import { changeDraft, type Draft } from "./draft";
import { applyMultiplier, withChanges } from "./edits";
import type { BulkForm } from "./forms";

interface BulkRulesProps {
  form: BulkForm;
  draft: Draft;
  rows: readonly SymbolParams[];
}

const CAPTION = "font-semibold text-muted text-xs whitespace-nowrap";

/** The controls that change every row at once. */
export function BulkRules({ form, draft, rows }: BulkRulesProps) {
  // Kept as text so that half-typed numbers are possible; it is read only when applied.
  const [typed, setTyped] = useState("5");
  const [modeValue, setModeValue] = useState(form.modes[0].value);

  const apply = () => {
    const mode = form.modes.find(({ value }) => value === modeValue) ?? form.modes[0];
    // Unreadable text becomes -1 and so fails the same check as a negative number. A 0 passes only
    // if the form accepts it.
    const multiplier = readDecimal(typed) ?? -1;
    if (multiplier < 0 || (multiplier === 0 && !form.acceptsZero)) return toast.error(form.invalidMultiplier);
    changeDraft(draft, (edits) => applyMultiplier(edits, rows, mode, multiplier));
    // A mode with `sets` reports the number as a value and others as a factor: 5 gives "multiplier
    // 5×".
    const applied = mode.sets ? `${mode.sets} ${multiplier}` : `multiplier ${multiplier}×`;
    return toast.success(`Applied ${applied} across ${rows.length} symbols`);
  };
  // Replaces `only_sq` on every row, including rows where the user had already edited it.
  const setAllOnlySq = (only_sq: 0 | 1) => {
    changeDraft(draft, (edits) => withChanges(edits, rows, () => ({ only_sq })));
    toast.info(`Updated all symbols Only SQ to ${only_sq ? "Square-Off Only (SQ Only)" : "Normal Trading"}`);
  };

  // The second group appears only for forms that have an `only_sq` field, so a form cannot change
  // a term it does not show.
  return (
    <>
      <div className="flex shrink-0 items-center gap-2 max-sm:w-full max-sm:flex-wrap">
        <span className={CAPTION}>Multiplier:</span>
        <TextField
          label="Multiplier"
          labelHidden
          inputMode="decimal"
          autoComplete="off"
          placeholder="5"
          className="relative w-16 shrink-0 max-sm:grow"
          value={typed}
          onChange={setTyped}
        />
        <Select
          label="Apply to"
          labelHidden
          className="relative max-sm:order-last max-sm:basis-full"
          value={modeValue}
          onChange={setModeValue}
          options={form.modes}
        />
        <Button onClick={apply}>{form.applyLabel}</Button>
      </div>
      {form.fields.some(({ key }) => key === "only_sq") && (
        <div className="flex shrink-0 items-center gap-2">
          <span className={CAPTION}>Only SQ:</span>
          <Button title="Set all symbols to Square-Off Only" onClick={() => setAllOnlySq(1)}>
            All SQ Only
          </Button>
          <Button title="Set all symbols to Normal trading" onClick={() => setAllOnlySq(0)}>
            All Normal
          </Button>
        </div>
      )}
    </>
  );
}
