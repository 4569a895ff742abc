/*
 * Shows and edits the symbol rules of an account other than the viewer's, taking the account from
 * props. The outer component checks the id and mounts `AccountRules`, which loads the rules, picks
 * a segment and builds the rows. Each row then offers one action, decided by its rule: edit opens
 * `RuleEditor`, while reset sends its request straight from the row. Saves and resets both lead to
 * a new load of "user_symbols", and that load is what switches a row from one action to the other.
 */
import { SlidersHorizontal, UserX } from "lucide-react";
import { useCallback, useMemo, useState } from "react";
import { useSubmit } from "@/core/api/submit";
import { useLoad } from "@/core/api/useLoad";
import { isStaff, UserRole } from "@/core/roles";
import { SEGMENTS } from "@/core/segments";
import { useSession } from "@/core/session/session";
import type { Column } from "@/core/table/columns";
import { ListSearch } from "@/core/table/ListSearch";
import { useList } from "@/core/table/useList";
import { Button } from "@/core/ui/controls/Button";
import { Toolbar, ToolbarEnd } from "@/core/ui/page/Page";
import { EmptyState } from "@/core/ui/states/EmptyState";
import { Spinner } from "@/core/ui/states/Spinner";
import { nameOf, resetRule, type TermsTarget } from "./actions";
import { BulkEditor } from "./bulk/BulkEditor";
import { BULK_FORMS } from "./bulk/forms";
import { EditTermsButton } from "./EditTermsButton";
import { UserSymbolCard } from "./list/cards";
import { searchedName, termColumns } from "./list/columns";
import { SegmentChips } from "./list/SegmentChips";
import { ListFooter, SymbolList } from "./list/SymbolList";
import { RULE_FORMS, RuleEditor } from "./RuleEditor";
import { readSymbolRules, type SymbolParams } from "./rows";
import { useSegmentRows } from "./useSegmentRows";

interface UserSymbolConfigPanelProps {
  user_id: string;
  username: string;
  /** The account's role; undefined while the account is loading. */
  type?: number;
}

/** The symbol rules of one account below the viewer. It fills the height of its parent. */
export default function UserSymbolConfigPanel({ user_id, username, type }: UserSymbolConfigPanelProps) {
  // Returning here keeps `AccountRules` unmounted, so no rules are requested without an account.
  if (!user_id) return <EmptyState icon={<UserX />} title="No user ID provided" />;
  // The key mounts a fresh `AccountRules` per account, so a search, an open editor or a chosen
  // segment never passes to the next one. While `type` is undefined `isClient` is false, so the
  // staff forms and wording apply until the role is known.
  return (
    <AccountRules key={user_id} accountId={user_id} username={username} isClient={type === UserRole.client} />
  );
}

const TEXTS = { refused: "Failed to load symbols", network: "Failed to connect to market server" };
const TERM_COLUMNS = termColumns("buy");

interface AccountRulesProps extends Pick<TermsTarget, "accountId" | "username"> {
  isClient: boolean;
}

