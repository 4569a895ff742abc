/*
 * Edits many symbols in one dialog and sends the changed rows together. `BulkEditor` draws the
 * frame and lets the form pick the rows; `BulkTable` owns a draft store that the cells, the bulk
 * controls and the progress bar all share. Edits stay in that draft until `save` checks them and
 * hands them to `saveDraft`. After a save the parent reloads first, then the sent edits are
 * forgotten, and the dialog closes only if none remain.
 */
import { Dialog as Base } from "@base-ui/react/dialog";
import { useMemo, useState } from "react";
import { useStore } from "zustand";
import { useSubmit } from "@/core/api/submit";
import { counted } from "@/core/format/text";
import { CancelButton } from "@/core/overlay/CancelButton";
import { Dialog } from "@/core/overlay/Dialog";
import { CloseButton } from "@/core/overlay/OverlayFrame";
import { useCloseWhenSent } from "@/core/overlay/useCloseWhenSent";
import { useSymbolLoad } from "@/core/symbols/symbols";
import { DataTable } from "@/core/table/DataTable";
import { toast } from "@/core/toast";
import { useIsNarrow } from "@/core/ui/breakpoints";
import { Button } from "@/core/ui/controls/Button";
import { EmptyState } from "@/core/ui/states/EmptyState";
import { Loading } from "@/core/ui/states/Loading";
import { keyOfRow } from "../rows";
import { BulkRules } from "./BulkRules";
import { bulkColumns } from "./columns";
import {
  BULK_FAILED,
  type BulkSubject,
  changeDraft,
  createDraft,
  type Draft,
  forgetSent,
  saveDraft,
} from "./draft";
import { editProblem, NO_EDITS } from "./edits";

type BulkEditorProps = BulkSubject & {
  onSaved: () => unknown;
  onClose: () => void;
  /** Replaces `onClose` when the user leaves without a finished save. */
  onCancel?: () => void;
};

/** Edits every symbol of a segment in one table and saves the changed rows. It is open while mounted. */
export function BulkEditor(props: BulkEditorProps) {
  const { form, target, onClose, onCancel = onClose } = props;
  // `form.rowsOf` decides which rows can be edited. The result is passed after the spread props
  // below, so it replaces the original `rows` for the table, the counts and the save.
  const rows = useMemo(() => form.rowsOf(props.rows), [form, props.rows]);
  const isNarrow = useIsNarrow();
  return (
    <Dialog
      open
      bare
      sticky
      fullPage={isNarrow}
      className={isNarrow ? undefined : "h-full max-w-[100rem]"}
      onClose={onCancel}
    >
      <header className="shrink-0 py-3 pr-14 pl-3 lg:pl-5">
        <Base.Title className="font-semibold text-base">
          {form.title} — {target.segment.exchangeLabel}
        </Base.Title>
        <Base.Description className="mt-0.5 text-muted text-xs sm:text-sm">{form.subtitle}</Base.Description>
      </header>
      <BulkTable {...props} rows={rows} onCancel={onCancel} />
      <CloseButton />
    </Dialog>
  );
}

