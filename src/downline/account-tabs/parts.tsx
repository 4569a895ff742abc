/*
 * Lays out an account tab and its phone cards, whatever kind of deal the tab lists. A tab passes
 * its load and its list in side by side: the load decides whether a state is shown, the list
 * supplies the rows. The card pieces work from the deal and the role of the shown account, so that
 * a client's own tab does not repeat the client on each card.
 */
import { Inbox, RefreshCw } from "lucide-react";
import type { ReactNode } from "react";
import { AccountLink } from "@/core/accounts/AccountLink";
import type { Load } from "@/core/api/useLoad";
import { ExportButton } from "@/core/documents/ExportButtons";
import { dateText } from "@/core/format/periods";
import type { PeriodLoad } from "@/core/period/usePeriodLoad";
import { UserRole } from "@/core/roles";
import { ResponsiveList } from "@/core/table/ResponsiveList";
import type { List } from "@/core/table/useList";
import { Button } from "@/core/ui/controls/Button";
import { cx } from "@/core/ui/cx";
import { CardFields } from "@/core/ui/display/CardFields";
import type { Figure } from "@/core/ui/display/figures";
import { SideBadge } from "@/core/ui/display/SideBadge";
import { Toolbar, ToolbarEnd } from "@/core/ui/page/Page";
import { EmptyState } from "@/core/ui/states/EmptyState";
import { clientLabel, type Deal, idOf } from "@/portfolio";
import { CardLine, CardSymbol, ClientName } from "../frame/cards";
import { type ListStateOptions, listStates } from "../levels/states";

/**
 * Inside a flex parent, `min-h-0` lets the frame become smaller than its content, so the overflow
 * scrolls here and does not stretch the workspace.
 */
export const TabFrame = ({ children }: { children: ReactNode }) => (
  <div className="flex h-full min-h-0 flex-col overflow-y-auto">{children}</div>
);

/** The search box comes first and keeps room for its placeholder; on phones it has a line to itself. */
export const TabToolbar = ({ children }: { children: ReactNode }) => (
  <Toolbar className="*:first:basis-full sm:*:first:basis-60">{children}</Toolbar>
);

interface LoadButtonProps {
  title: string;
  isLoading: boolean;
  onClick: () => void;
  children: string;
}

/**
 * `isLoading` is taken out before the spread, so it does not reach the button as an unknown prop.
 * It disables the button, which keeps a second click from starting another load while one runs.
 */
export const LoadButton = ({ isLoading, ...button }: LoadButtonProps) => (
  <Button
    {...button}
    className="px-3!"
    disabled={isLoading}
    icon={<RefreshCw aria-hidden="true" className={cx("size-4", isLoading && "animate-spin")} />}
  />
);

interface TabExportsProps {
  /**
   * Also worded into the tooltips, in lower case where there is nothing to export: "No positions
   * to export".
   */
  subject: "Positions" | "Trades";
  isEmpty: boolean;
  onExport: (kind: "Excel" | "PDF") => Promise<unknown>;
}

export const TabExports = ({ subject, isEmpty, onExport }: TabExportsProps) => (
  <ToolbarEnd>
    {(["Excel", "PDF"] as const).map((kind) => (
      <ExportButton
        key={kind}
        kind={kind}
        title={isEmpty ? `No ${subject.toLowerCase()} to export` : `Export ${subject} to ${kind}`}
        disabled={isEmpty}
        onExport={() => onExport(kind)}
      />
    ))}
  </ToolbarEnd>
);

/**
 * The caller gives `empty` as plain text and the list builds the state around it, hence the
 * `Omit`.
 */
interface TabListProps<Row> extends Omit<ListStateOptions, "empty"> {
  label: string;
  /**
   * A load without periods has no `other`. The rows then stay in place while it reloads.
   */
  load: Load<unknown> & Partial<Pick<PeriodLoad<unknown>, "other">>;
  list: List<Row>;
  empty: string;
  card: (row: Row) => ReactNode;
}

/** While another period loads or has failed, its state takes the place of the rows, which the exports keep using. */
export function TabList<Row extends Deal>({ label, load, list, empty, card, ...states }: TabListProps<Row>) {
  const isReplaced = load.other && (load.isLoading || load.failure);
  // The rows are emptied on a copy. The caller's own list is left as it is, and with it what the
  // exports read.
  return (
    <ResponsiveList
      label={label}
      list={isReplaced ? { ...list, rows: [] } : list}
      rowKey={idOf}
      card={card}
      cardHeight={156}
      {...listStates(load, { ...states, empty: <EmptyState icon={<Inbox />} title={empty} /> })}
    />
  );
}

/** The last line of a phone card: its last field stands at the right. */
export const CardFoot = ({ fields }: { fields: readonly Figure[] }) => (
  <div className="*:*:last:ml-auto *:*:last:pr-0 *:*:last:text-right">
    <CardFields fields={fields} />
  </div>
);

interface CardHeadProps {
  deal: Deal;
  /** Of the account that the tab shows. Above a client's, the rows are those of several clients. */
  accountRole: number;
  /**
   * Stands at the right end of the first line, after the side badge.
   */
  action?: ReactNode;
}

/** The top of a phone card. */
export const CardHead = ({ deal, accountRole, action }: CardHeadProps) => (
  <>
    <CardLine
      end={
        <>
          <SideBadge buy={deal.side === "buy"} />
          {action}
        </>
      }
    >
      <CardSymbol symbol={deal.symbol} term={dateText(deal.expiry, "DD-MMM").toUpperCase()} />
    </CardLine>
    {accountRole !== UserRole.client && (
      <CardLine small>
        <AccountLink account={deal.client}>
          <ClientName>{clientLabel(deal)}</ClientName>
        </AccountLink>
      </CardLine>
    )}
  </>
);
