/*
 * Puts one level's profit-and-loss screen together so that table, cards, totals and exports work
 * from the same statement. The loaded entries feed the live book, the search narrows them to
 * `matching`, and idle ones are then dropped from the visible rows only. Below the `sm`
 * breakpoint, cards, chips and a totals bar take the place of columns, menus and footer.
 */
import { Inbox } from "lucide-react";
import { useMemo } from "react";
import { useNavigate } from "react-router";
import type { Level } from "@/core/accounts/levels";
import { ExportButton } from "@/core/documents/ExportButtons";
import { useSession } from "@/core/session/session";
import type { Column } from "@/core/table/columns";
import { ListSearch } from "@/core/table/ListSearch";
import { ResponsiveList } from "@/core/table/ResponsiveList";
import { useList } from "@/core/table/useList";
import { useBelow } from "@/core/ui/breakpoints";
import { Page, Toolbar, ToolbarEnd } from "@/core/ui/page/Page";
import { EmptyState } from "@/core/ui/states/EmptyState";
import type { PlView } from "./cells";
import { plColumns } from "./columns";
import { PL_SCREENS, type PlDescriptor } from "./descriptors";
import { exportsOf } from "./documents";
import { isIdle, type PlEntry } from "./entries";
import { PlAccountCard } from "./PlAccountCard";
import { PhoneSummary, PhoneTotals, PlSummaryCards } from "./summaries";
import { UplineChips, UplineMenus } from "./UplineFilters";
import { useLiveBook } from "./useLiveBook";
import { useStatement } from "./useStatement";

/**
 * Kept outside the component so that it has the same identity on each render; a fresh array would
 * look like a change to anything that compares by reference.
 */
const NO_COLUMNS: readonly Column<PlEntry>[] = [];
/** The footer's caption may run into its empty neighbour. */
const CAPTION = "[&_tfoot_td]:overflow-visible";
const rowKey = ({ id }: PlEntry) => id;

/** Booked and live profit and loss of the accounts of one level, with the viewer's share. */
export default function ProfitByLevel({ level }: { level: Level }) {
  // The key keeps one level's search and choices from carrying over to the next route.
  return <Profit key={level.key} screen={PL_SCREENS[level.key]} />;
}

function Profit({ screen }: { screen: PlDescriptor }) {
  const { word, key } = screen.level;
  const role = useSession((session) => session.role);
  const isPhone = useBelow("sm");
  const navigate = useNavigate();
  const statement = useStatement(screen);
  const { load, entries } = statement;
  // The book is given the loaded entries, not the search result, so typing in the search does not
  // change its input.
  const book = useLiveBook(entries);
  // The real columns cannot be passed here, since they are built further down from `matching`,
  // which is this hook's own result.
  const list = useList(entries, NO_COLUMNS, { search: screen.search.fields });
  const matching = list.rows;
  // Idle entries leave the list but stay in `matching`, which feeds the count, the deposit totals
  // and the exports. With 10 matches of which 3 are idle, the list has 7 rows while the count says
  // 10.
  const rows = useMemo(() => matching.filter((entry) => !isIdle(entry)), [matching]);
  const columns = useMemo(() => plColumns({ screen, book }, role, matching), [screen, book, role, matching]);

  const view = { screen, book };
  // As long as `load.data` is undefined the count is too, which tells "not known yet" apart from a
  // loaded result of 0.
  const count = load.data && matching.length;
  // Before the data arrives this text would begin with "undefined", so both uses are guarded: the
  // title tests `count`, the phone totals test `matching.length`.
  const counted = `${count} ${word}s`;
  const exports = <Exports {...view} entries={matching} excelLabel={isPhone ? "XLS" : "Excel"} />;
  return (
    <Page
      title={`${word} ${isPhone ? "P&L" : "Sharing"}`}
      count={isPhone || count === undefined ? undefined : counted}
      actions={isPhone && exports}
      onBack={() => (window.history.length > 1 ? navigate(-1) : navigate("/"))}
    >
      {isPhone ? (
        <PhoneSummary {...view} count={count} />
      ) : (
        <PlSummaryCards {...view} isKnown={count !== undefined} />
      )}
      <Toolbar>
        <ListSearch list={list} placeholder={screen.search.placeholder} busy={load.isFirst} />
        {isPhone ? (
          <UplineChips screen={screen} statement={statement} />
        ) : (
          <UplineMenus screen={screen} statement={statement} />
        )}
        {!isPhone && screen.exportsOnDesktop && <ToolbarEnd>{exports}</ToolbarEnd>}
      </Toolbar>
      <ResponsiveList
        label={`${word} P&L`}
        list={{ ...list, rows }}
        // Phones have their own totals bar in place of the list's totals card.
        columns={isPhone ? NO_COLUMNS : columns}
        rowKey={rowKey}
        rowHeight={screen.showsShareDetails ? 48 : 40}
        className={CAPTION}
        load={load}
        empty={<EmptyState icon={<Inbox />} title={screen.empty} />}
        card={(entry) => <PlAccountCard {...view} entry={entry} />}
        cardHeight={key === "user" ? 180 : 132}
      />
      {isPhone && matching.length > 0 && <PhoneTotals book={book} count={counted} />}
    </Page>
  );
}

interface ExportsProps extends PlView {
  entries: readonly PlEntry[];
  excelLabel: string;
}

function Exports({ screen, book, entries, excelLabel }: ExportsProps) {
  const { excel, pdf } = exportsOf(screen);
  // Runs on the click, not during render, so the file gets the figures of that moment even if the
  // component has not rendered since the last price change.
  const lines = () => entries.map((entry) => ({ entry, figures: book.figuresOf(entry) }));
  // Depends on the matches, not on the visible rows: when all matches are idle the list is empty
  // but the export still works.
  const disabled = entries.length === 0;
  return (
    <>
      <ExportButton
        kind="Excel"
        label={excelLabel}
        title="Export Excel Sheet"
        disabled={disabled}
        onExport={() => excel(lines())}
      />
      <ExportButton
        kind="PDF"
        title="Export PDF Document"
        disabled={disabled}
        onExport={() => pdf(lines())}
      />
    </>
  );
}
