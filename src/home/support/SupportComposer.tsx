/*
 * Lets the user write a message, attach a photo where that is allowed, and send both. It keeps no
 * copy of the draft: the parent passes it in, and each edit goes out as a function of the current
 * draft, so changes to text and photo do not overwrite each other. Sending, and clearing the draft
 * afterwards, is left to `onSend`.
 */
import { ImagePlus, SendHorizontal, X } from "lucide-react";
import { type KeyboardEvent, useLayoutEffect, useRef } from "react";
import { isTouchScreen } from "@/core/device/focus";
import { toast } from "@/core/toast";
import { useBrandStyle } from "@/core/ui/brand-style";
import { useIsNarrow } from "@/core/ui/breakpoints";
import { IconButton } from "@/core/ui/controls/IconButton";
import { PictureInput, type PictureRules } from "@/core/ui/fields/PictureField";
import { Spinner } from "@/core/ui/states/Spinner";
import type { Draft, DraftChange } from "./draft";

/**
 * The limit is 4 × 1024 × 1024 = 4,194,304 bytes, and it applies to the file as picked. The data
 * URL made from it is about a third longer, because of Base64.
 */
const PHOTO_RULES: PictureRules = {
  type: {
    allowed: ["png", "jpg", "jpeg", "webp", "gif"].map((kind) => `image/${kind}`),
    message: "Please choose a photo (PNG / JPG)",
  },
  size: { maxBytes: 4_194_304, message: "Photo must be under 4 MB" },
};

interface SupportComposerProps {
  /** Who gets the message: the field takes the focus when that changes. */
  addressee: string;
  draft: Draft;
  onChange: (change: DraftChange) => void;
  onSend: () => void;
  /**
   * Swaps the send icon for a spinner. Blocking the button is the job of `disabled`.
   */
  sending?: boolean;
  disabled?: boolean;
  allowImage?: boolean;
  placeholder: string;
}

export function SupportComposer({
  addressee,
  draft,
  onChange,
  onSend,
  sending,
  disabled,
  allowImage,
  placeholder,
}: SupportComposerProps) {
  const { accent, onAccent, card, line } = useBrandStyle();
  const isNarrow = useIsNarrow();
  // Where photos are not allowed, one left in the draft is neither previewed nor counted, but it
  // is not removed either.
  const image = allowImage ? draft.image : undefined;
  // Text of spaces alone does not count as a message, while a photo without text does.
  const canSend = !disabled && Boolean(draft.text.trim() || image);
  const field = useRef<HTMLTextAreaElement>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: `addressee` is the trigger
  useLayoutEffect(() => {
    // Leaves the focus alone when it is already in a field, this one included, so typing is not
    // interrupted. On a touch screen, focusing would bring up the on-screen keyboard.
    const isTypingElsewhere = document.activeElement?.matches("input, textarea");
    if (isTypingElsewhere || isTouchScreen()) return;
    field.current?.focus({ preventScroll: true });
    // A draft is continued.
    field.current?.setSelectionRange(draft.text.length, draft.text.length);
  }, [addressee]);
  // A photo is set only after its file has been read, so it must be merged into the draft of that
  // moment. Using `draft` from this render would undo text typed in the meantime.
  const setImage = (next?: string) => onChange((current) => ({ ...current, image: next }));

  const attach = (file: File) => {
    const reader = new FileReader();
    // `readAsDataURL` yields a string, which serves both as the preview's `src` and as the draft's
    // `image`.
    reader.onload = () => setImage(String(reader.result));
    reader.onerror = () => toast.error("The photo could not be read.");
    reader.readAsDataURL(file);
  };
  const sendOnEnter = (event: KeyboardEvent) => {
    // Enter sends on wide layouts only. Shift+Enter, and plain Enter on a narrow layout, add a new
    // line, and during input method composition Enter just confirms the characters.
    if (event.key !== "Enter" || event.shiftKey || event.nativeEvent.isComposing || isNarrow) return;
    // Comes before the check of `canSend`, so Enter in an empty field does nothing instead of
    // adding a blank line.
    event.preventDefault();
    if (canSend) onSend();
  };

  return (
    <div className="shrink-0 border-t p-2.5" style={{ borderColor: line }}>
      {image && (
        <div className="mb-2 flex items-start gap-1">
          <img
            src={image}
            alt="Attachment preview"
            className="size-16 rounded-lg border border-line object-cover"
          />
          <IconButton label="Remove photo" onClick={() => setImage(undefined)}>
            <X />
          </IconButton>
        </div>
      )}
      <div className="flex items-end gap-2">
        {allowImage && (
          // biome-ignore lint/a11y/noLabelWithoutControl: `PictureInput` is the control
          <label
            title="Attach photo"
            className="relative grid size-10 shrink-0 cursor-pointer place-items-center rounded-full text-muted outline-brand hover:bg-hover hover:text-ink has-focus-visible:outline-2"
          >
            <PictureInput aria-label="Attach photo" {...PHOTO_RULES} onPick={attach} />
            <ImagePlus aria-hidden="true" className="size-5" />
          </label>
        )}
        <textarea
          ref={field}
          rows={1}
          aria-label="Message"
          placeholder={placeholder}
          value={draft.text}
          onChange={({ target: { value } }) => onChange((current) => ({ ...current, text: value }))}
          onKeyDown={sendOnEnter}
          className="field-sizing-content max-h-28 min-h-10 min-w-0 flex-1 resize-none rounded-[20px] border px-3.5 py-2.25 text-sm -outline-offset-1 placeholder:text-muted"
          style={{ background: card, borderColor: line }}
        />
        <button
          type="button"
          aria-label="Send"
          disabled={!canSend}
          // The next message is typed at once.
          onClick={() => {
            onSend();
            field.current?.focus();
          }}
          className="grid size-10 shrink-0 place-items-center rounded-full transition disabled:opacity-50"
          style={{ background: accent, color: onAccent }}
        >
          {sending ? <Spinner /> : <SendHorizontal className="size-4.5" />}
        </button>
      </div>
    </div>
  );
}
