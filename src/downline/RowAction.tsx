import type { ReactNode } from "react";
import type { ApiAnswer } from "@/core/api/contract";
import { type Change, type SubmitOptions, useSubmit } from "@/core/api/submit";
import { useSession } from "@/core/session/session";
import type { Column } from "@/core/table/columns";
import { Button } from "@/core/ui/controls/Button";
import type { Deal, DealNow } from "@/portfolio";

/** A button on a row that asks for the transaction password, sends one request and toasts the outcome. */
export interface RowAction<Row>
  extends Required<Pick<SubmitOptions, "done" | "refused" | "network" | "reload">> {
  /** Buttons with the same name share one lock per row, also across table, card and screen. */
  name: string;
  label: string;
  busyLabel?: string;
  /** The tooltip. */
  title?: string;
  icon?: ReactNode;
  isEnabled?: (row: Row) => boolean;
  changeOf: (row: Row) => Change & Pick<SubmitOptions, "password">;
  /** Follows a row that others change too, while the question about it is open. */
  useNow?: (row: Row) => DealNow<Row>;
  send: (row: Row, tpassword: string) => Promise<ApiAnswer>;
}

/** Renders nothing for a view-only login. */
export function ActionButton<Row extends Deal>({ action, row }: { action: RowAction<Row>; row: Row }) {
  const {
    name,
    label,
    busyLabel = label,
    title,
    icon,
    isEnabled,
    changeOf,
    useNow,
    send,
    ...options
  } = action;
  const isViewOnly = useSession(({ viewOnly }) => viewOnly);
  const [submit, isSending] = useSubmit(`${name}:${row.id}`);
  if (isViewOnly) return null;
  const run = () =>
    submit((tpassword) => send(row, tpassword), {
      ...options,
      ...changeOf(row),
      useLatest:
        useNow &&
        function useLatest() {
          const { deal, isGone } = useNow(row);
          return { ...changeOf(deal), isGone };
        },
      // The row may be gone already.
      reloadIfRefused: true,
    });
  return (
    <Button
      size="small"
      variant="danger"
      title={title}
      icon={icon}
      className="gap-1.5! lg:h-7!"
      disabled={isEnabled && !isEnabled(row)}
      busy={isSending}
      onClick={run}
    >
      {isSending ? busyLabel : label}
    </Button>
  );
}

export const actionColumn = <Row extends Deal>(
  key: string,
  title: string,
  action: RowAction<Row>,
): Column<Row> => ({
  key,
  title,
  width: 84,
  align: "center",
  actions: true,
  cell: (row) => <ActionButton action={action} row={row} />,
});

/** A view-only login gets no action column. */
export const withoutActions = <Row,>(columns: readonly Column<Row>[]): Column<Row>[] =>
  columns.filter(({ actions }) => !actions);
