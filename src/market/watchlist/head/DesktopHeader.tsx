/*
 * Lays out the title, the filter box, the add field and two toggle buttons in one row. It keeps no
 * state: the filter text and both modes come in as props, and each change goes back through a
 * callback. The props it does not use itself pass on to the add field.
 */
import { List, Map as MapIcon, Plus, X } from "lucide-react";
import type { RefObject } from "react";
import { Button } from "@/core/ui/controls/Button";
import { SearchBox } from "@/core/ui/fields/SearchBox";
import { AddField } from "../add/AddField";
import type { AddSymbols } from "../add/AddMark";

interface DesktopHeaderProps extends AddSymbols {
  filter: string;
  onFilter: (text: string) => void;
  filterField: RefObject<HTMLInputElement | null>;
  /**
   * Filled only while isAdding is true, because the add field is not mounted otherwise. Code that
   * wants to focus it has to turn adding on first and wait for the render.
   */
  addField: RefObject<HTMLInputElement | null>;
  isAdding: boolean;
  /**
   * Takes the wanted state and not a toggle: the button passes the opposite of the isAdding it was
   * drawn with.
   */
  setAdding: (isAdding: boolean) => void;
  isMap: boolean;
  setMap: (isMap: boolean) => void;
}

/** The head of the watchlist on wide windows. */
export function DesktopHeader({
  filter,
  onFilter,
  filterField,
  addField,
  isAdding,
  setAdding,
  isMap,
  setMap,
  ...adding
}: DesktopHeaderProps) {
  return (
    <header className="flex h-13 shrink-0 items-center gap-2 border-line border-b bg-surface px-3">
      <h1 className="flex h-full items-center border-brand border-b-2 px-1 font-bold text-dense text-brand tracking-wide">
        WATCHLIST
      </h1>
      <span className="flex-1" />
      <SearchBox
        ref={filterField}
        value={filter}
        onChange={onFilter}
        label="Search the watchlist"
        placeholder="Search symbol..."
        className="w-52!"
      />
      {isAdding && <AddField ref={addField} {...adding} />}
      <Button
        icon={isMap ? <List className="size-4" /> : <MapIcon className="size-4" />}
        title={isMap ? "Switch to List View" : "Show Market Map (Heatmap)"}
        variant={isMap ? "buy" : "secondary"}
        className="text-xs! uppercase"
        onClick={() => setMap(!isMap)}
      >
        {isMap ? "List View" : "Market Map"}
      </Button>
      <Button
        icon={isAdding ? <X className="size-4" /> : <Plus className="size-4" />}
        variant={isAdding ? "sell" : "primary"}
        className="text-xs! uppercase"
        aria-label={isAdding ? "Cancel" : "Add Symbol"}
        onClick={() => setAdding(!isAdding)}
      >
        {isAdding ? "Cancel" : "Add Symbol"}
      </Button>
    </header>
  );
}
