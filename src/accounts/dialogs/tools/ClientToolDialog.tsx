import { useState } from "react";
import type { ReceivedAccount } from "@/core/accounts/chain";
import { withOwnChanges } from "@/core/api/own-changes";
import { useSubmit } from "@/core/api/submit";
import { useLoad } from "@/core/api/useLoad";
import { concernsAccount, useReloadOnEvent } from "@/core/channel/useReloadOnEvent";
import { FormDialog } from "@/core/overlay/FormDialog";
import { IconTitle } from "@/core/overlay/IconTitle";
import { useCloseWhenSent } from "@/core/overlay/useCloseWhenSent";
import { TextField } from "@/core/ui/fields/TextField";
import type { EditDialogProps } from "../useDialogSubmit";
import { type Entries, initialEntries, readFunds, type ToolClient } from "./entries";
import { CLIENT_TOOLS, type ToolKind } from "./tools";

/** What closed tools keep for their next opening, by tool and client. */
export type ToolDrafts = Map<string, Partial<Entries>>;

interface ClientToolDialogProps extends EditDialogProps {
  kind: ToolKind;
  client: ToolClient;
  candidates: readonly ReceivedAccount[];
  drafts: ToolDrafts;
}

/** One of the client tools. It can be closed while its request runs; the toast and the reload still follow. */
export function ClientToolDialog({
  kind,
  client: listed,
  candidates,
  drafts,
  reload,
  onClose,
}: ClientToolDialogProps) {
  // The list may be an old one.
  const funds = useLoad(
    "single_user",
    { user_id: listed.receivedId },
    { read: readFunds, when: kind === "settle" },
  );
  const client = { ...listed, ...funds.data };
  const tool = CLIENT_TOOLS[kind];
  const title = tool.title(client.username);
  const key = `${kind}:${client.id}`;
  const [proposed, setProposed] = useState(() => initialEntries(client));
  const [entries, setEntries] = useState(() => ({ ...proposed, ...drafts.get(key) }));
  // An amount to settle that the user has not touched follows the balance.
  const { amount } = initialEntries(client);
  if (amount !== proposed.amount) {
    setProposed({ ...proposed, amount });
    if (entries.amount === proposed.amount) setEntries({ ...entries, amount });
  }
  // Not under the password, which confirms the figures that were read.
  useReloadOnEvent(() => !entries.password && funds.reload(), { concerns: concernsAccount(listed.id) });
  const [submit, busy, refuse] = useSubmit(key);
  const closeWhenSent = useCloseWhenSent(onClose, entries);
  const change = (changes: Partial<Entries>) => setEntries((before) => ({ ...before, ...changes }));

  const cancel = () => {
    // The proposed dates go on with the days.
    drafts.set(key, withOwnChanges<Partial<Entries>>({}, proposed, tool.keep?.(entries) ?? {}));
    onClose();
  };
  const confirm = async () => {
    const problem = tool.check?.(entries);
    if (problem) return refuse(...problem);
    const close = closeWhenSent();
    const { status } = await submit(() => tool.send(client, entries), {
      what: tool.what(client.username, entries),
      where: tool.where(client.username),
      done: tool.done(client.username, entries),
      ...tool.texts,
      reload: () => Promise.all([reload(), funds.reload()]),
      reloadIfRefused: true,
    });
    if (status !== "done" && status !== "unknown") return;
    drafts.delete(key);
    close();
  };

  return (
    <FormDialog
      open
      title={tool.icon ? <IconTitle icon={tool.icon}>{title}</IconTitle> : title}
      subtitle={tool.subtitle(client.username)}
      busy={busy}
      canSubmit={tool.isComplete(entries)}
      submitLabel={tool.button.label}
      busyLabel={tool.button.busyLabel ?? tool.button.label}
      submitVariant={tool.button.variant}
      onSubmit={confirm}
      onClose={cancel}
    >
      <tool.Body client={client} candidates={candidates} entries={entries} onChange={change} />
      <TextField
        type="password"
        name="password"
        // Keeps the browser from filling in the saved login password, and from replacing it.
        autoComplete="one-time-code"
        label="Enter Transaction Password"
        placeholder="Enter Transaction password"
        {...tool.passwordField}
        value={entries.password}
        onChange={(password) => change({ password })}
      />
    </FormDialog>
  );
}
