/*
 * Lets the user pick what to copy from a client and to whom. The choice itself lives in the
 * dialog's entries; only the search is kept here, and each tick reports a new list or set of parts
 * through onChange. Users who are chosen but hidden by the search stay chosen, so they are named
 * below the list.
 */
import { useMemo } from "react";
import type { AccountRef } from "@/core/accounts/chain";
import type { ReceivedId } from "@/core/read";
import { useSearch } from "@/core/table/useSearch";
import { VirtualList } from "@/core/table/VirtualList";
import { toast } from "@/core/toast";
import { Checkbox } from "@/core/ui/controls/Checkbox";
import { SearchBox } from "@/core/ui/fields/SearchBox";
import { COPY_PARTS, type ToolBodyProps } from "./entries";

const HEADING = "font-medium text-muted text-xs";

/**
 * In capitals, as the list shows its names, so that both read alike.
 */
const nameOf = ({ username, name }: AccountRef) => (username || name).toUpperCase();

const searchFields = ({ username, name, id }: AccountRef) => [username, name, id];

export function CopyBody({ client, candidates, entries: { parts, targetIds }, onChange }: ToolBodyProps) {
  // The client is the source of the copy and must not be its own target.
  const others = useMemo(() => candidates.filter(({ id }) => id !== client.id), [candidates, client.id]);
  const { rows, query, setQuery } = useSearch(others, searchFields);
  // A query of nothing but spaces lists everyone.
  const listed = query.trim() ? rows : others;
  const chosen = useMemo(() => new Set(targetIds), [targetIds]);
  // The comparison is by object, so the search has to hand back the same objects that it was
  // given.
  const hidden = others.filter((other) => chosen.has(other.receivedId) && !listed.includes(other));
  const hiddenNames = hidden.map(nameOf).join(", ");
  // Someone hidden rules this out: with Chetan chosen and only Bina listed and ticked, the button
  // still says Select All. An empty list would count as all chosen, but then the button is not
  // shown.
  const isAllChosen = hidden.length === 0 && listed.every(({ receivedId }) => chosen.has(receivedId));
  const chooseAll = () => {
    // Replaces the whole choice instead of adding to it. If Chetan is chosen while the search
    // lists only Bina, Bina alone remains and the toast names Chetan.
    onChange({ targetIds: isAllChosen ? [] : listed.map(({ receivedId }) => receivedId) });
    if (hiddenNames)
      toast.warning("Only the listed users are selected now", { detail: `Not any more: ${hiddenNames}` });
  };
  // A new target goes to the end, so the ids are sent in the order of ticking.
  const tick = (id: ReceivedId, on: boolean) =>
    onChange({ targetIds: on ? [...targetIds, id] : targetIds.filter((other) => other !== id) });
  return (
    <>
      <fieldset className="grid gap-x-3 min-[360px]:grid-cols-2">
        <legend className={`mb-1 ${HEADING}`}>Select what data you want to copy:</legend>
        {COPY_PARTS.map(({ key, label }) => (
          <Checkbox
            key={key}
            label={label}
            checked={parts[key]}
            onChange={(on) => onChange({ parts: { ...parts, [key]: on } })}
          />
        ))}
      </fieldset>
      <div className="grid grid-cols-1 gap-2">
        <div className="flex items-center justify-between gap-3">
          <h3 className={HEADING}>Select users to apply ({targetIds.length} selected):</h3>
          {listed.length > 0 && (
            <button
              type="button"
              className="-m-2 shrink-0 p-2 font-semibold text-brand text-xs"
              onClick={chooseAll}
            >
              {isAllChosen ? "Deselect All" : "Select All"}
            </button>
          )}
        </div>
        <SearchBox
          label="Search users..."
          value={query}
          onChange={setQuery}
          // Enter here must not start the copy.
          onKeyDown={(event) => event.key === "Enter" && event.preventDefault()}
        />
        <div className="h-44 overflow-y-auto rounded-lg border border-line px-3 py-1">
          {listed.length === 0 && (
            <p className="py-16 text-center text-muted text-sm">No target users found</p>
          )}
          <VirtualList items={listed} itemKey={({ id }) => id} height={32}>
            {({ receivedId, username, name }) => (
              <Checkbox
                label={username || name}
                className="wrap-anywhere uppercase"
                checked={chosen.has(receivedId)}
                onChange={(on) => tick(receivedId, on)}
              />
            )}
          </VirtualList>
        </div>
        {hidden.length > 0 && (
          <p className="line-clamp-2 wrap-anywhere text-muted text-xs">Also selected: {hiddenNames}</p>
        )}
      </div>
    </>
  );
}
