/*
 * Lets the user find symbols by folder or by search and add them from a full-page dialog.
 * AddSymbolSheet owns the term and the open folder, and Content derives from them what to show:
 * the folder list, one folder's symbols or the search results. Each symbol row gets its state from
 * useAdd, so a tap updates the mark without closing the sheet. The two variants supply the texts
 * and a flag for the layout differences.
 */
import { ChevronLeft, ChevronRight, Folder, Search } from "lucide-react";
import { type ReactNode, type RefObject, useRef, useState } from "react";
import { useBackHandler } from "@/core/overlay/back-button";
import { Dialog } from "@/core/overlay/Dialog";
import { BAND } from "@/core/overlay/layers";
import { type Segment, segmentOf } from "@/core/segments";
import type { Instrument } from "@/core/symbols/instruments";
import { expiryText } from "@/core/symbols/names";
import { SymbolName } from "@/core/symbols/SymbolName";
import { useSymbolLoad } from "@/core/symbols/symbols";
import { useSymbolSearch } from "@/core/symbols/useSymbolSearch";
import { ListPlaceholder } from "@/core/table/ListPlaceholder";
import { VirtualList } from "@/core/table/VirtualList";
import { useBrandStyle } from "@/core/ui/brand-style";
import { ChipTabs } from "@/core/ui/controls/ChipTabs";
import { ICON_SHAPES, IconButton } from "@/core/ui/controls/IconButton";
import { cx } from "@/core/ui/cx";
import { SearchBox } from "@/core/ui/fields/SearchBox";
import { BackHeader } from "@/core/ui/page/BackHeader";
import { EmptyState } from "@/core/ui/states/EmptyState";
import { LoadFailed } from "@/core/ui/states/LoadFailed";
import { AddMark, type AddSymbols, useAdd } from "./AddMark";
import { useFolderSymbols, useOpenFolders } from "./folders";

/** What differs between the brands' sheets. */
interface SheetVariant {
  /**
   * Changes more than texts: it also picks the header layout, sets folder labels in capitals and
   * leaves out the empty state of the symbol list.
   */
  isClassic: boolean;
  placeholder: string;
  all: string;
  back: string;
  expiry: string;
  /**
   * The text follows the folder's label directly, so it has to bring its own leading space: 25
   * symbols give " · 25" or " 25 symbols".
   */
  count: (symbols: number) => string;
  badge: (type: string) => string;
}

const STANDARD: SheetVariant = {
  isClassic: false,
  placeholder: "Search e.g. gold, nifty, infy",
  all: "All",
  back: "All exchanges",
  expiry: "Expiry ",
  count: (symbols) => ` · ${symbols}`,
  // A type without a badge falls back to its own name in capitals, so the badge isn't left blank
  // for an unknown segment.
  badge: (type) => segmentOf(type)?.badge ?? type.toUpperCase(),
};

const CLASSIC: SheetVariant = {
  isClassic: true,
  placeholder: "Search & add symbols (e.g. infy, nse, gold)...",
  all: "All Exchanges",
  back: "Back",
  expiry: "Exp: ",
  count: (symbols) => ` ${symbols} symbols`,
  badge: (type) => type.toUpperCase(),
};

interface AddSymbolSheetProps extends AddSymbols {
  open: boolean;
  onClose: () => void;
  isClassic?: boolean;
}

/** Browses or searches the account's segments and adds symbols with one tap. */
export function AddSymbolSheet({ open, onClose, isClassic, ...adding }: AddSymbolSheetProps) {
  // Passed both to the search box and to the dialog as its initial focus.
  const field = useRef<HTMLInputElement>(null);
  // After the device's back button it reopens where it was; after its own arrow, from the start.
  const [term, setTerm] = useState("");
  // Undefined stands for the "All" chip, where the folder list shows unless a search is running.
  const [folder, setFolder] = useState<Segment>();
  // Loaded with the screen, so that the sheet opens complete.
  const folders = useOpenFolders();
  // The dialog's own onClose skips the two resets, which is how term and folder last until the
  // next opening. They are held here and not in Content, so they don't depend on whether Dialog
  // keeps its children mounted while closed.
  const leave = () => {
    onClose();
    setTerm("");
    setFolder(undefined);
  };
  return (
    <Dialog bare fullPage label="Add symbol" open={open} onClose={onClose} initialFocus={field}>
      <Content
        term={term}
        setTerm={setTerm}
        folders={folders}
        folder={folder}
        setFolder={setFolder}
        field={field}
        adding={adding}
        onBack={leave}
        variant={isClassic ? CLASSIC : STANDARD}
      />
    </Dialog>
  );
}

