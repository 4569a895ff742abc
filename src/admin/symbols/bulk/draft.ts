import { createStore, type StoreApi } from "zustand/vanilla";
import { runBatch } from "@/core/api/batch";
import { Refusal, SessionOver, UnknownOutcome } from "@/core/api/request";
import { toast } from "@/core/toast";
import type { TermsTarget } from "../actions";
import type { SymbolParams } from "../rows";
import { type Edits, NO_EDITS, withoutRows } from "./edits";
import type { BulkForm } from "./forms";

/** A store, so that a keystroke re-renders one cell and a save can outlive the editor. */
export type Draft = StoreApi<{ edits: Edits; progress: number }>;

export const createDraft = (): Draft => createStore(() => ({ edits: NO_EDITS, progress: 0 }));

export const changeDraft = (draft: Draft, change: (edits: Edits) => Edits): void =>
  draft.setState(({ edits }) => ({ edits: change(edits) }));

const AT_ONCE = 6;

export interface BulkSubject {
  form: BulkForm;
  target: TermsTarget;
  rows: readonly SymbolParams[];
  onSaved: () => void;
}

/** Sends the marked rows. Saved rows lose their mark; it rejects when any other is left. */
export async function saveDraft(draft: Draft, { form, target, rows, onSaved }: BulkSubject) {
  const sent = draft.getState().edits;
  const marked = rows.filter(({ key }) => sent.has(key));
  draft.setState({ progress: 0 });
  const { done, failed, unknown } = await runBatch(
    marked,
    (row) => form.save(target, row, sent.get(row.key) ?? {}),
    {
      atOnce: AT_ONCE,
      onProgress: ({ unsent }) => draft.setState({ progress: 1 - unsent.length / marked.length }),
    },
  );
  const failures = failed.map(({ failure }) => failure);
  const ended = failures.find((failure) => failure instanceof SessionOver);
  if (ended) throw ended;

  // A row that was edited again during the save stays marked.
  changeDraft(draft, (edits) =>
    withoutRows(
      edits,
      done.filter(({ key }) => edits.get(key) === sent.get(key)),
    ),
  );
  if (done.length > 0) toast.success(form.savedText(done.length));
  if (done.length + unknown.length > 0) onSaved();
  if (unknown.length > 0) throw new UnknownOutcome();
  const refusal = failures.find((failure) => failure instanceof Refusal);
  if (refusal) throw new Refusal({ message: form.refusedText(refusal.message) });
  if (failures.length > 0) throw failures[0];
  return {};
}
