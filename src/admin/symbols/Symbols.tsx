/*
 * Renders the viewer's own symbol terms, one segment at a time. The rules loaded for the session's
 * account and the chosen segment become `rows`, and the search then gives the `list` that the
 * table, the phone cards and the exports show. Editing hangs on one value, `target`: without it
 * there is no actions column, no card button, no bulk button and neither dialog. Both dialogs
 * report a save through `load.reload`, so changed terms come back from the server instead of being
 * patched into the rows.
 */
import { Pencil, SlidersHorizontal } from "lucide-react";
import { useMemo, useState } from "react";
import { ExportButton } from "@/core/documents/ExportButtons";
import { UserRole } from "@/core/roles";
import type { Segment } from "@/core/segments";
import { useSession } from "@/core/session/session";
import type { Column } from "@/core/table/columns";
import { ListSearch } from "@/core/table/ListSearch";
import { useList } from "@/core/table/useList";
import { useIsNarrow } from "@/core/ui/breakpoints";
import { Button } from "@/core/ui/controls/Button";
import { IconButton } from "@/core/ui/controls/IconButton";
import { cx } from "@/core/ui/cx";
import { Badge } from "@/core/ui/display/Badge";
import { SearchBox } from "@/core/ui/fields/SearchBox";
import { Select } from "@/core/ui/fields/Select";
import { Toolbar, ToolbarEnd } from "@/core/ui/page/Page";
import { MarketDataLoader } from "@/core/ui/states/MarketDataLoader";
import { BrandedOnPhones } from "../BrandedOnPhones";
import type { TermsTarget } from "./actions";
import { BulkEditor } from "./bulk/BulkEditor";
import { BULK_FORMS } from "./bulk/forms";
import { EditTermsButton } from "./EditTermsButton";
import { exportSymbolsExcel, exportSymbolsPdf } from "./exports";
import { SymbolAdminTools } from "./jobs/SymbolAdminTools";
import { StatusBadge, SymbolCard } from "./list/cards";
import { QUOTE_COLUMNS, searchedName, termColumns } from "./list/columns";
import { SegmentChips } from "./list/SegmentChips";
import { ListFooter, SymbolList } from "./list/SymbolList";
import { RULE_FORMS, RuleEditor } from "./RuleEditor";
import type { SymbolParams } from "./rows";
import { isOn } from "./terms";
import { useOwnRules } from "./useOwnRules";
import { useSegmentRows } from "./useSegmentRows";

/** On this screen green is the bid, so allowed symbols are purple. */
const TERM_COLUMNS = termColumns("purple");

/**
 * The border colour is set from outside the card: an `article` is matched by the `data-mark` of
 * something inside it. Renaming that attribute or its values in the cards would drop these borders
 * without an error.
 */
const CARD_BORDERS =
  "[&_article:has([data-mark=allow])]:border-purple-500/40 [&_article:has([data-mark=block])]:border-sell/40";

/**
 * Two flags get a suffix: an "mcx" segment with the short name "MCX" reads "MCX Fut", while other
 * segments keep the short name alone. The phone dropdown and the desktop chips share this, so both
 * name a segment alike.
 */
const tabLabel = ({ flag, shortName }: Segment): string =>
  flag === "nse" || flag === "mcx" ? `${shortName} Fut` : shortName;

/**
 * The cells close over `target`, so the column has to be built again when the account or segment
 * changes; otherwise an edit would be offered for the previous segment.
 */
const actionsColumn = (target: TermsTarget, onEdit: (row: SymbolParams) => void): Column<SymbolParams> => ({
  key: "actions",
  title: "Management Actions",
  width: 190,
  actions: true,
  cell: (row) => (
    <span className="flex items-center gap-2">
      <EditTermsButton target={target} row={row} onEdit={onEdit} className="h-7! uppercase" />
      <Badge tone={isOn(row.terms.only_sq) ? "warning" : "neutral"}>SQ ONLY</Badge>
      <StatusBadge row={row} />
    </span>
  ),
});

/**
 * An undefined role takes the second wording, as staff do. Narrow screens get it without "from
 * core engine".
 */
function loadingText(role: number | undefined, isNarrow: boolean): string {
  if (role === UserRole.client) return "Loading your symbols...";
  return `Synchronizing target segment parameters${isNarrow ? "" : " from core engine"}...`;
}