interface ContentProps {
  term: string;
  setTerm: (term: string) => void;
  folders: readonly Segment[];
  folder: Segment | undefined;
  setFolder: (folder: Segment | undefined) => void;
  field: RefObject<HTMLInputElement | null>;
  adding: AddSymbols;
  onBack: () => void;
  variant: SheetVariant;
}

function Content(props: ContentProps) {
  const { term, setTerm, folders, folder, setFolder, field, adding, onBack, variant } = props;
  const { isClassic } = variant;
  const { page } = useBrandStyle();
  // Hooks must run on every render, so the folder lookup and the search are both called, whichever
  // of them ends up on screen.
  const local = useFolderSymbols(folders, folder, term);
  const search = useSymbolSearch(term);
  // Back leaves the open folder for the folder list and keeps the term.
  useBackHandler(folder !== undefined, () => setFolder(undefined), BAND.stacked);
  // A term of spaces only counts as no search, so the folder view stays.
  const isSearch = term.trim() !== "";
  // Local matches win and aren't mixed with search results: with 3 local matches for a term those
  // 3 show, with none search.found does. The search gets the term but not the folder, so its
  // results aren't limited to the open one. Without a term an empty folder stays empty.
  const symbols = isSearch && !local.length ? search.found : local;
  // Built once and placed in whichever header the variant uses, so both share the same field, term
  // and busy mark.
  const searchBox = (
    <SearchBox
      ref={field}
      value={term}
      onChange={setTerm}
      busy={search.isSearching}
      label="Search symbols"
      placeholder={variant.placeholder}
      className="border-brand!"
    />
  );
  return (
    <>
      {isClassic ? (
        <div className="flex items-center gap-2 py-2 pr-4 pl-2">
          <IconButton label="Back" onClick={onBack}>
            <ChevronLeft />
          </IconButton>
          {searchBox}
        </div>
      ) : (
        <>
          <BackHeader title="Add symbol" onBack={onBack} />
          <div className="px-4 pb-2">{searchBox}</div>
        </>
      )}
      {folders.length > 0 && (
        <ChipTabs
          items={[
            { key: "", label: variant.all, active: !folder, onClick: () => setFolder(undefined) },
            ...folders.map((one) => ({
              key: one.type,
              label: <span className={cx(isClassic && "uppercase")}>{one.watchLabel}</span>,
              active: one === folder,
              // Stores the folder object itself, because the chip's active test compares by
              // identity and not by type. A copy with the same type would open the folder but
              // leave its chip unmarked.
              onClick: () => setFolder(one),
            })),
          ]}
        />
      )}
      <div className="mt-1 min-h-0 flex-1 overflow-y-auto overscroll-contain pb-6">
        {folder && !isSearch && (
          <div
            className="sticky top-0 z-[2] flex h-10 items-center gap-2 px-4 font-semibold text-muted text-xs uppercase"
            style={{ background: page }}
          >
            {isClassic && <Folder aria-hidden="true" className="size-4" />}
            <span className="flex-1">
              {folder.watchLabel}
              {variant.count(local.length)}
            </span>
            <button type="button" onClick={() => setFolder(undefined)} className="h-10 text-brand">
              {variant.back}
            </button>
          </div>
        )}
        {folder || isSearch ? (
          <SymbolList symbols={symbols} search={search} variant={variant} adding={adding} />
        ) : (
          folders.length > 0 && (
            <Block>
              <ul>
                {folders.map((one) => (
                  <FolderRow
                    key={one.type}
                    folder={one}
                    isClassic={isClassic}
                    onOpen={() => setFolder(one)}
                  />
                ))}
              </ul>
            </Block>
          )
        )}
      </div>
    </>
  );
}

/** Groups rows in one block, in the brand's list style. */
function Block({ children }: { children: ReactNode }) {
  const { rows, card } = useBrandStyle();
  // The flat style has lines above and below and no background; the other is an inset rounded
  // card. Clipping the overflow cuts rows at the corners without creating a scroll container, so
  // the div around the block stays the one that scrolls.
  const isFlat = rows === "lines";
  return (
    <div
      className={cx("border-line [overflow:clip]", isFlat ? "border-y" : "mx-3 rounded-2xl border")}
      style={isFlat ? undefined : { background: card }}
    >
      {children}
    </div>
  );
}

