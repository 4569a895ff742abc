/*
 * Shows the trading rules as a table or as an ordered list of cards. Both take their rows from one
 * hook, which numbers the rules in the order received and decides for each whether the viewer may
 * delete it. The table then chooses its columns by the viewer's role. Nothing is deleted here: a
 * delete button just hands its row to `onDelete`.
 */
import { useMemo } from "react";
import { formatTime } from "@/core/format/dates";
import { ABOVE_BROKER } from "@/core/roles";
import { useSession } from "@/core/session/session";
import { type Column, columnsForRole } from "@/core/table/columns";
import { DataTable } from "@/core/table/DataTable";
import { Button } from "@/core/ui/controls/Button";
import { hasModifyAccess, type TradingRule } from "./trading-rule";

interface RuleListProps {
  rules: readonly TradingRule[];
  onDelete: (rule: TradingRule) => void;
}

interface RuleRow extends TradingRule {
  /**
   * Counts from 1, so the rule at index 0 is shown as "#1". It is a place in the present list, not
   * an identity, and shifts when an earlier rule goes.
   */
  position: number;
  /**
   * Needs both modify access and authorship. Names are compared in lower case, so the author "Ann"
   * matches the user "ann".
   */
  mayDelete: boolean;
}

function useRuleRows(rules: readonly TradingRule[]) {
  const username = useSession((session) => session.username.toLowerCase());
  const mayModify = useSession(hasModifyAccess);
  const rows = useMemo(
    () =>
      rules.map(
        (rule, index): RuleRow => ({
          ...rule,
          position: index + 1,
          mayDelete: mayModify && rule.author.toLowerCase() === username,
        }),
      ),
    [rules, mayModify, username],
  );
  return { rows, username, mayModify };
}

const MESSAGE_TITLE = "Master Specifications & Guidelines";

/**
 * A rule with an empty id gets a key from its place, such as "at-3" for the third, so that two
 * rules without ids do not share one.
 */
const rowKey = ({ id, position }: RuleRow) => id || `at-${position}`;

const DeleteButton = ({ label, onClick }: { label: string; onClick: () => void }) => (
  <Button size="small" variant="quiet" className="text-sell!" onClick={onClick}>
    {label}
  </Button>
);

export function RuleTable({ rules, onDelete }: RuleListProps) {
  const role = useSession((session) => session.role);
  const { rows, username } = useRuleRows(rules);
  // One deletable row brings in the action column for the whole table; the other rows show a dash
  // there.
  const hasActions = rows.some(({ mayDelete }) => mayDelete);
  // `onDelete` is a dependency, so a caller that passes a new function on each render has the
  // columns rebuilt each time.
  const columns = useMemo(() => {
    const all: Column<RuleRow>[] = [
      { key: "id", title: "ID", width: 36, cell: ({ position }) => `#${position}` },
      // The viewer's own name: the names of uplines are not shown here.
      { key: "user", title: "User", width: 56, roles: ABOVE_BROKER, cell: () => username || "—" },
      {
        key: "msg",
        title: MESSAGE_TITLE,
        head: <span className="whitespace-normal">{MESSAGE_TITLE}</span>,
        width: 210,
        cell: ({ msg }) => <p className="py-2 whitespace-pre-wrap wrap-anywhere">{msg || "—"}</p>,
      },
      {
        key: "date",
        title: "Date Created",
        width: 90,
        cell: ({ createdAt }) =>
          createdAt === undefined ? (
            "—"
          ) : (
            <span className="whitespace-normal">
              <span className="whitespace-nowrap">{formatTime(createdAt, "DD-MMM-YYYY")}</span>{" "}
              {formatTime(createdAt, "HH:mm")}
            </span>
          ),
      },
    ];
    const action: Column<RuleRow> = {
      key: "action",
      title: "Action",
      width: 70,
      align: "center",
      actions: true,
      cell: (row) => (row.mayDelete ? <DeleteButton label="DELETE" onClick={() => onDelete(row)} /> : "—"),
    };
    return columnsForRole(hasActions ? [...all, action] : all, role);
  }, [role, username, hasActions, onDelete]);
  return (
    <DataTable
      label="Rules"
      columns={columns}
      rows={rows}
      rowKey={rowKey}
      rowHeight={44}
      className="min-h-0 flex-1"
    />
  );
}

export function RuleCards({ rules, onDelete }: RuleListProps) {
  // Without modify access the author's slot in the joined line is `false`; the filter drops it, so
  // no stray separator is left beside the date.
  const { rows, mayModify } = useRuleRows(rules);
  return (
    <ol className="grid grid-cols-1 gap-2 px-4 pb-4">
      {rows.map((row) => (
        <li key={rowKey(row)} className="flex gap-3 rounded-xl border border-line bg-card p-3">
          <span className="grid size-7 shrink-0 place-items-center rounded-lg bg-brand/10 text-xs font-bold text-brand">
            {row.position}
          </span>
          <div className="min-w-0 flex-1">
            <p className="text-sm whitespace-pre-wrap wrap-anywhere">{row.msg || "—"}</p>
            <div className="mt-1 flex items-center justify-between gap-2 text-xs text-muted [&>button]:-m-2">
              {[formatTime(row.createdAt, "DD MMM YYYY, HH:mm"), mayModify && row.author.toUpperCase()]
                .filter(Boolean)
                .join(" · ")}
              {row.mayDelete && <DeleteButton label="Delete" onClick={() => onDelete(row)} />}
            </div>
          </div>
        </li>
      ))}
    </ol>
  );
}
