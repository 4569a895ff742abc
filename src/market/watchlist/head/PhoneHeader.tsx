/*
 * Draws one of two heads, classic or with a filter box, and beside either the sheet that adds
 * symbols. Whether the sheet is open is the only state held here; the filter text and the edit
 * mode belong to the parent. Both heads open the sheet through the same state, and the sheet
 * closes itself through onClose.
 */
import { Check, Menu, PencilLine, Plus } from "lucide-react";
import { type RefObject, useState } from "react";
import { toggleDrawer, useIsProvided } from "@/core/entry-points";
import { Button } from "@/core/ui/controls/Button";
import { IconButton } from "@/core/ui/controls/IconButton";
import { SearchBox } from "@/core/ui/fields/SearchBox";
import { DrawerHeader } from "@/core/ui/page/DrawerHeader";
import type { AddSymbols } from "../add/AddMark";
import { AddSymbolSheet } from "../add/AddSymbolSheet";

interface PhoneHeaderProps extends AddSymbols {
  isClassic: boolean;
  filter: string;
  onFilter: (text: string) => void;
  filterField: RefObject<HTMLInputElement | null>;
  /**
   * Decides the icon or colour of the edit button; a press asks the parent for the opposite value.
   */
  isEditing: boolean;
  /** Missing for a view-only login. */
  onEdit?: (isEditing: boolean) => void;
}

/** The head of the watchlist in narrow windows, with the sheet that adds symbols. */
export function PhoneHeader(props: PhoneHeaderProps) {
  const { isClassic, filter, onFilter, filterField, isEditing, onEdit, add, has } = props;
  const [isAdding, setAdding] = useState(false);
  // Shared by both branches, so the sheet opens, closes and adds in the same way under either
  // head.
  const sheet = { open: isAdding, onClose: () => setAdding(false), add, has };
  // The classic head has no filter box, so filterField stays unattached in this branch and a
  // caller has to cope with null.
  if (isClassic) {
    return (
      <>
        <ClassicHead isEditing={isEditing} onEdit={onEdit} onAdd={() => setAdding(true)} />
        <AddSymbolSheet {...sheet} isClassic />
      </>
    );
  }
  return (
    <div className="shrink-0 sideways:flex sideways:items-center sideways:*:first:flex-1">
      <DrawerHeader
        title="Quotes"
        right={
          <>
            {onEdit && (
              <IconButton variant="brand" label="Edit list" onClick={() => onEdit(!isEditing)}>
                {isEditing ? <Check /> : <PencilLine />}
              </IconButton>
            )}
            <IconButton variant="brand" label="Add symbol" onClick={() => setAdding(true)}>
              <Plus />
            </IconButton>
          </>
        }
      />
      <div className="px-3 pb-2 sideways:w-60 sideways:pb-0">
        <SearchBox
          ref={filterField}
          value={filter}
          onChange={onFilter}
          label="Search the watchlist"
          placeholder="Search symbol"
        />
      </div>
      <AddSymbolSheet {...sheet} />
    </div>
  );
}

/**
 * Without onEdit the edit button stays in its place but is disabled, while the other head leaves
 * it out altogether.
 */
function ClassicHead({
  isEditing,
  onEdit,
  onAdd,
}: Pick<PhoneHeaderProps, "isEditing" | "onEdit"> & { onAdd: () => void }) {
  // The menu button needs something to open. Where no drawer is provided, the same button goes one
  // step back in the browser history.
  const hasDrawer = useIsProvided(toggleDrawer);
  return (
    <header className="flex h-13 shrink-0 items-center gap-2 border-line border-b pr-3 pl-2">
      <IconButton
        label="Toggle Menu"
        data-tour="menu"
        onClick={() => (hasDrawer ? toggleDrawer() : window.history.back())}
      >
        <Menu />
      </IconButton>
      <h1 className="flex-1 font-bold text-base tracking-wide">WATCHLIST</h1>
      <IconButton
        label="Toggle Edit Mode"
        disabled={!onEdit}
        onClick={() => onEdit?.(!isEditing)}
        className={isEditing ? "bg-brand! text-on-brand!" : undefined}
      >
        <PencilLine />
      </IconButton>
      <Button
        variant="primary"
        size="small"
        icon={<Plus className="size-4" />}
        aria-label="Add Symbol"
        onClick={onAdd}
      >
        Add
      </Button>
    </header>
  );
}
