import { createStore, type StoreApi } from "zustand/vanilla";
import { requireAllDone, runBatch } from "@/core/api/batch";
import { toast } from "@/core/toast";
import { readTermsNow, type TermsTarget } from "../actions";
import { contractOf, type SymbolParams, withLotSize } from "../rows";
import { type Edits, NO_EDITS } from "./edits";
import type { BulkForm } from "./forms";

/** A store, so that a keystroke re-renders one cell and a save can outlive the editor. */
export type Draft = StoreApi<{
  edits: Edits;
  /** What the last save has sent, the refused rows apart. */
  sent: Edits;
  progress: number;
  /** From the start of a save until the rows show it. */
  isSaving: boolean;
}>;

export const createDraft = (): Draft =>
  createStore(() => ({ edits: NO_EDITS, sent: NO_EDITS, progress: 0, isSaving: false }));

export const changeDraft = (draft: Draft, change: (edits: Edits) => Edits): void =>
  draft.setState(({ edits }) => ({ edits: change(edits) }));

const AT_ONCE = 6;

export const BULK_FAILED = "Error sending updates to backend";

export interface BulkSubject {
  form: BulkForm;
  target: TermsTarget;
  rows: readonly SymbolParams[];
}

/** Sends the marked rows. It rejects unless all of them are saved. */
export async function saveDraft(draft: Draft, { form, target, rows }: BulkSubject) {
  const { edits } = draft.getState();
  const marked = rows.filter(({ key }) => edits.has(key));
  draft.setState({ progress: 0 });
  const withTermsNow = await readTermsNow(target);
  draft.setState({ isSaving: true });
  const result = await runBatch(
    marked,
    (row) => form.save(target, withLotSize(withTermsNow(row)), edits.get(row.key) ?? {}),
    {
      atOnce: AT_ONCE,
      onProgress: ({ unsent }) => draft.setState({ progress: 1 - unsent.length / marked.length }),
    },
  ).catch((failure) => {
    draft.setState({ isSaving: false });
    throw failure;
  });
  const sent = [...result.done, ...result.unknown].map(({ key }) => [key, edits.get(key) ?? {}] as const);
  draft.setState({ sent: new Map(sent), isSaving: sent.length > 0 });
  const { done, unknown } = result;
  if (done.length > 0 && done.length < marked.length) toast.success(form.savedText(done.length));
  return requireAllDone(
    result,
    (done, total) => (unknown.length > 0 ? BULK_FAILED : `${form.refusedText}: ${total - done} of ${total}`),
    contractOf,
  );
}

/**
 * Takes the mark off the rows that were saved, once they show it, and off those without an answer, which show what became
 * of them. A row that was edited again during the save stays marked.
 */
export const forgetSent = (draft: Draft): void =>
  draft.setState(({ edits, sent }) => ({
    edits: new Map([...edits].filter(([key, changes]) => sent.get(key) !== changes)),
    isSaving: false,
  }));
