import { Send } from "lucide-react";
import { type RefObject, type SyntheticEvent, useLayoutEffect, useRef } from "react";
import { reloadOperations } from "@/core/api/cache";
import { useSubmit } from "@/core/api/submit";
import { CancelButton } from "@/core/overlay/CancelButton";
import { Dialog } from "@/core/overlay/Dialog";
import { BAND } from "@/core/overlay/layers";
import { useCloseWhenSent } from "@/core/overlay/useCloseWhenSent";
import { Button } from "@/core/ui/controls/Button";
import { Field } from "@/core/ui/fields/Field";
import { publishNotice } from "./actions";

interface NoticeEditorProps {
  open: boolean;
  onClose: () => void;
  /** The notice that is shown now. */
  notice: string;
  /** What was typed; undefined before the first key. */
  draft: string | undefined;
  onDraft: (text: string | undefined) => void;
  onSaved: (notice: string) => void;
}

/** What is typed first replaces the old notice, also one that a colleague has just published. */
function SelectNotice({ field, notice }: { field: RefObject<HTMLTextAreaElement | null>; notice: string }) {
  // biome-ignore lint/correctness/useExhaustiveDependencies: `notice` is the trigger
  useLayoutEffect(() => field.current?.select(), [notice]);
  return null;
}

/** The caller owns the draft, so that the editor reopens as it was left. */
export function NoticeEditor({ open, onClose, notice, draft: typed, onDraft, onSaved }: NoticeEditorProps) {
  const draft = typed ?? notice;
  const field = useRef<HTMLTextAreaElement>(null);
  const [submit, isSaving] = useSubmit("notice");
  const leave = () => {
    onDraft(undefined);
    onClose();
  };
  const closeWhenSent = useCloseWhenSent(leave, draft);
  const publish = async (event: SyntheticEvent) => {
    event.preventDefault();
    const msg = draft.trim();
    if (!msg) return;
    if (msg === notice.trim()) return leave();
    const close = closeWhenSent();
    const { status } = await submit(() => publishNotice(msg), {
      what: `Publish “${msg}”`,
      where: "the notice bar",
      refused: "Failed to commit message registers",
      network: "Network mutation failure processing notice updates",
      inlineError(message) {
        // The box would swallow the keys of somebody who types on: then, and once the editor is closed, it is a toast.
        const isAsSent = field.current?.value === draft;
        if (isAsSent) window.alert(message);
        return isAsSent;
      },
      reload({ status }) {
        if (status === "done") onSaved(msg);
        return reloadOperations(["marquee"]);
      },
    });
    if (status === "done") close();
  };
  return (
    <Dialog
      sticky="pointer"
      open={open}
      onClose={onClose}
      initialFocus={field}
      priority={BAND.dialog}
      title="Broadcast Terminal Notice Update"
    >
      <form onSubmit={publish} className="grid gap-5">
        <Field label="Notice Message String Text">
          {(control) => (
            <textarea
              {...control}
              ref={field}
              required
              maxLength={255}
              placeholder="Type terminal ticker advisory text..."
              value={draft}
              onChange={(event) => onDraft(event.target.value)}
              className="h-[90px] max-h-[140px] min-h-[70px] w-full resize-y rounded-lg border border-line bg-surface px-3 py-2 text-base text-ink outline-none focus:border-brand focus:ring-3 focus:ring-brand/20 lg:text-sm"
            />
          )}
        </Field>
        {typed === undefined && <SelectNotice field={field} notice={notice} />}
        <div className="flex justify-end gap-3">
          <CancelButton busy={isSaving} onClick={onClose} />
          <Button type="submit" variant="primary" busy={isSaving} icon={<Send className="size-4" />}>
            {isSaving ? "Saving" : "Publish"}
          </Button>
        </div>
      </form>
    </Dialog>
  );
}
