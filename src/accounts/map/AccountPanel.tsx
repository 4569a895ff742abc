/*
 * Shows the details of the account chosen on the map. The same `Details` body appears in a side
 * panel on wide screens and in a bottom sheet on narrow ones. Nothing is remembered here: pressing
 * a descendant reports it through `onChoose`, and the panel changes when the parent passes the new
 * node.
 */
import { ArrowDown, X } from "lucide-react";
import { Fragment, type ReactNode } from "react";
import { formatMoney } from "@/core/format/numbers";
import { BottomSheet } from "@/core/overlay/BottomSheet";
import { VirtualList } from "@/core/table/VirtualList";
import { useIsNarrow } from "@/core/ui/breakpoints";
import { IconButton } from "@/core/ui/controls/IconButton";
import { cx } from "@/core/ui/cx";
import { DetailList } from "@/core/ui/display/DetailList";
import { Result, RoleIcon, RoleLabel } from "./badges";
import { buildLineage, type HierarchyNode, levelKeyOf, statusText } from "./hierarchy";
import { ROLE_STYLES } from "./role-styles";

interface DetailsProps {
  node: HierarchyNode;
  onChoose: (node: HierarchyNode) => void;
}

/** The chosen account: beside the map, or in a sheet where there is no room for that. */
export function AccountPanel({ onClose, ...details }: DetailsProps & { onClose: () => void }) {
  // The hook runs before the branch below, so it is called on every render whichever layout is
  // used.
  const isNarrow = useIsNarrow();
  const { username } = details.node;
  const level = levelKeyOf(details.node);
  const subtitle = `${ROLE_STYLES[level].label} Details`;
  if (isNarrow) {
    // Titles are in capitals, but a user name is shown as it is typed.
    const title = <span className="normal-case">{username}</span>;
    // The sheet is open for as long as it is rendered. Closing works only if the parent stops
    // rendering the panel after `onClose`.
    return (
      <BottomSheet open onClose={onClose} title={title} subtitle={subtitle}>
        <Details {...details} />
      </BottomSheet>
    );
  }
  // Only the lower part scrolls, so the header with its close button stays in view. `min-h-0` is
  // needed for that: without it, the flex child would grow to the height of its content and not
  // scroll.
  return (
    <aside aria-label={subtitle} className="flex w-80 shrink-0 flex-col border-line border-l bg-card">
      <header className="flex items-center gap-2.5 border-line border-b py-2 pr-2 pl-4">
        <RoleIcon level={level} />
        <div className="min-w-0 flex-1">
          <h2 className="truncate font-semibold text-sm">{username}</h2>
          <p className="text-muted text-xs">{subtitle}</p>
        </div>
        <IconButton label="Close" onClick={onClose}>
          <X />
        </IconButton>
      </header>
      <div className="min-h-0 flex-1 overflow-y-auto p-4">
        <Details {...details} />
      </div>
    </aside>
  );
}

/**
 * An undefined `count` leaves the span empty, but a count of 0 would be printed.
 */
const Section = ({ title, count, children }: { title: string; count?: number; children: ReactNode }) => (
  <section>
    <h3 className="mb-2 flex justify-between font-semibold text-xs">
      {title} <span className="text-muted">{count}</span>
    </h3>
    {children}
  </section>
);

/**
 * Descendants are listed only if there are any. Their list is keyed by the node's id, so choosing
 * another account mounts a new list instead of keeping the scroll position of the last one.
 */
