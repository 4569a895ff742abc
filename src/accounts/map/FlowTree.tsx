/*
 * Draws the account hierarchy as an indented tree in a virtual list. `flattenTree` turns the roots
 * and the set of open ids into flat rows, and each row draws its own piece of the frame, its guide
 * lines and its card. Which nodes are open and which one is chosen belongs to the parent: presses
 * only call `onToggle` or `onChoose`, and new props bring the change back.
 */
import { ChevronDown, ChevronRight, TrendingDown, TrendingUp } from "lucide-react";
import { memo, useMemo } from "react";
import { formatMoney } from "@/core/format/numbers";
import { VirtualList } from "@/core/table/VirtualList";
import { IconButton } from "@/core/ui/controls/IconButton";
import { cx } from "@/core/ui/cx";
import { Result, RoleIcon, RoleLabel, resultTone, StatusPill } from "./badges";
import {
  flattenTree,
  type HierarchyNode,
  levelKeyOf,
  type MapFilters,
  matchesMapFilters,
  type TreeRow,
} from "./hierarchy";
import { ROLE_STYLES } from "./role-styles";

interface TreeActions {
  onChoose: (node: HierarchyNode) => void;
  onToggle: (id: string) => void;
}

interface FlowTreeProps extends TreeActions {
  roots: readonly HierarchyNode[];
  open: ReadonlySet<string>;
  filters: MapFilters;
  chosenId: string | undefined;
}

/**
 * The open and chosen states go by this same id, so it must be unique across all the roots.
 */
const rowKey = ({ node }: TreeRow) => node.id;

/** The filters hide nothing here: while a text is searched, they mark the nodes that pass. */
export const FlowTree = memo(function FlowTree({
  roots,
  open,
  filters,
  chosenId,
  ...actions
}: FlowTreeProps) {
  // Flattening depends on the identity of `roots` and `open`. A toggle must therefore supply a new
  // set, since one changed in place would redraw nothing. Typing a search changes only the marks
  // and does not flatten again.
  const rows = useMemo(() => flattenTree(roots, open), [roots, open]);
  const isSearching = filters.query.trim() !== "";
  // A row ends its root if the next row has depth 0 or does not exist. With depths 0, 1, 2, 0, the
  // third and fourth rows are ends. The row's fields are spread into separate props, so the
  // memoised node can skip a redraw even if its row object is new, provided that the two callbacks
  // keep their identity.
  return (
    <section aria-label="Flow Tree" className="mx-auto w-full max-w-5xl shrink-0 px-2 pt-3 sm:px-5 sm:pt-4">
      <VirtualList items={rows} itemKey={rowKey} height={56}>
        {(row, index) => (
          <HierarchyTreeNode
            {...row}
            {...actions}
            endsRoot={!rows[index + 1]?.depth}
            isChosen={row.node.id === chosenId}
            isHit={isSearching && matchesMapFilters(row.node, filters)}
          />
        )}
      </VirtualList>
    </section>
  );
});

interface HierarchyTreeNodeProps extends TreeRow, TreeActions {
  endsRoot: boolean;
  isChosen: boolean;
  isHit: boolean;
}

/** One row of the flat list. Together, a root's rows draw its frame and the connecting lines. */
const HierarchyTreeNode = memo(function HierarchyTreeNode(props: HierarchyTreeNodeProps) {
  const { node, depth, isOpen, endsRoot, onToggle } = props;
  // Each row draws the side borders, depth 0 adds the top, and the last row of a root adds the
  // bottom, so a root shown alone gets a full frame. The gap between roots is padding outside that
  // frame. A row of depth 3 draws three guide lines. A closed node with children also offers a
  // text button that does the same as the card's arrow.
  return (
    <div className={cx(endsRoot && "pb-3")}>
      <div
        className={cx(
          "flex border-line border-x bg-card px-2 sm:px-3",
          depth === 0 && "rounded-t-xl border-t pt-1 sm:pt-2",
          endsRoot && "rounded-b-xl border-b pb-1 sm:pb-2",
        )}
      >
        {[...Array(depth).keys()].map((level) => (
          <span key={level} className="ml-0.5 w-1.5 shrink-0 border-muted/30 border-l sm:ml-4 sm:w-3" />
        ))}
        <div className="min-w-0 flex-1 py-1">
          <NodeCard {...props} />
          {!isOpen && node.children.length > 0 && (
            <button
              type="button"
              onClick={() => onToggle(node.id)}
              className="block px-3 pt-1 text-left text-muted text-xs hover:text-brand"
            >
              {node.children.length} connected under this node (Click to expand)
            </button>
          )}
        </div>
      </div>
    </div>
  );
});

function NodeCard({ node, isOpen, isChosen, isHit, onChoose, onToggle }: HierarchyTreeNodeProps) {
  const level = levelKeyOf(node);
  // Two buttons stand side by side because a button may not contain another: the large one chooses
  // the node, the small one opens or closes its branch. The ring of the chosen node takes
  // precedence over that of a search hit. A node without children gets a dot in place of the
  // arrow. On narrow screens the balance and result are hidden to leave room for the name.
  return (
    <div
      className={cx(
        "flex items-center rounded-lg border border-line pr-1",
        ROLE_STYLES[level].card,
        isChosen ? "ring-2 ring-sky-500" : isHit && "ring-2 ring-amber-400",
      )}
    >
      <button
        type="button"
        aria-pressed={isChosen}
        onClick={() => onChoose(node)}
        className="flex min-h-11.5 min-w-0 flex-1 items-center gap-2.5 rounded-lg px-2 py-1 text-left"
      >
        <RoleIcon level={level} />
        <span className="min-w-0 flex-1">
          <span className="flex flex-wrap items-center gap-x-1.5">
            <span className="max-w-full truncate font-semibold text-sm">{node.username}</span>
            <RoleLabel level={level} />
            <StatusPill node={node} />
          </span>
          <span className="block truncate text-muted text-xs">{node.name}</span>
        </span>
        <span className="shrink-0 text-right tabular-nums max-sm:hidden">
          <span className="block font-semibold text-sm">{formatMoney(node.balance ?? 0)}</span>
          <span className="flex items-center justify-end gap-1 text-xs [&_svg]:size-3">
            {resultTone(node) === "buy" ? (
              <TrendingUp className="text-buy" />
            ) : (
              <TrendingDown className="text-sell" />
            )}
            <Result node={node} />
          </span>
        </span>
      </button>
      {node.children.length > 0 ? (
        <IconButton label={isOpen ? "Collapse branch" : "Expand branch"} onClick={() => onToggle(node.id)}>
          {isOpen ? <ChevronDown /> : <ChevronRight />}
        </IconButton>
      ) : (
        <span className="grid w-10 shrink-0 place-items-center before:size-1.5 before:rounded-full before:bg-muted/40 lg:w-8" />
      )}
    </div>
  );
}
