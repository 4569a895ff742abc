import { PanelLeftClose, PanelLeftOpen, X } from "lucide-react";
import { useMemo, useState } from "react";
import type { AccountRef } from "@/core/accounts/chain";
import { LevelFilterChips } from "@/core/accounts/filter/LevelFilterChips";
import { LevelFilterMenus } from "@/core/accounts/filter/LevelFilterMenus";
import { InitialsList, LevelFilterSheet } from "@/core/accounts/filter/LevelFilterSheet";
import { buildLevelOptions } from "@/core/accounts/filter/model";
import type { Level, LevelKey } from "@/core/accounts/levels";
import { BottomSheet } from "@/core/overlay/BottomSheet";
import { ListSearch } from "@/core/table/ListSearch";
import { useBelow } from "@/core/ui/breakpoints";
import { Button } from "@/core/ui/controls/Button";
import { FilterChips } from "@/core/ui/controls/FilterChips";
import { cx } from "@/core/ui/cx";
import { Badge } from "@/core/ui/display/Badge";
import { PulsingDot } from "@/core/ui/display/PulsingDot";
import { SearchBox } from "@/core/ui/fields/SearchBox";
import { Toolbar } from "@/core/ui/page/Page";
import { Exports, FilterButton, SheetFooter } from "../../frame/controls";
import type { LevelScreen } from "./descriptors";
import { exportPositionsExcel, exportPositionsPdf } from "./statement";
import type { LevelPositions } from "./useLevelPositions";

interface BarProps {
  screen: LevelScreen;
  state: LevelPositions;
  account: AccountRef;
}

interface WideBarProps extends BarProps {
  isPaneShown: boolean;
  onTogglePane: () => void;
}

/** The level filters, the symbol search and the statements. The client screen filters by symbol only. */
export function PositionFilterBar(props: WideBarProps) {
  const isClient = props.screen.lower.length === 0;
  const isCompact = useBelow(isClient ? "sm" : "md");
  if (!isCompact) return <WideBar {...props} />;
  return (
    // Icons are dropped to fit everything in one row; the smallest phones get two rows.
    <Toolbar className="max-[359px]:*:grow [&>button]:px-3! [&>button>svg:not(.animate-spin)]:hidden">
      <div className="min-w-24 flex-1 max-[359px]:basis-full max-[399px]:[&_input]:placeholder:text-sm min-[360px]:max-[379px]:[&_span>svg]:hidden">
        <SearchBox
          label="Search symbol..."
          value={props.state.list.query}
          onChange={props.state.list.setQuery}
        />
      </div>
      {isClient ? <SymbolFilter {...props} /> : <LevelFilter {...props} />}
      <Statements {...props} short />
    </Toolbar>
  );
}

const SIGNS: Partial<Record<LevelKey, string>> = { super: "👑", broker: "🏢" };
const menuTexts = ({ key, word }: Level) => ({ label: `${SIGNS[key] ?? "👤"} ${word}` });

function WideBar({ isPaneShown, onTogglePane, ...props }: WideBarProps) {
  const { screen, state, account } = props;
  const hasLevels = screen.lower.length > 0;
  const verb = isPaneShown ? "Hide" : "Show";
  const PaneIcon = isPaneShown ? PanelLeftClose : PanelLeftOpen;
  return (
    <Toolbar>
      <Button
        title={`${verb} ${screen.paneWord} Sidebar`}
        icon={<PaneIcon className="size-4" />}
        onClick={onTogglePane}
        className="max-md:hidden"
      >
        <span className="@max-xl:sr-only">
          {verb} {screen.paneWord}s
        </span>
      </Button>
      {hasLevels && <PulsingDot className="text-buy" />}
      <h2 className="max-w-64 truncate text-sm font-semibold">
        {screen.level.word} : {account.username}
      </h2>
      <span className="mr-auto flex">
        <Badge tone="brand">📊 Standing: {state.book?.positions.length ?? "--"}</Badge>
      </span>
      <div
        className={cx(
          "flex flex-wrap items-center gap-2 [&>div:has([type=search])]:min-w-44",
          // The level screens' hint brings its own magnifier.
          hasLevels
            ? "@max-7xl:order-last @max-7xl:w-full [&_svg:has(+[type=search])]:hidden"
            : "@max-3xl:order-last @max-3xl:w-full",
        )}
      >
        <LevelFilterMenus filter={state.filter} texts={menuTexts} />
        <ListSearch list={state.list} placeholder={hasLevels ? "🔍 Search symbol..." : "Search symbol..."} />
        {hasLevels && state.isFiltered && (
          <Button variant="quiet" icon={<X className="size-4" />} onClick={state.reset}>
            {screen.clearLabel}
          </Button>
        )}
      </div>
      <div className="flex gap-2">
        <Statements {...props} />
      </div>
    </Toolbar>
  );
}

