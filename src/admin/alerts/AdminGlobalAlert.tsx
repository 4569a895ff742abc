/*
 * The dialog in which staff write a global alert and look through those already sent. The draft
 * lives in this component and not in the form, so it outlasts a switch to the history tab and, as
 * the host keeps the dialog mounted, also closing it. Typing goes through `edit` into the entry,
 * which feeds both the fields and the preview. Sending checks the draft, submits it and names the
 * history to be loaded again.
 */
import { Megaphone, Send } from "lucide-react";
import { type SyntheticEvent, useId, useRef, useState } from "react";
import { levelOf } from "@/core/accounts/levels";
import { useEntry } from "@/core/api/entry";
import { useSubmit } from "@/core/api/submit";
import { useLoad } from "@/core/api/useLoad";
import { useBrandConfig } from "@/core/brand/brand";
import { BRAND_TABLE } from "@/core/brand/brands";
import { Dialog } from "@/core/overlay/Dialog";
import { UserRole } from "@/core/roles";
import { useSession } from "@/core/session/session";
import { playSound } from "@/core/sound/sound";
import { Button } from "@/core/ui/controls/Button";
import { Tabs } from "@/core/ui/controls/Tabs";
import { Badge } from "@/core/ui/display/Badge";
import { AlertFields, AlertPreview } from "./AlertFields";
import { AlertHistory, NowShowing } from "./AlertHistory";
import { type AlertDraft, sendGlobalAlert } from "./actions";
import { readAlertHistory } from "./alert-record";
import { describeTargetRoles, targetsOf } from "./targets";

/** Severity and receivers stay for the next alert. */
const nextAlert = (draft: AlertDraft): AlertDraft => ({ ...draft, title: "", message: "" });

/**
 * `isOpen` only shows or hides the dialog; unmounting it would lose an unsent draft.
 */
export default function AdminGlobalAlert({ isOpen, onClose }: { isOpen: boolean; onClose: () => void }) {
  const role = useSession((session) => session.role);
  const viewOnly = useSession((session) => session.viewOnly);
  const { SERVER } = useBrandConfig();
  const formId = useId();
  // `when` ties the load to the open dialog, so mounting it closed asks for nothing.
  const load = useLoad("load_global_alerts_admin", {}, { read: readAlertHistory, when: isOpen });
  const [submit, isSending, refuse] = useSubmit("global-alert");
  const [view, setView] = useState<"compose" | "history">("compose");
  const titleField = useRef<HTMLInputElement>(null);
  // Kept in state without a setter, so the blank draft is made once and stays the same object at
  // every render. The first receiver group open to the role is preselected, or "all" if there is
  // none.
  const [empty] = useState<AlertDraft>({
    title: "",
    message: "",
    severity: "warning",
    targetRoles: targetsOf(role)[0]?.[0] ?? "all",
  });
  // Given nextAlert as the step to the next draft, which empties the two texts and keeps the rest.
  const entry = useEntry(empty, "", titleField, nextAlert);
  const draft = entry.value;
  // Merges into the latest draft and not the rendered one, so two edits before the next render
  // both count.
  const edit = (changes: Partial<AlertDraft>) => entry.set((now) => ({ ...now, ...changes }));
  // A server without a row in the table is shown by its own value.
  const brand = BRAND_TABLE.find((row) => row.SERVER === SERVER)?.APP_NAME ?? SERVER;
  // Undefined until the history has loaded. The tab then reads "Sent", as it does for zero; with
  // 12 alerts it reads "Sent (12)".
  const sentCount = load.data?.history.length;

  // The default has to be prevented before any return, or the browser would submit the form itself
  // and reload the page.
  async function send(event: SyntheticEvent) {
    event.preventDefault();
    // Title first, then message, so with both blank only the title is reported. Spaces alone count
    // as blank, by the same test that disables the button.
    if (!draft.title.trim()) return refuse("Please enter an alert title.", "title");
    if (!draft.message.trim()) return refuse("Please enter alert message content.", "message");
    const { status } = await submit(() => sendGlobalAlert(draft), {
      what: `Send the alert "${draft.title.trim()}" to: ${describeTargetRoles(draft.targetRoles)}`,
      where: "your sent alerts",
      entry,
      done: () => `Global Alert broadcasted to ${brand} successfully!`,
      refused: "Failed to broadcast alert.",
      network: "Failed to broadcast alert due to network error.",
      reload: ["load_global_alerts_admin"],
    });
    // The sound plays only after a confirmed send, and nothing waits for it.
    if (status === "done") void playSound("notif", { volume: 0.7 });
  }

  const title = (
    <span className="flex items-center gap-2">
      <Megaphone aria-hidden="true" className="size-5 text-brand" />
      Send alert
      <Badge tone="brand">{levelOf(role)?.word ?? "GOD"}</Badge>
    </span>
  );
  const reach = role === UserRole.owner ? "Any server and role." : `Only accounts under you on ${brand}.`;
  // The button sits outside the form element, so the `form` attribute with the shared id is what
  // makes it submit. A view-only session gets the note without the button.
  const footer = (
    <div className="flex items-center justify-between gap-3">
      <p className="text-xs text-muted">Replaces your current alert.</p>
      {!viewOnly && (
        <Button
          type="submit"
          form={formId}
          variant="primary"
          icon={<Send className="size-4" />}
          busy={isSending}
          disabled={!draft.title.trim() || !draft.message.trim()}
        >
          {isSending ? "Sending…" : "Send alert"}
        </Button>
      )}
    </div>
  );

  // The footer appears with the compose tab alone, since the form it submits is not rendered in
  // the history.
  return (
    <Dialog
      open={isOpen}
      onClose={onClose}
      sheetOnPhones
      title={title}
      subtitle={`${reach} Every alert shows for 24 hours.`}
      footer={view === "compose" && footer}
      className="h-[41rem] max-w-4xl"
    >
      <Tabs
        label="Global alerts"
        value={view}
        onChange={setView}
        items={[
          { value: "compose", label: "New alert" },
          { value: "history", label: sentCount ? `Sent (${sentCount})` : "Sent" },
        ]}
      >
        {view === "history" ? (
          <AlertHistory load={load} />
        ) : (
          <div className="grid grid-cols-1 items-start gap-5 pt-4 md:grid-cols-[minmax(0,1fr)_300px]">
            <form id={formId} noValidate onSubmit={send} className="grid gap-4">
              <AlertFields draft={draft} titleField={titleField} onChange={edit} />
            </form>
            <aside className="grid grid-cols-1 gap-3">
              {load.data?.showing && <NowShowing alert={load.data.showing} />}
              <AlertPreview draft={draft} />
            </aside>
          </div>
        )}
      </Tabs>
    </Dialog>
  );
}