interface FolderRowProps {
  folder: Segment;
  isClassic: boolean;
  onOpen: () => void;
}

function FolderRow({ folder, isClassic, onOpen }: FolderRowProps) {
  // These are values known only at run time, so the colours go into the style attribute while the
  // shape can pick between fixed classes.
  const { icon, tint, accentInk } = useBrandStyle();
  return (
    <li className="border-line not-last:border-b">
      <button
        type="button"
        onClick={onOpen}
        className="flex min-h-15 w-full items-center gap-3 px-3.5 text-left -outline-offset-2 active:bg-hover"
      >
        <span
          className={cx(
            "grid size-9 shrink-0 place-items-center [&_svg]:size-4.5",
            icon === "circle" ? ICON_SHAPES.circle : ICON_SHAPES.square,
          )}
          style={{ background: tint(0.12), color: accentInk }}
        >
          <Folder />
        </span>
        <span className="min-w-0 flex-1">
          <span className={cx("block truncate font-semibold text-sm", isClassic && "uppercase")}>
            {folder.watchLabel}
          </span>
          <span className="block text-muted text-xs">Browse instruments</span>
        </span>
        <ChevronRight aria-hidden="true" className="size-4 text-muted" />
      </button>
    </li>
  );
}

interface SymbolListProps {
  symbols: readonly Instrument[];
  search: ReturnType<typeof useSymbolSearch>;
  variant: SheetVariant;
  adding: AddSymbols;
}

function SymbolList({ symbols, search, variant, adding }: SymbolListProps) {
  // The state of the symbol list itself, separate from the search, and needed only when there is
  // nothing to show.
  const load = useSymbolLoad();
  // Symbols on hand come first, so local matches stay visible even if the search failed. A symbol
  // without a symbolId is keyed by its position.
  if (symbols.length > 0) {
    return (
      <Block>
        <VirtualList items={symbols} itemKey={({ symbolId }, index) => symbolId ?? index} height={60}>
          {(symbol) => <SymbolRow symbol={symbol} variant={variant} adding={adding} />}
        </VirtualList>
      </Block>
    );
  }
  // Checked before the empty state, so that a failed search isn't reported as "No symbols found".
  if (search.failure) return <LoadFailed onRetry={search.retry} />;
  // Nothing is drawn while the search runs, as the search box already shows it is busy and an
  // empty state would flash before the results.
  if (search.isSearching) return null;
  // False for the classic variant, which therefore hands the placeholder no empty state.
  const empty = !variant.isClassic && (
    <EmptyState icon={<Search />} title="No symbols found" sub="Try another name or exchange" />
  );
  // Gets the load as well, since a missing symbol may only mean that the symbol list hasn't
  // arrived.
  return <ListPlaceholder load={load} empty={empty} />;
}

interface SymbolRowProps {
  symbol: Instrument;
  variant: SheetVariant;
  adding: AddSymbols;
}

function SymbolRow({ symbol, variant, adding }: SymbolRowProps) {
  // What remains after run is busy and isAdded, exactly the props of AddMark. The hook is called
  // per row, so each symbol has its own busy mark.
  const { run, ...state } = useAdd(symbol, adding);
  // An empty text drops the whole expiry line, prefix included.
  const end = expiryText(symbol, "DD MMM YYYY");
  return (
    <div className="relative flex min-h-15 items-center gap-3 border-line border-b px-3.5 py-1 active:bg-hover">
      <span className="min-w-0 flex-1">
        <span className="flex flex-wrap items-center gap-x-2">
          <SymbolName name={symbol.name} className="min-w-0 font-semibold text-sm" />
          <span className="shrink-0 rounded bg-well px-1.5 font-semibold text-3xs text-muted leading-4">
            {variant.badge(symbol.type)}
          </span>
        </span>
        {end && <span className="block text-muted text-xs">{variant.expiry + end}</span>}
      </span>
      {/* The button's hit area covers the whole row. */}
      <button type="button" onClick={run} className="after:absolute after:inset-0">
        <AddMark {...state} />
      </button>
    </div>
  );
}