function AccountRules({ accountId, username, isClient }: AccountRulesProps) {
  const { role, viewOnly } = useSession((session) => session);
  const load = useLoad("user_symbols", { user_id: accountId }, { read: readSymbolRules, texts: TEXTS });
  const { segments: enabled = [], rules } = load.data ?? {};
  // `chosen` is the flag asked for, and `segment` is the enabled segment that is actually shown.
  // The first can be set while the second is undefined, for example when the account has no
  // enabled segment.
  const { segment, chosen = "nse", choose, rows } = useSegmentRows(enabled, rules);
  const [edited, setEdited] = useState<SymbolParams>();
  const [isBulkOpen, setBulkOpen] = useState(false);

  // Covers single edits and resets. The bulk button below asks for more: the viewer must also be
  // an admin.
  const canEdit = isStaff(role) && !viewOnly;
  const target = useMemo(() => segment && { accountId, username, segment }, [accountId, username, segment]);
  // Used by both the table column and the phone cards, so the two offer the same action. The
  // callback is stable because `columns` depends on it.
  const actionOf = useCallback(
    (row: SymbolParams) => canEdit && target && <RuleAction target={target} row={row} onEdit={setEdited} />,
    [target, canEdit],
  );
  // The column depends on the right to edit, not on `target`, so it keeps its place with empty
  // cells while no segment is available.
  const columns = useMemo<Column<SymbolParams>[]>(
    () =>
      canEdit
        ? [
            ...TERM_COLUMNS,
            { key: "action", title: "Action", align: "center", actions: true, cell: actionOf },
          ]
        : TERM_COLUMNS,
    [canEdit, actionOf],
  );
  const list = useList(rows, columns, { search: searchedName });
  // Keeps a chip highlighted and the empty text complete when no segment is enabled. With nothing
  // chosen, `chosen` is "nse", so that entry of `SEGMENTS` is used; `target` stays undefined, so
  // nothing can be edited.
  const selected = segment ?? SEGMENTS.find(({ flag }) => flag === chosen);
  // One key for both form tables, so the single editor and the bulk editor always treat the
  // account as the same kind.
  const form = isClient ? "client" : "staff";

  // With no enabled segments the chips list all of `SEGMENTS`, both during loading and for an
  // account that has none.
  return (
    <div className="flex h-full min-h-0 flex-col overflow-y-auto">
      <Toolbar>
        <ListSearch list={list} placeholder="Search visible symbols..." />
        <SegmentChips
          segments={enabled.length > 0 ? enabled : SEGMENTS}
          selected={selected?.flag}
          labelOf={({ exchangeLabel }) => exchangeLabel}
          onSelect={choose}
        />
        {canEdit && role === UserRole.admin && (
          <ToolbarEnd>
            <Button
              variant="primary"
              title="Bulk edit symbol rules for this segment"
              icon={<SlidersHorizontal className="size-4" />}
              disabled={!target}
              onClick={() => setBulkOpen(true)}
            >
              Bulk Edit
            </Button>
          </ToolbarEnd>
        )}
      </Toolbar>
      <SymbolList
        key={selected?.flag}
        list={list}
        load={load}
        loader={
          <p role="status" className="flex items-center gap-2 px-4 text-muted text-sm">
            <Spinner />
            {isClient ? "Loading your symbols..." : "Synchronizing target segment parameters..."}
          </p>
        }
        emptyText={`No assets available or segment deactivated for ${selected?.exchangeLabel}.`}
        allowTone="buy"
        cardsBelow="sm"
        card={(row) => <UserSymbolCard row={row} action={actionOf(row)} />}
      />
      <ListFooter>
        Showing {list.rows.length} loaded parameters inside the active segment tracking array.
      </ListFooter>
      {target && edited && (
        <RuleEditor
          form={RULE_FORMS[form]}
          target={target}
          row={edited}
          onSaved={load.reload}
          onClose={() => setEdited(undefined)}
        />
      )}
      {target && isBulkOpen && (
        <BulkEditor
          key={target.segment.exchangeLabel}
          form={BULK_FORMS[form]}
          target={target}
          rows={rows}
          onSaved={load.reload}
          onClose={() => setBulkOpen(false)}
          onCancel={() => {
            setBulkOpen(false);
            // Leaving without a finished save also reads the rules again. The dialog closes at
            // once and does not wait for the answer.
            void load.reload();
          }}
        />
      )}
    </div>
  );
}

interface RuleActionProps {
  target: TermsTarget;
  row: SymbolParams;
  onEdit: (row: SymbolParams) => void;
}

/**
 * Serves both a refusal and a network failure, so the user sees the same text for either.
 */
const RESET_FAILED = "Failed to reset symbol configuration";

/** A symbol without a rule of the account's own can be edited; one with such a rule can only be reset. */
function RuleAction({ target, row, onEdit }: RuleActionProps) {
  const { name, symbol, rule } = row;
  // The hook has to run before the early return below, as hooks may not be conditional. For a row
  // without a rule the key ends in "undefined", but that branch never submits.
  const [submit, isResetting] = useSubmit(`symbol-rule:${rule?.id}`);
  if (!rule?.id) {
    return (
      <EditTermsButton
        target={target}
        row={row}
        onEdit={onEdit}
        className="lg:h-7!"
        title={`Edit ${name} rules`}
      />
    );
  }
  // True when the rule is stored under the row's own symbol and not under the shared name. For a
  // row with symbol "GOLD26AUG" and name "GOLD", a rule for "GOLD26AUG" gives true and a rule for
  // "GOLD" gives false. It affects only the description of the action; the request goes by
  // `rule.id`.
  const isForContract = rule.symbol === symbol && symbol !== name;
  // The rules are loaded again even after a refusal, so the row then shows the rule as the server
  // has it.
  const reset = () =>
    submit(() => resetRule(target.accountId, rule.id), {
      what: `Reset ${nameOf(target, isForContract ? { ...row, contracts: 1 } : row)}`,
      where: `the symbols of ${target.username}`,
      done: () => `Reset ${symbol} configuration to default`,
      refused: RESET_FAILED,
      network: RESET_FAILED,
      reload: ["user_symbols"],
      reloadIfRefused: true,
    });
  return (
    <Button
      size="small"
      className="text-sell! lg:h-7!"
      title={`Reset ${name} to default`}
      disabled={isResetting}
      onClick={reset}
    >
      {isResetting ? "Resetting..." : "Reset"}
    </Button>
  );
}