function BulkTable({ onSaved, onClose, onCancel, ...subject }: BulkEditorProps) {
  const { form, target, rows } = subject;
  // One draft per mount: closing the editor drops unsaved edits, while a running save keeps
  // working on the draft it was given.
  const [draft] = useState(createDraft);
  // Subscribes to the edits alone, so progress updates during a save do not render the whole table
  // again.
  const edits = useStore(draft, (state) => state.edits);
  const [isEditedOnly, setEditedOnly] = useState(false);
  // Names the account and segment, so saves for different ones do not share a busy state. The same
  // string goes to the columns, the submit and the close check, and must stay the same in all
  // three.
  const lock = `bulk-terms:${target.accountId}:${target.segment.flag}`;
  const [submit, isSaving, refuse] = useSubmit(lock);
  // The columns receive the store and not `edits`, so they are not rebuilt after each keystroke.
  const columns = useMemo(() => bulkColumns(draft, lock, form.fields), [draft, lock, form]);
  // Built from `rows`, so it keeps the table's order and leaves out an edit whose row is absent.
  // `count` follows from it and drives the button texts and their disabled state.
  const marked = useMemo(() => rows.filter(({ key }) => edits.has(key)), [rows, edits]);
  const count = marked.length;
  // Tells an empty table that is still waiting for symbols from a segment that has none.
  const areSymbolsComing = useSymbolLoad().isFirst;

  // A save goes on after the editor is closed, and must not close one that was opened since.
  const closeIfOpen = useCloseWhenSent(onClose, lock);

  const save = () => {
    // A problem in any edited row stops the save before a request goes out.
    const problem = editProblem(edits, marked, form.fields);
    if (problem) return refuse(problem);
    // Taken before the submit, so the later `close()` refers to the editor that started this save.
    const close = closeIfOpen();
    return submit(() => saveDraft(draft, subject), {
      what: `Update ${counted(count, "symbol")} (${target.segment.exchangeLabel}) of ${target.username}`,
      where: `the symbols of ${target.username}`,
      // `count` is the number at the moment of saving, so the message stays right after the edits
      // are cleared.
      done: () => form.savedText(count),
      refused: form.refusedText,
      network: BULK_FAILED,
      // The order matters. Forgetting the edits before the fresh rows arrive would briefly show
      // the old values again. Any edits left afterwards keep the editor open, so they can still be
      // corrected or sent.
      async reload() {
        await onSaved();
        forgetSent(draft);
        if (draft.getState().edits.size === 0) close();
      },
    });
  };
  const revertAll = () => {
    changeDraft(draft, () => NO_EDITS);
    toast.info("Reverted all unsaved changes");
  };

  return (
    <>
      <div className="flex shrink-0 items-center gap-x-5 gap-y-2 overflow-x-auto border-line border-y px-3 py-2 lg:px-5 [@media(min-height:560px)]:flex-wrap">
        <BulkRules form={form} draft={draft} rows={rows} />
        <div className="ml-auto flex shrink-0 gap-2">
          <Button
            variant={isEditedOnly ? "primary" : "secondary"}
            aria-pressed={isEditedOnly}
            onClick={() => setEditedOnly(!isEditedOnly)}
          >
            Edited Only ({count})
          </Button>
          <Button disabled={count === 0 || isSaving} onClick={revertAll}>
            Revert All
          </Button>
        </div>
      </div>
      <DataTable
        label="Symbol parameters"
        fixedWidths
        columns={columns}
        rows={isEditedOnly ? marked : rows}
        rowKey={keyOfRow}
        tint={({ key }) => (edits.has(key) ? "brand" : undefined)}
        scrollKey={String(isEditedOnly)}
        empty={
          areSymbolsComing ? (
            <Loading />
          ) : (
            <EmptyState
              title={
                isEditedOnly ? "No edited symbols to display." : "No symbols available for this segment."
              }
            />
          )
        }
        className="flex-1 scroll-pt-9 scroll-pl-44 [&_:is(td,th):not(:first-child)]:px-1 lg:[&_:is(td,th):first-child]:pl-5"
      />
      <footer className="relative flex shrink-0 flex-wrap items-center gap-2 border-line border-t px-3 py-3 lg:px-5">
        {isSaving && <SaveProgress draft={draft} />}
        <p className="flex-1 text-muted text-sm max-sm:basis-full">
          Modified {count} of {rows.length} total symbols.
        </p>
        <CancelButton busy={isSaving} onClick={onCancel} />
        <Button
          variant="primary"
          className="max-sm:flex-1"
          busy={isSaving}
          disabled={count === 0}
          onClick={save}
        >
          {isSaving ? `Saving Changes (${count})...` : `Update ${counted(count, "Edited Symbol")}`}
        </Button>
      </footer>
    </>
  );
}

function SaveProgress({ draft }: { draft: Draft }) {
  // `progress` is a fraction: 0.333 becomes 33. Rounding inside the selector means the bar renders
  // again only when the whole percentage changes.
  const percent = useStore(draft, ({ progress }) => Math.round(progress * 100));
  return <div className="absolute top-0 left-0 h-0.5 bg-brand" style={{ width: `${percent}%` }} />;
}
