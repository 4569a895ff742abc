/*
 * Shows the phone's quote list, with search, a list or table view, an edit mode and the sheets for
 * a symbol and for the columns. useQuoteList owns the symbols and their order, and this tab
 * filters them by the search text and passes changes back. The same text also drives a symbol
 * search, whose results are offered below the list for adding. The view and the columns are stored
 * settings, while search, selection and open sheet last as long as the tab is mounted.
 */
import { Columns3, List, Pencil, Search, Table2, Trash2, X } from "lucide-react";
import { useMemo, useState } from "react";
import { useStoredSetting } from "@/core/platform/useStoredSetting";
import { text } from "@/core/read";
import { useSymbolSearch } from "@/core/symbols/useSymbolSearch";
import { SortableList } from "@/core/table/SortableList";
import { VirtualList } from "@/core/table/VirtualList";
import { contains, instrumentKey, type Listing, toListing } from "../../model/instruments";
import { withoutRepeats } from "../../model/market-list";
import { useTerminal } from "../../state/terminal";
import { toggled } from "../../state/useChartChoices";
import { type Navigation, symbolActions } from "../navigation";
import { HeaderIconButton, HeaderTextButton, SectionCaption, TerminalHeader } from "../ui/bars";
import { TerminalActionSheet, ticked } from "../ui/overlays";
import { EmptyText } from "../ui/rows";
import { SwipeRow } from "../ui/SwipeRow";
import {
  EditRow,
  NAME_CELL,
  QUOTE_COLUMNS,
  type QuoteColumn,
  QuoteListRow,
  QuoteTableRow,
  ResultRow,
  VALUE_CELL,
} from "./rows";
import { useQuoteList } from "./useQuoteList";

/**
 * Shared by the edit list and the normal list, so rows keep their height when edit mode is
 * switched.
 */
const ROW_HEIGHT = 64;
/**
 * Limits the symbols offered for adding, not the user's own list.
 */
const MOST_RESULTS = 20;

/**
 * A stored value that is not an array gives the three default columns. An empty array is valid and
 * leaves only the symbol names.
 */
const readColumns = (stored: unknown): string[] =>
  Array.isArray(stored) ? stored.map(text) : ["bid", "ask", "day"];

/**
 * The clear button appears only when there is text, and reports an empty text through the same
 * onChange as typing.
 */
const SearchField = ({ value, onChange }: { value: string; onChange: (value: string) => void }) => (
  <div className="border-line border-b px-3 py-2">
    <div className="flex h-9 items-center gap-2 rounded-lg bg-page pl-2.5 text-muted">
      <Search className="size-4 shrink-0" />
      <input
        type="search"
        aria-label="Search symbol"
        placeholder="enter symbol for search"
        value={value}
        onChange={({ target }) => onChange(target.value)}
        className="w-full text-base text-ink outline-none"
      />
      {value && (
        <HeaderIconButton label="Clear search" icon={X} className="text-muted" onClick={() => onChange("")} />
      )}
    </div>
  </div>
);

interface QuoteTableProps {
  quotes: readonly Listing[];
  columns: readonly QuoteColumn[];
  onTap: (instrument: Listing) => void;
}

/**
 * The width is 7.25rem for the name and 4.25rem for each column, so three columns need 20rem. On a
 * narrower screen the surrounding container scrolls sideways instead of squeezing the cells.
 */
const QuoteTable = ({ quotes, columns, onTap }: QuoteTableProps) => (
  <div style={{ minWidth: `${7.25 + 4.25 * columns.length}rem` }}>
    <div className="sticky top-0 z-1 flex h-8 items-center border-line border-b bg-page text-muted text-xs">
      <span className={NAME_CELL}>Symbol</span>
      {columns.map(({ key, title }) => (
        <span key={key} className={VALUE_CELL}>
          {title}
        </span>
      ))}
    </div>
    <VirtualList items={quotes} itemKey={instrumentKey} height={44}>
      {(one) => <QuoteTableRow instrument={one} columns={columns} onTap={() => onTap(one)} />}
    </VirtualList>
  </div>
);

