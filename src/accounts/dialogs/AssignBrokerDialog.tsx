/*
 * Lets the user pick another broker for an account from a searchable list and sends the choice.
 * The search narrows the rows, the chosen id is looked up among those rows, and only a broker
 * found there that differs from the current one can be sent. A click on a row just chooses it; the
 * submit button and Enter in the search box send through the same function.
 */
import { Check } from "lucide-react";
import { useRef, useState } from "react";
import type { AccountRef, ReceivedAccount } from "@/core/accounts/chain";
import { FormDialog } from "@/core/overlay/FormDialog";
import { useSearch } from "@/core/table/useSearch";
import { VirtualList } from "@/core/table/VirtualList";
import { Button } from "@/core/ui/controls/Button";
import { SearchBox } from "@/core/ui/fields/SearchBox";
import { assignBroker } from "./actions";
import { type EditDialogProps, useDialogSubmit } from "./useDialogSubmit";

interface AssignBrokerDialogProps extends EditDialogProps {
  account: Omit<ReceivedAccount, "name"> & { brokerId: string };
  brokers: readonly ReceivedAccount[];
  onSaved?: (broker: AccountRef) => void;
}

const namesOf = ({ name, username }: AccountRef) => [name, username];

export default function AssignBrokerDialog({
  account: { id, receivedId, username, brokerId },
  brokers,
  onSaved,
  ...dialog
}: AssignBrokerDialogProps) {
  const searchBox = useRef<HTMLInputElement>(null);
  // Starts as the current broker, so that row is marked at first but cannot be submitted. The id
  // outlives a search that hides its row, and the choice counts again once the row is back.
  const [chosenId, setChosenId] = useState(brokerId);
  const { rows, query, setQuery, findFirst } = useSearch(brokers, namesOf);
  // Not one that the search has hidden.
  const chosen = rows.find((broker) => broker.id === chosenId);
  const canSubmit = chosen !== undefined && chosenId !== brokerId;
  const [save, busy] = useDialogSubmit(`setting:${id}:broker`, dialog, chosenId);
  // Takes the broker as an argument so that the request, the sentence about it and `onSaved` all
  // name the same one.
  const submit = (broker: ReceivedAccount) =>
    save(() => assignBroker(receivedId, broker), {
      what: `Assign ${username} to the broker ${broker.username}`,
      where: `the settings of ${username}`,
      onSaved: () => onSaved?.(broker),
      done: "Broker assigned successfully!",
      refused: "Failed to assign broker.",
    });
  /** The first Enter chooses what was searched for, and the next confirms it. */
  const onEnter = () => {
    // With a blank search Enter goes for the chosen row, so it cannot change the choice.
    const best = query.trim() ? findFirst() : chosen;
    // If the search finds broker 7 while 3 is chosen, the first Enter sets 7 and sends nothing.
    // The second finds 7 again, now the chosen row, and submits it, unless 7 is the account's
    // current broker. The search box ignores repeated key events, so holding Enter down does not
    // run both steps.
    if (best && best.id !== chosenId) setChosenId(best.id);
    else if (best && best === chosen && canSubmit) submit(best);
  };
  return (
    <FormDialog
      open
      title="Assign Broker"
      subtitle={username}
      busy={busy}
      onClose={dialog.onClose}
      initialFocus={searchBox}
      actions={
        <Button variant="primary" busy={busy} disabled={!canSubmit} onClick={() => chosen && submit(chosen)}>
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
        onKeyDown={({ key, repeat }) => key === "Enter" && !repeat && onEnter()}
      />
      <div className="h-64 overflow-y-auto rounded-xl border border-line">
        {rows.length === 0 && <p className="p-8 text-center text-muted text-sm">No Matches Found</p>}
        <VirtualList items={rows} itemKey={({ id }) => id} height={52}>
          {(broker) => (
            <button
              type="button"
              aria-pressed={broker === chosen}
              onClick={() => setChosenId(broker.id)}
              className="flex h-13 w-full items-center gap-3 px-3 text-left -outline-offset-2 hover:bg-hover aria-pressed:bg-brand/10 aria-pressed:text-brand"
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
