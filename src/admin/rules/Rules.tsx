/*
 * Shows the rules page, in a phone or a desktop layout, with search, adding and deleting. The
 * loaded rules pass through useSearch, and renderRules turns the result into a loader, an error,
 * an empty state or a list. The draft of a new rule, the sheet's state and the rule chosen for
 * deletion are held here, above both layouts. A row's delete button sets that rule, which opens
 * the dialog; a successful deletion then patches the loaded list.
 */
import { Plus, ScrollText } from "lucide-react";
import { useMemo, useRef, useState } from "react";
import { useEntry } from "@/core/api/entry";
import { explain } from "@/core/api/request";
import { useLoad } from "@/core/api/useLoad";
import { BottomSheet } from "@/core/overlay/BottomSheet";
import { useSession } from "@/core/session/session";
import { ListSearch } from "@/core/table/ListSearch";
import { useSearch } from "@/core/table/useSearch";
import { useIsNarrow } from "@/core/ui/breakpoints";
import { IconButton } from "@/core/ui/controls/IconButton";
import { RefreshButton } from "@/core/ui/controls/RefreshButton";
import { Card } from "@/core/ui/display/Card";
import { SearchBox } from "@/core/ui/fields/SearchBox";
import { BackHeader } from "@/core/ui/page/BackHeader";
import { Page } from "@/core/ui/page/Page";
import { StyledPage } from "@/core/ui/page/StyledPage";
import { EmptyState } from "@/core/ui/states/EmptyState";
import { LoadFailed } from "@/core/ui/states/LoadFailed";
import { MarketDataLoader } from "@/core/ui/states/MarketDataLoader";
import { AddRuleForm } from "./AddRuleForm";
import { DeleteRuleDialog } from "./DeleteRuleDialog";
import { RuleCards, RuleTable } from "./lists";
import { hasModifyAccess, readRules, type TradingRule } from "./trading-rule";

/**
 * Handed to explain, which words a failed load for the user.
 */
const LOAD_TEXTS = {
  refused: "Failed to parse system rule allocation arrays.",
  network: "Engine Error: Broken link to core rule enforcement registers.",
};

const PHONE = { title: "RULES", loading: "Loading rules...", failed: "Could not load rules" };
const DESKTOP = { title: "RULES REGISTRY", loading: "Streaming registry...", failed: "Sync Failed" };

/**
 * The id is turned into text so that a rule can also be found by its number.
 */
const searchFields = ({ id, msg, author, createdText }: TradingRule) => [
  String(id),
  msg,
  author,
  createdText,
];

export default function Rules() {
  const isPhone = useIsNarrow();
  const mayModify = useSession(hasModifyAccess);
  const load = useLoad("rules", {}, { read: readRules });
  // The memo keeps one and the same empty array while nothing is loaded. A bare [] would be a new
  // list for useSearch on every render.
  const search = useSearch(
    useMemo(() => load.data ?? [], [load.data]),
    searchFields,
  );
  // Shared by the entry and the form's text area, so both refer to the same element.
  const ruleField = useRef<HTMLTextAreaElement>(null);
  const entry = useEntry("", "", ruleField);
  const [isSheetOpen, setSheetOpen] = useState(false);
  // Undefined means that no dialog is open.
  const [toDelete, setToDelete] = useState<TradingRule>();

  // The order matters: loading and failure come first, because both can leave the rows empty and
  // would otherwise be shown as a list without rules.
  function renderRules() {
    const texts = isPhone ? PHONE : DESKTOP;
    if (load.isLoading)
      return <MarketDataLoader compact title={texts.title} subtitle={texts.loading} className="flex-1" />;
    if (load.failure)
      return (
        <LoadFailed title={texts.failed} message={explain(load.failure, LOAD_TEXTS)} onRetry={load.reload} />
      );
    // These rows are already filtered, so this covers both a list without rules and a search
    // without matches.
    if (search.rows.length === 0)
      return <EmptyState icon={<ScrollText />} {...emptyTexts(isPhone, search.query)} />;
    const List = isPhone ? RuleCards : RuleTable;
    return <List rules={search.rows} onDelete={setToDelete} />;
  }

  // Called as a function, not rendered as a component. A component defined inside Rules would be a
  // new type on every render, so React would remount the page and the search box would lose focus
  // while typing.
  const phonePage = () => (
    <StyledPage>
      <BackHeader
        border
        title="Rules"
        right={
          <>
            <RefreshButton variant="brand" load={load} />
            {mayModify && (
              <IconButton
                label="Add rule"
                className="bg-brand! text-on-brand!"
                onClick={() => setSheetOpen(true)}
              >
                <Plus />
              </IconButton>
            )}
          </>
        }
      />
      <div className="px-4 py-3">
        <SearchBox label="Search rules…" clearLabel="Clear" value={search.query} onChange={search.setQuery} />
      </div>
      {renderRules()}
      <BottomSheet open={isSheetOpen} onClose={() => setSheetOpen(false)} title="ADD SERVER RULE">
        <AddRuleForm inSheet entry={entry} field={ruleField} onSent={() => setSheetOpen(false)} />
      </BottomSheet>
    </StyledPage>
  );

  // Called as a function for the same reason as phonePage.
  const desktopPage = () => (
    <Page
      title="Compliance Workspace"
      actions={
        <>
          <ListSearch list={search} placeholder="Search rule registry..." />
          <RefreshButton load={load} />
        </>
      }
    >
      <div className="flex min-h-0 flex-1 gap-4 p-5">
        {mayModify && (
          <Card title="Add Server Rule" className="w-64 shrink-0 self-start xl:w-80">
            <AddRuleForm entry={entry} field={ruleField} />
          </Card>
        )}
        <Card flush className="flex flex-1 flex-col">
          {renderRules()}
        </Card>
      </div>
    </Page>
  );

  // The dialog stands beside the page and not inside it, so it stays mounted when the window
  // crosses the phone width. Its onDeleted filters the loaded rules by id without another request.
  return (
    <>
      {isPhone ? phonePage() : desktopPage()}
      {toDelete && (
        <DeleteRuleDialog
          rule={toDelete}
          onClose={() => setToDelete(undefined)}
          onDeleted={() => load.patch((rules) => rules.filter(({ id }) => id !== toDelete.id))}
        />
      )}
    </>
  );
}

/**
 * On phones an empty search result is told apart from a list without rules; the desktop text
 * serves both.
 */
function emptyTexts(isPhone: boolean, query: string) {
  if (!isPhone) return { title: "No active rules found in matching registry" };
  if (query) return { title: "No matching rules", sub: "Try another word" };
  return { title: "No rules yet", sub: "Rules added by your broker show here" };
}
