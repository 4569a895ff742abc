import { Send } from "lucide-react";
import { type SyntheticEvent, useRef } from "react";
import { useSubmit } from "@/core/api/submit";
import { Dialog } from "@/core/overlay/Dialog";
import { BAND } from "@/core/overlay/layers";
import { Button } from "@/core/ui/controls/Button";
import { Field } from "@/core/ui/fields/Field";
import { publishNotice } from "./actions";

interface NoticeEditorProps {
  open: boolean;
  onClose: () => void;
  draft: string;
  onDraft: (text: string) => void;
  onPublished: (text: string) => void;
}

const FAILURES = {
  refused: "Failed to commit message registers",
  network: "Network mutation failure processing notice updates",
};

/** The caller owns the draft, so that the editor reopens as it was left. */
export function NoticeEditor({ open, onClose, draft, onDraft, onPublished }: NoticeEditorProps) {
  const field = useRef<HTMLTextAreaElement>(null);
  const [submitOnce, isSaving] = useSubmit();
  const submit = async (event: SyntheticEvent) => {
    event.preventDefault();
    const msg = draft.trim();
    if (!msg) return;
    const { status, message } = await submitOnce(() => publishNotice(msg), {
      ...FAILURES,
      inlineError: true,
    });
    if (status === "failed" && message) window.alert(message);
    if (status !== "done") return;
    onPublished(msg);
    onClose();
  };
  return (
    <Dialog
      sticky="pointer"
      open={open}
      onClose={onClose}
      busy={isSaving}
      initialFocus={field}
      priority={BAND.dialog}
      title="Broadcast Terminal Notice Update"
    >
      <form onSubmit={submit} className="grid gap-5">
        <Field label="Notice Message String Text">
          {(control) => (
            <textarea
              {...control}
              ref={field}
              required
              maxLength={255}
              disabled={isSaving}
              placeholder="Type terminal ticker advisory text..."
              value={draft}
              onChange={(event) => onDraft(event.target.value)}
              className="h-[90px] max-h-[140px] min-h-[70px] w-full resize-y rounded-lg border border-line bg-surface px-3 py-2 text-base text-ink outline-none focus:border-brand focus:ring-3 focus:ring-brand/20 disabled:opacity-60 lg:text-sm"
            />
          )}
        </Field>
        <div className="flex justify-end gap-3">
          <Button disabled={isSaving} onClick={onClose}>
            Cancel
          </Button>
          <Button type="submit" variant="primary" busy={isSaving} icon={<Send className="size-4" />}>
            {isSaving ? "Saving" : "Publish"}
          </Button>
        </div>
      </form>
    </Dialog>
  );
}