function Statements({ screen, state: { list, book }, account, short }: BarProps & { short?: boolean }) {
  const statement = { level: screen.level, account, positions: list.rows, booked: book?.booked ?? 0 };
  return (
    <Exports
      short={short}
      disabled={list.rows.length === 0}
      onExcel={() => exportPositionsExcel(statement)}
      onPdf={() => exportPositionsPdf(statement)}
    />
  );
}

/** Puts the chips on a line of their own under the toolbar's controls. */
const CHIP_LINE = "order-last w-full";

function LevelFilter({ screen, state: { filter, isFiltered, reset } }: BarProps) {
  const [isOpen, setOpen] = useState(false);
  const close = () => setOpen(false);
  const levels = useMemo(
    () => filter.levels.filter((level) => buildLevelOptions(filter.rows, level).length > 0),
    [filter.levels, filter.rows],
  );
  return (
    <>
      {levels.length > 0 && (
        <FilterButton title={screen.filterTitle} isActive={isFiltered} onClick={() => setOpen(true)} />
      )}
      {isFiltered && (
        <div className={CHIP_LINE}>
          <LevelFilterChips filter={filter} onClear={reset} />
        </div>
      )}
      <LevelFilterSheet
        open={isOpen}
        onClose={close}
        filter={{ ...filter, levels }}
        title="Filter Positions"
        subtitle={screen.sheetSubtitle}
        footer={
          <SheetFooter clearLabel="Clear All" onClear={isFiltered ? reset : undefined} onApply={close} />
        }
      />
    </>
  );
}

const ALL_SYMBOLS = { value: "", label: "All Symbols" };

function SymbolFilter({ screen, state: { book, list } }: BarProps) {
  const [isOpen, setOpen] = useState(false);
  const close = () => setOpen(false);
  const { query, setQuery } = list;
  const clear = () => setQuery("");
  const options = useMemo(() => {
    const symbols = new Set(book?.positions.map(({ symbol, token }) => symbol || token).filter(Boolean));
    return [...symbols].sort().map((symbol) => ({ value: symbol, label: symbol }));
  }, [book]);
  const marked = options.find(({ value }) => value.toLowerCase() === query.toLowerCase())?.value ?? query;
  return (
    <>
      {options.length > 0 && (
        <FilterButton title={screen.filterTitle} isActive={query !== ""} onClick={() => setOpen(true)} />
      )}
      {query && (
        <div className={CHIP_LINE}>
          <FilterChips
            chips={[{ label: `Symbol: ${query}`, onRemove: clear }]}
            clearLabel={screen.clearLabel}
            onClear={clear}
          />
        </div>
      )}
      <BottomSheet
        open={isOpen}
        onClose={close}
        title="Filter Positions"
        subtitle={screen.sheetSubtitle}
        footer={<SheetFooter clearLabel="Clear Filter" onClear={query ? clear : undefined} onApply={close} />}
      >
        <InitialsList
          options={options}
          first={ALL_SYMBOLS}
          value={marked}
          onChange={setQuery}
          searchLabel="Search symbol..."
          emptyText="No symbols match search"
        />
      </BottomSheet>
    </>
  );
}