/** The trading terms of every symbol, as they apply to the viewer's own account. */
export default function Symbols() {
  const { id, username, role, viewOnly } = useSession((session) => session);
  const isNarrow = useIsNarrow();
  // `segments` falls back to an empty list, but `rules` stays undefined until loaded. Keep it so:
  // `canEdit` and the footer use that undefined to tell "not loaded" from "no rules".
  const { segments = [], rules, load } = useOwnRules(id);
  const { segment, choose, rows } = useSegmentRows(segments, rules);
  // The row whose editor is open, as it was when its button was pressed; undefined means closed.
  const [edited, setEdited] = useState<SymbolParams>();
  const [isBulkOpen, setBulkOpen] = useState(false);

  // Also decides whether cards show quotes and whether the table text is smaller, so a view-only
  // admin keeps both and loses just the editing.
  const isTopStaff = role === UserRole.owner || role === UserRole.admin;
  // A save sends the whole rule: without the loaded one it would overwrite terms that the screen never showed.
  const canEdit = isTopStaff && !viewOnly && rules !== undefined;
  // Undefined stands for "may not edit now", which covers a missing segment as well as a missing
  // right. The memo keeps the same object between renders, since `columns` is rebuilt whenever it
  // changes.
  const target = useMemo(
    () => (canEdit && segment ? { accountId: id, username, segment } : undefined),
    [canEdit, id, username, segment],
  );
  // The actions column comes last and is left out entirely without a target, so viewers who cannot
  // edit get no empty column.
  const columns = useMemo(
    () => [...TERM_COLUMNS, ...QUOTE_COLUMNS, ...(target ? [actionsColumn(target, setEdited)] : [])],
    [target],
  );
  // The search narrows `list.rows` only. The bulk editor is given `rows`, so a bulk edit covers
  // the whole segment even while a search is typed.
  const list = useList(rows, columns, { search: searchedName });
  const segmentKey = segment?.exchangeLabel ?? "";
  // What both exports receive: the rows after the search, not the whole segment.
  const shown = { rows: list.rows, segmentKey, role };

  // Both variants open the same editor. They are rendered only beside a `target`, as `BulkEditor`
  // needs one.
  const bulkButton = isNarrow ? (
    <IconButton variant="brand" label="Bulk edit" onClick={() => setBulkOpen(true)}>
      <SlidersHorizontal />
    </IconButton>
  ) : (
    <Button
      variant="primary"
      title="Bulk edit symbols in this segment"
      icon={<SlidersHorizontal className="size-4" />}
      onClick={() => setBulkOpen(true)}
    >
      Bulk Edit
    </Button>
  );

  // `SymbolList` is keyed by segment, so a switch mounts a new list and drops its internal state.
  // `BulkEditor` is keyed by the segment's flag for a stronger reason: its draft lives in
  // component state, and edits made for one segment must not carry over to another.
  return (
    <>
      <BrandedOnPhones title="Symbols">
        <SymbolAdminTools segment={segment} onDone={load.reload} />
        <Toolbar className="lg:[&_button]:uppercase">
          {isNarrow ? (
            <>
              <div className="min-w-46 flex-1">
                <SearchBox
                  label="Search symbol…"
                  clearLabel="Clear"
                  value={list.query}
                  onChange={list.setQuery}
                />
              </div>
              <Select
                label="Segment"
                labelHidden
                className="w-32 max-[359px]:w-28"
                value={segment?.flag ?? "nse"}
                onChange={choose}
                options={segments.map((one) => ({ value: one.flag, label: tabLabel(one) }))}
              />
            </>
          ) : (
            <>
              <ListSearch list={list} placeholder={`Search ${segmentKey || "symbols"}...`} />
              <SegmentChips
                segments={segments}
                selected={segment?.flag}
                labelOf={tabLabel}
                onSelect={choose}
              />
            </>
          )}
          <ToolbarEnd>
            <ExportButton kind="Excel" title="Download Excel" onExport={() => exportSymbolsExcel(shown)} />
            <ExportButton kind="PDF" title="Download PDF" onExport={() => exportSymbolsPdf(shown)} />
            {target && bulkButton}
          </ToolbarEnd>
        </Toolbar>
        <SymbolList
          key={segmentKey}
          list={list}
          load={load}
          loader={
            <MarketDataLoader
              compact={isNarrow}
              title={segmentKey || "SYMBOLS"}
              subtitle={loadingText(role, isNarrow)}
            />
          }
          emptyText={
            segment
              ? `No assets available or segment deactivated for ${segmentKey}.`
              : "No active segments available or enabled for this account."
          }
          allowTone="purple"
          cardsBelow="lg"
          card={(row) => (
            <SymbolCard
              row={row}
              showsQuotes={isTopStaff}
              action={
                target && (
                  <EditTermsButton
                    target={target}
                    row={row}
                    onEdit={setEdited}
                    variant="quiet"
                    icon={<Pencil className="size-3.5" />}
                  />
                )
              }
            />
          )}
          className={cx(CARD_BORDERS, isTopStaff && "[&_table]:text-xs")}
        />
        {!isNarrow && rules && <ListFooter>Showing {list.rows.length} loaded parameters.</ListFooter>}
      </BrandedOnPhones>
      {target && edited && (
        <RuleEditor
          form={RULE_FORMS.own}
          target={target}
          row={edited}
          onSaved={load.reload}
          onClose={() => setEdited(undefined)}
        />
      )}
      {target && isBulkOpen && (
        <BulkEditor
          key={target.segment.flag}
          form={BULK_FORMS.own}
          target={target}
          rows={rows}
          onSaved={load.reload}
          onClose={() => setBulkOpen(false)}
        />
      )}
    </>
  );
}
