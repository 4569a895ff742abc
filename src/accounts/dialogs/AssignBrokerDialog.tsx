import { Check } from "lucide-react";
import { useRef, useState } from "react";
import type { AccountRef, ReceivedAccount } from "@/core/accounts/chain";
import { FormDialog } from "@/core/overlay/FormDialog";
import type { ReceivedId } from "@/core/read";
import { useSearch } from "@/core/table/useSearch";
import { VirtualList } from "@/core/table/VirtualList";
import { Button } from "@/core/ui/controls/Button";
import { SearchBox } from "@/core/ui/fields/SearchBox";
import { assignBroker } from "./actions";
import { type EditDialogProps, useDialogSubmit } from "./useDialogSubmit";

interface AssignBrokerDialogProps extends EditDialogProps<AccountRef> {
  account: { receivedId: ReceivedId; username: string; brokerId: string };
  brokers: readonly ReceivedAccount[];
}

const namesOf = ({ name, username }: AccountRef) => [name, username];

export default function AssignBrokerDialog({ account, brokers, ...dialog }: AssignBrokerDialogProps) {
  const searchBox = useRef<HTMLInputElement>(null);
  const [chosenId, setChosenId] = useState(account.brokerId);
  const chosen = brokers.find(({ id }) => id === chosenId);
  const { rows, query, setQuery } = useSearch(brokers, namesOf, { keepBlanks: true });
  const [save, busy] = useDialogSubmit(dialog, {
    done: "Broker assigned successfully!",
    refused: "Failed to assign broker.",
  });
  const submit = () => chosen && save(() => assignBroker(account.receivedId, chosen), chosen);
  return (
    <FormDialog
      open
      title="Assign Broker"
      subtitle={account.username}
      busy={busy}
      onClose={dialog.onClose}
      initialFocus={searchBox}
      actions={
        <Button variant="primary" busy={busy} disabled={!chosen} onClick={submit}>
          Submit
        </Button>
      }
    >
      <SearchBox
        ref={searchBox}
        label="SEARCH BROKER BY NAME / CODE..."
        className="[&_input]:uppercase max-sm:[&_input]:placeholder:text-xs"
        value={query}
        onChange={setQuery}
        disabled={busy}
      />
      <div className="h-64 overflow-y-auto rounded-xl border border-line">
        {rows.length === 0 && <p className="p-8 text-center text-muted text-sm">No Matches Found</p>}
        <VirtualList items={rows} itemKey={({ id }) => id} height={52}>
          {(broker) => (
            <button
              type="button"
              aria-pressed={broker === chosen}
              disabled={busy}
              onClick={() => setChosenId(broker.id)}
              className="flex h-13 w-full items-center gap-3 px-3 text-left -outline-offset-2 enabled:hover:bg-hover aria-pressed:bg-brand/10 aria-pressed:text-brand"
            >
              <span className="min-w-0 flex-1 *:block *:truncate">
                <span className="font-semibold text-sm uppercase">{broker.name || "N/A"}</span>
                <span className="text-muted text-xs">ID: {broker.username || "N/A"}</span>
              </span>
              {broker === chosen ? (
                <Check className="size-4" />
              ) : (
                <span className="text-muted text-xs">Go</span>
              )}
            </button>
          )}
        </VirtualList>
      </div>
    </FormDialog>
  );
}