export function QuotesTab({ open }: { open: Navigation }) {
  const { emptyText } = useTerminal();
  const list = useQuoteList();
  // Only a stored true opens the table; a missing or different value gives the list.
  const [isTable, setTable] = useStoredSetting("zr4QuotesTable", (stored) => stored === true);
  const [columnKeys, setColumnKeys] = useStoredSetting("zr4QuotesCols", readColumns);
  const [search, setSearch] = useState("");
  /** The selected ids; undefined outside edit mode. */
  const [selection, setSelection] = useState<readonly string[]>();
  // A Listing opens the actions of that symbol, "columns" opens the column choice, and undefined
  // closes either.
  const [sheet, setSheet] = useState<Listing | "columns">();
  const closeSheet = () => setSheet(undefined);

  // The search narrows the user's own list by name. The memo keeps the same array until the list
  // or the text changes, so a render for another reason does not filter again.
  const shown = useMemo(
    () => list.quotes.filter(({ name }) => contains(name, search)),
    [list.quotes, search],
  );
  const { found, isSearching, failure } = useSymbolSearch(search);
  // Leaves out repeated symbols, results without an id and symbols that are already in the list.
  // The cut to 20 comes last, so unusable results do not take up places. After a failed search
  // nothing is offered, even if found still holds symbols.
  const results = withoutRepeats((failure ? [] : found).map((symbol) => toListing(symbol)))
    .filter((result) => result.id && !list.quotes.some(({ id }) => id === result.id))
    .slice(0, MOST_RESULTS);

  // Takes the selection as a parameter because it is called only in edit mode, where the selection
  // is known to be defined.
  const editingHeader = (selected: readonly string[]) => {
    // every is true for an empty list, so without the length check the button would read None when
    // no symbol is shown.
    const areAllSelected = shown.length > 0 && shown.every(({ id }) => selected.includes(id));
    // The selection can change while the removal is awaited, so the update starts from the current
    // one and takes out just the removed ids. If edit mode was left meanwhile, it stays undefined
    // and is not opened again.
    const removeSelected = async () => {
      await list.remove(selected);
      setSelection((now) => now?.filter((id) => !selected.includes(id)));
    };
    // The All button replaces the selection with the ids now shown, so during a search it covers
    // the matches only.
    return {
      left: (
        <HeaderTextButton
          label={areAllSelected ? "None" : "All"}
          onClick={() => setSelection(areAllSelected ? [] : shown.map(instrumentKey))}
        />
      ),
      right: (
        <>
          {selected.length > 0 && (
            <HeaderIconButton
              label="Delete selected"
              icon={Trash2}
              className="text-sell"
              onClick={removeSelected}
            />
          )}
          <HeaderTextButton label="Done" className="font-semibold" onClick={() => setSelection(undefined)} />
        </>
      ),
    };
  };
  // The Columns button belongs to the table view. Edit symbols starts edit mode with an empty
  // array, which counts as set in the checks below, unlike undefined.
  const viewingHeader = {
    left: (
      <HeaderIconButton
        label={isTable ? "List view" : "Table view"}
        icon={isTable ? List : Table2}
        onClick={() => setTable(!isTable)}
      />
    ),
    right: (
      <>
        {isTable && <HeaderIconButton label="Columns" icon={Columns3} onClick={() => setSheet("columns")} />}
        <HeaderIconButton label="Edit symbols" icon={Pencil} onClick={() => setSelection([])} />
      </>
    ),
  };
  // The hint depends on whether a search is active; it becomes visible only when neither own
  // symbols nor results are shown and no search is running.
  const whenEmpty = search ? "No symbols found" : "No symbols. Search above to add.";

  // Edit mode takes precedence over the table and list views. Table columns follow the order of
  // QUOTE_COLUMNS, whatever the order in which they were switched on. Adding a result clears the
  // search only if the add succeeded and the text is still the one it was added from, so newer
  // typing is kept. The button for hidden symbols stays away during a search and in edit mode.
  return (
    <>
      <TerminalHeader title="Quotes" {...(selection ? editingHeader(selection) : viewingHeader)} />
      <SearchField value={search} onChange={setSearch} />
      <div className="min-h-0 flex-1 overflow-auto overscroll-contain">
        {selection && (
          <SortableList
            items={shown}
            itemKey={instrumentKey}
            height={ROW_HEIGHT}
            onMove={list.move}
            dragsAtOnce
          >
            {(one) => (
              <EditRow
                instrument={one}
                isSelected={selection.includes(one.id)}
                onToggle={() => setSelection(toggled(selection, one.id))}
              />
            )}
          </SortableList>
        )}
        {!selection && isTable && (
          <QuoteTable
            quotes={shown}
            columns={QUOTE_COLUMNS.filter(({ key }) => columnKeys.includes(key))}
            onTap={setSheet}
          />
        )}
        {!selection && !isTable && (
          <VirtualList items={shown} itemKey={instrumentKey} height={ROW_HEIGHT}>
            {(one) => (
              <SwipeRow actions={symbolActions(open, one)} onTap={() => setSheet(one)}>
                <QuoteListRow instrument={one} />
              </SwipeRow>
            )}
          </VirtualList>
        )}
        {results.length > 0 && <SectionCaption>Add symbol</SectionCaption>}
        {results.map((one) => (
          <ResultRow
            key={one.id}
            instrument={one}
            onAdd={async () => (await list.add(one)) && setSearch((now) => (now === search ? "" : now))}
          />
        ))}
        {shown.length + results.length === 0 && !isSearching && (
          <EmptyText>{emptyText("market", whenEmpty, "Loading quotes…")}</EmptyText>
        )}
        {!selection && !search && list.hiddenCount > 0 && (
          <button type="button" onClick={list.showHidden} className="w-full py-4 text-brand text-sm">
            Show {list.hiddenCount} hidden symbol(s)
          </button>
        )}
      </div>
      {sheet === "columns" && (
        <TerminalActionSheet
          title="Columns"
          onClose={closeSheet}
          items={QUOTE_COLUMNS.map(({ key, title }) => ({
            label: ticked(columnKeys.includes(key), title),
            // Switches one column on or off and stores the new set, so the choice is there the
            // next time the tab opens.
            run: () => setColumnKeys(toggled(columnKeys, key)),
          }))}
        />
      )}
      {typeof sheet === "object" && (
        <TerminalActionSheet
          title={sheet.name}
          onClose={closeSheet}
          items={[
            { label: "Trade", run: () => open.trade(sheet) },
            { label: "Chart", run: () => open.chart(sheet) },
            { label: "Properties", run: () => open.symbolPage(sheet, "props") },
            { label: "Statistics", run: () => open.symbolPage(sheet, "stats") },
            { label: "Depth of Market", run: () => open.depth(sheet) },
          ]}
        />
      )}
    </>
  );
}