function Details({ node, onChoose }: DetailsProps) {
  // The keys serve both as labels and as React keys, and the figures appear in the order written
  // here. A missing amount shows as zero, so the grid always has the same four cells.
  const figures = {
    "Current Balance": formatMoney(node.balance ?? 0),
    "Total Deposit": formatMoney(node.credit ?? 0),
    "Total P / L": <Result node={node} />,
    "Sharing Rate": `${node.sharing ?? 0}%`,
  };
  // Unlike the figures, a fact without a value is dropped together with its label. The status is
  // drawn apart from these because it has its own colour: 1 is the only active value.
  const facts = { Device: node.device, "Last Login": node.lastLogin, "Created At": node.createdAt };
  return (
    <div className="wrap-anywhere grid grid-cols-1 gap-5 text-xs">
      <Section title="Upstream Connection Lineage">
        <p className="-mt-1.5 mb-2 text-muted">Full authority flow line leading to this account:</p>
        <Lineage node={node} />
      </Section>
      <Section title="Financials & Ledger">
        <dl className="grid grid-cols-2 gap-2">
          {Object.entries(figures).map(([label, value]) => (
            <div key={label} className="rounded-lg bg-well px-2.5 py-2">
              <dt className="text-muted">{label}</dt>
              <dd className="font-semibold text-dense tabular-nums">{value}</dd>
            </div>
          ))}
        </dl>
      </Section>
      <Section title="System Context">
        <DetailList>
          <dt>Status</dt>
          <dd className={node.status === 1 ? "text-buy" : "text-sell"}>{statusText(node)}</dd>
          {Object.entries(facts)
            .filter(([, value]) => value)
            .map(([label, value]) => (
              <Fragment key={label}>
                <dt className="whitespace-nowrap">{label}</dt>
                <dd>{value}</dd>
              </Fragment>
            ))}
        </DetailList>
      </Section>
      {node.children.length > 0 && (
        <Section title="DIRECT DESCENDANTS" count={node.children.length}>
          <Descendants key={node.id} node={node} onChoose={onChoose} />
        </Section>
      )}
    </div>
  );
}

/**
 * Ancestors are keyed by level, so no two of them may share one. The chosen account has a key of
 * its own and may therefore repeat an ancestor's level. It must come last, since every other entry
 * draws an arrow to the one below. An entry without a username shows its id, such as "#12".
 */
const Lineage = ({ node }: { node: HierarchyNode }) => (
  <ol>
    {buildLineage(node).map(({ id, username, name, level, isTarget }) => (
      <li key={isTarget ? "target" : level}>
        <div className="flex items-center gap-2.5">
          <RoleIcon level={level} isChosen={isTarget} />
          <div className="min-w-0 flex-1 *:truncate">
            <p
              className={cx("text-sm", isTarget ? "font-bold text-sky-700 dark:text-sky-300" : "font-medium")}
            >
              {username || `#${id}`}
            </p>
            <p className="text-muted">{name}</p>
          </div>
          <span className="shrink-0 font-semibold text-3xs text-muted uppercase">
            {ROLE_STYLES[level].label}
          </span>
        </div>
        {!isTarget && <ArrowDown aria-hidden="true" className="ml-2.5 size-3 text-muted" />}
      </li>
    ))}
  </ol>
);

/**
 * `height={40}` has to match the button's `h-10`, which is 40 pixels at the default font size.
 * Change both together. The box is 256 pixels high at most, so about six rows show at once. The
 * focus outline is drawn inwards because the scrolling box would cut it off at the edges.
 */
const Descendants = ({ node, onChoose }: DetailsProps) => (
  <div className="max-h-64 overflow-y-auto rounded-lg border border-line">
    <VirtualList items={node.children} itemKey={({ id }) => id} height={40}>
      {(child) => (
        <button
          type="button"
          onClick={() => onChoose(child)}
          className="flex h-10 w-full items-center gap-2 px-3 text-left -outline-offset-2 hover:bg-hover"
        >
          <span
            title={statusText(child)}
            className={cx("size-2 shrink-0 rounded-full", child.status === 1 ? "bg-buy" : "bg-sell")}
          />
          <span className="min-w-0 flex-1 truncate text-sm">{child.username}</span>
          <RoleLabel level={levelKeyOf(child)} />
        </button>
      )}
    </VirtualList>
  </div>
);
