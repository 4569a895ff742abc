/*
 * Loads the position book of one account, keeps it current through signals and channel events, and
 * shows it as summary figures, a searchable list and exports. The book feeds a live valuation that
 * fills the tally, and the figures, rows and statements read their results from there. The search
 * narrows the list, the quantities and the exported rows, while the profit figures go on covering
 * the whole book.
 */
import { useMemo } from "react";
import { useLoad } from "@/core/api/useLoad";
import { useReloadOnDownlineEvent } from "@/core/channel/useReloadOnEvent";
import { UserRole } from "@/core/roles";
import { useSignal } from "@/core/signals";
import { ListSearch } from "@/core/table/ListSearch";
import { useList } from "@/core/table/useList";
import { Button } from "@/core/ui/controls/Button";
import { SummaryCards } from "@/core/ui/page/SummaryCards";
import { useLiveValuation } from "@/core/valuation/useLiveValuation";
import { NO_POSITIONS, type Position, readPositionBook } from "@/portfolio";
import { clientFigures, resultFigures } from "../../levels/positions/figures";
import { quantityFigures, withoutCounts } from "../../positions/figures";
import { quantitiesOf } from "../../positions/quantities";
import { heldBy, permitted, showsClientIn } from "../../shown-clients";
import type { TabAccount } from "../account";
import { LoadButton, TabExports, TabFrame, TabList, TabToolbar } from "../parts";
import { PositionTabCard, positionTabColumns, tally } from "./rows";
import { exportPositionsExcel, exportPositionsPdf } from "./statement";

/**
 * Keyed by the kind that the export buttons hand back.
 */
const EXPORTS = { Excel: exportPositionsExcel, PDF: exportPositionsPdf };

const symbolTexts = ({ token, symbol, name, description }: Position) => [token, symbol, name, description];

/** The open positions of an account, or of all clients below it, valued live. */
export default function PositionPanel(account: TabAccount) {
  const { user_id, username, name, type } = account;
  const load = permitted(useLoad("load_position", { user_id }, { read: readPositionBook, success: {} }));
  // Until the first answer the empty book stands in, so the hooks below run on every render with
  // something to work on.
  const book = load.data ?? NO_POSITIONS;
  useSignal("positions_changed", load.reload);
  // Reloads for events about the account itself or about a client with a position in the current
  // book.
  useReloadOnDownlineEvent(load.reload, (id) => id === user_id || showsClientIn(book.positions)(id));
  // Values the whole book and not `list.rows`, or a search would change the totals.
  useLiveValuation(tally, book.positions);

  const columns = useMemo(() => positionTabColumns(type), [type]);
  // A client's own rows can arrive without the client's id or name, so they are tied to the shown
  // account here. The memo depends on the single fields because the props object can be a new one
  // with each render of the parent.
  const positions = useMemo(
    () =>
      type === UserRole.client ? book.positions.map(heldBy({ id: user_id, username, name })) : book.positions,
    [book, type, user_id, username, name],
  );
  const list = useList(positions, columns, { search: symbolTexts });
  const quantities = useMemo(() => quantitiesOf(list.rows), [list.rows]);
  // The " : " goes between a quantity label and its count, as in "Net Qty (B - S) : 2" for two
  // positions. These counts follow the search.
  const figures =
    type === UserRole.client
      ? clientFigures(tally, book, "0.0%")
      : [...resultFigures(tally, book.booked), ...quantityFigures(quantities, " : ")];

  // Before the first answer the figures come from the empty book, so their counts are left out and
  // the cards are told that the amounts are not known yet.
  return (
    <TabFrame>
      <SummaryCards
        figures={load.data ? figures : withoutCounts(figures)}
        isKnown={load.data !== undefined}
      />
      <TabToolbar>
        <ListSearch list={list} placeholder="Search Symbol / Instrument..." />
        <LoadButton title="Refresh Position Registers" isLoading={load.isLoading} onClick={load.reload}>
          Refresh
        </LoadButton>
        {list.query && (
          <Button className="px-3!" title="Reset search filter" onClick={() => list.setQuery("")}>
            Reset
          </Button>
        )}
        <TabExports
          subject="Positions"
          isEmpty={list.rows.length === 0}
          onExport={(kind) => EXPORTS[kind]({ account, positions: list.rows, booked: book.booked, tally })}
        />
      </TabToolbar>
      <TabList
        label="Positions"
        load={load}
        list={list}
        card={(position) => <PositionTabCard position={position} accountRole={type} />}
        empty="Empty logs register"
        onRetry={load.reload}
      />
    </TabFrame>
  );
}
