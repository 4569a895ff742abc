/*
 * Shows the flat list of accounts as a table. The rows are the accounts that pass the filters, in
 * the order received, and the columns are cut down to those meant for the viewer's role. A click
 * on a row and the button in its last column both hand the node to the same `onChoose`, and the
 * chosen row comes back through `chosenId` as a tint.
 */
import { Route } from "lucide-react";
import { memo, useMemo } from "react";
import { LEVEL, type UplineKey } from "@/core/accounts/levels";
import { UPLINE_JOINS } from "@/core/accounts/upline-columns";
import { formatMoney } from "@/core/format/numbers";
import { useSession } from "@/core/session/session";
import { type Column, columnsForRole } from "@/core/table/columns";
import { DataTable } from "@/core/table/DataTable";
import { IconButton } from "@/core/ui/controls/IconButton";
import { Result, RoleIcon, RoleLabel, StatusPill } from "./badges";
import { type HierarchyNode, levelKeyOf, type MapFilters, matchesMapFilters } from "./hierarchy";
import { ROLE_STYLES } from "./role-styles";

/**
 * The title falls back to the role's label, so only the admin column needs one of its own. The
 * text in `value` and the markup in `cell` must show the same upline.
 */
const uplineColumn = (key: UplineKey, title = ROLE_STYLES[key].label): Column<HierarchyNode> => ({
  key,
  title,
  roles: LEVEL[key].viewers,
  width: 80,
  truncate: true,
  joins: UPLINE_JOINS[key],
  sortBy: false,
  // An account without this upline has an empty username, which `||` turns into a dash and `??`
  // would let through.
  value: ({ chain }) => chain[key].username || "—",
  cell: ({ chain }) =>
    chain[key].username ? <span className={ROLE_STYLES[key].text}>{chain[key].username}</span> : "—",
});

/**
 * A function and not a constant, because the trace button closes over `onChoose`.
 */
const gridColumns = (onChoose: (node: HierarchyNode) => void): Column<HierarchyNode>[] => [
  {
    key: "user",
    title: "User",
    width: 190,
    truncate: true,
    cell: (node) => (
      <span className="flex items-center gap-2.5 py-1">
        <RoleIcon level={levelKeyOf(node)} />
        <span className="min-w-0 *:block *:truncate">
          <span className="font-semibold">{node.username}</span>
          <span className="text-muted text-xs">{node.name}</span>
        </span>
      </span>
    ),
  },
  { key: "role", title: "Role", width: 80, cell: (node) => <RoleLabel level={levelKeyOf(node)} /> },
  uplineColumn("admin", "Parent Admin"),
  uplineColumn("super"),
  uplineColumn("master"),
  uplineColumn("broker"),
  {
    key: "balance",
    title: "Balance",
    width: 80,
    align: "right",
    // The default stands in for a balance that could not be read, so such an account shows the
    // same figure as one with zero.
    cell: ({ balance = 0 }) => formatMoney(balance),
  },
  { key: "result", title: "P & L", width: 80, align: "right", cell: (node) => <Result node={node} /> },
  { key: "status", title: "Status", width: 90, cell: (node) => <StatusPill node={node} /> },
  {
    key: "trace",
    title: "Trace",
    width: 64,
    align: "center",
    actions: true,
    cell: (node) => (
      <IconButton label="Inspect upstream lineage" className="align-middle" onClick={() => onChoose(node)}>
        <Route />
      </IconButton>
    ),
  },
];

/**
 * Kept outside the component so that the table gets the same function at every render.
 */
const idOf = ({ id }: HierarchyNode) => id;

interface MappingGridProps {
  users: readonly HierarchyNode[];
  filters: MapFilters;
  chosenId: string | undefined;
  onChoose: (node: HierarchyNode) => void;
}

/**
 * memo pays off only while the props keep their identity. UserMap passes deferred filters, so the
 * urgent render after a keystroke brings the old object and skips the filtering and the table; a
 * later render brings the new one.
 */
export const MappingGrid = memo(function MappingGrid({
  users,
  filters,
  chosenId,
  onChoose,
}: MappingGridProps) {
  const role = useSession((session) => session.role);
  const columns = useMemo(() => columnsForRole(gridColumns(onChoose), role), [onChoose, role]);
  const rows = useMemo(() => users.filter((node) => matchesMapFilters(node, filters)), [users, filters]);
  // The scroll key joins the filter values, for example "moh,user,all", and so changes with any of
  // them but not when another row is chosen.
  return (
    <DataTable
      label="Mapping Grid"
      columns={columns}
      rows={rows}
      rowKey={idOf}
      rowHeight={45}
      onRow={onChoose}
      tint={({ id }) => (id === chosenId ? "brand" : undefined)}
      scrollKey={Object.values(filters).join()}
      className="min-h-96 flex-1 lg:min-h-56 [&_:is(td,th):first-child]:pl-5"
    />
  );
});
