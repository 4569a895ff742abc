import { type SyntheticEvent, useId, useState } from "react";
import type { ReceivedAccount } from "@/core/accounts/chain";
import { useSubmit } from "@/core/api/submit";
import { Dialog } from "@/core/overlay/Dialog";
import { Button } from "@/core/ui/controls/Button";
import { TextField } from "@/core/ui/fields/TextField";
import { type Entries, initialEntries, type ToolClient } from "./entries";
import { CLIENT_TOOLS, type ToolKind } from "./tools";

/** What closed tools keep for their next opening, by tool and client. */
export type ToolDrafts = Map<string, Partial<Entries> | undefined>;

interface ClientToolDialogProps {
  kind: ToolKind;
  client: ToolClient;
  candidates: readonly ReceivedAccount[];
  drafts: ToolDrafts;
  reload: () => unknown;
  onClose: () => void;
}

/** One of the client tools. It can be closed while its request runs; the toast and the reload still follow. */
export function ClientToolDialog({
  kind,
  client,
  candidates,
  drafts,
  reload,
  onClose,
}: ClientToolDialogProps) {
  const tool = CLIENT_TOOLS[kind];
  const { label, busyLabel = label, variant = "primary" } = tool.button;
  const key = `${kind}:${client.id}`;
  const formId = useId();
  const [entries, setEntries] = useState(() => ({ ...initialEntries(client), ...drafts.get(key) }));
  const [submit, busy, refuse] = useSubmit(key);
  const change = (changes: Partial<Entries>) => setEntries((before) => ({ ...before, ...changes }));

  const cancel = () => {
    drafts.set(key, tool.keep?.(entries));
    onClose();
  };
  const confirm = async (event: SyntheticEvent) => {
    event.preventDefault();
    const problem = tool.check?.(entries);
    if (problem) {
      refuse(problem);
      return;
    }
    const { status } = await submit(() => tool.send(client.receivedId, entries), {
      done: tool.done(client.username, entries),
      refused: tool.refused,
      network: tool.network,
      reload: tool.skipsReload ? undefined : reload,
    });
    if (status === "done") drafts.delete(key);
    if (status === "done" || (status === "unknown" && tool.postsMoney)) onClose();
  };

  return (
    <Dialog
      open
      sticky
      sheetOnPhones
      className="max-w-md"
      onClose={cancel}
      title={
        <>
          {tool.icon && (
            <tool.icon aria-hidden="true" className="mr-2 inline size-4 align-[-0.125em] text-brand" />
          )}
          {tool.title(client.username)}
        </>
      }
      subtitle={tool.subtitle(client.username)}
      footer={
        <>
          <Button disabled={busy && !tool.cancelsWhileBusy} onClick={cancel}>
            Cancel
          </Button>
          <Button
            type="submit"
            className="max-[359px]:px-2"
            form={formId}
            variant={variant}
            busy={busy}
            disabled={!tool.isComplete(entries)}
          >
            {busy ? busyLabel : label}
          </Button>
        </>
      }
    >
      <form id={formId} onSubmit={confirm} className="grid grid-cols-1 gap-4">
        <tool.Body client={client} candidates={candidates} entries={entries} onChange={change} />
        <TextField
          type="password"
          // Keeps the browser from filling in the saved login password.
          autoComplete="new-password"
          label="Enter Transaction Password"
          placeholder="Enter Transaction password"
          {...tool.passwordField}
          value={entries.password}
          onChange={(password) => change({ password })}
        />
      </form>
    </Dialog>
  );
}
