/*
 * Loads the notice and shows it as a scrolling line: plain for readers, a button for those who may
 * edit. A click opens the editor and reloads at once, so the editor gets the newest text to
 * compare with. The draft is kept here, outside the dialog, and a published text is patched into
 * the loaded data without waiting for the next load.
 */
import { Pencil } from "lucide-react";
import { useState } from "react";
import type { AnswerOf } from "@/core/api/contract";
import { useLoad } from "@/core/api/useLoad";
import { getBrandConfig } from "@/core/brand/brand";
import { record, text } from "@/core/read";
import { UserRole } from "@/core/roles";
import { useMayAct } from "@/core/session/session";
import { cx } from "@/core/ui/cx";
import { Spinner } from "@/core/ui/states/Spinner";
import { NoticeEditor } from "./NoticeEditor";
import { Ticker } from "./Ticker";

/**
 * No data gives an empty notice, data without a text gives the welcome line. A text of spaces is
 * truthy and passes through, so the code below trims before it decides whether there is a notice.
 */
const readNotice = ({ data }: AnswerOf<"marquee">) =>
  data ? text(record(data).text) || "Welcome to Velmora Terminal" : "";

/** With a placeholder, a published notice is shown also while none could be loaded. */
const LOADING = { read: readNotice, placeholder: "" };

const EDITORS = [UserRole.admin, UserRole.super, UserRole.master];

const BAR = "flex h-7 w-full min-w-0 items-center gap-2 overflow-hidden px-2 text-ink text-xs";
/** These brands show it without a frame. */
const isFrameless = () => /TOR|VELMO/i.test(getBrandConfig().SERVER);

/** The uplines' scrolling notice; an Admin, Super or Master edits it with a click. */
export function NoticeMarquee() {
  const isEditor = useMayAct(EDITORS);
  const { data: notice = "", isFirst, reload, patch } = useLoad("marquee", {}, LOADING);
  const [draft, setDraft] = useState<string>();
  const [isEditing, setEditing] = useState(false);
  const barClass = cx(BAR, !isFrameless() && "rounded border border-line");

  // Comes before the role check, so that an editor is not told that no notice is set while the
  // first answer is still on its way.
  if (isFirst) {
    return (
      <div className={cx(barClass, "text-muted opacity-50")}>
        <Spinner className="size-3.5" />
        Syncing Ticker Feed...
      </div>
    );
  }
  const edit = () => {
    setEditing(true);
    // A colleague may have published another one since.
    void reload();
  };
  // Readers get no bar for a blank notice. Editors do, since the button is their way into the
  // editor.
  if (!isEditor)
    return notice.trim() ? (
      <div className={barClass}>
        <Ticker text={notice} />
      </div>
    ) : null;
  return (
    <>
      <button type="button" onClick={edit} className={cx(barClass, "hover:bg-hover")}>
        <Ticker
          isInButton
          text={notice.trim() ? notice : "No active marquee message set. Click here to configure one."}
        />
        <span className="flex shrink-0 items-center gap-1 rounded bg-brand/10 px-1.5 py-0.5 font-semibold text-brand">
          <Pencil className="size-3" />
          <span className="max-sm:sr-only">Edit</span>
        </span>
      </button>
      <NoticeEditor
        open={isEditing}
        onClose={() => setEditing(false)}
        notice={notice}
        draft={draft}
        onDraft={setDraft}
        onSaved={(saved) => patch(() => saved)}
      />
    </>
  );
}
