import { CardFields } from "../ui/display/CardFields";
import { type Column, renderCell } from "./columns";

/** The default card of a row: the first column as its heading, the action column beside it, the rest as fields. */
export function ColumnCard<Row>({ columns, row }: { columns: readonly Column<Row>[]; row: Row }) {
  const [heading, ...fields] = columns.filter(({ actions }) => !actions);
  const actions = columns.find((column) => column.actions);
  return (
    <div className="grid gap-2.5">
      <div className="flex min-w-0 items-center justify-between gap-3">
        <div className="min-w-0 truncate font-semibold text-sm">{heading && renderCell(heading, row)}</div>
        {actions && <div className="-my-1.5 shrink-0">{renderCell(actions, row)}</div>}
      </div>
      <CardFields
        fields={fields.map((column) => ({ label: column.title, value: renderCell(column, row) }))}
      />
    </div>
  );
}

/** The totals row as a card. A total in the first column is the row's caption, such as "Total". */
export function TotalsCard<Row>({
  columns,
  rows,
}: {
  columns: readonly Column<Row>[];
  rows: readonly Row[];
}) {
  const [first, ...others] = columns;
  const fields = others.flatMap(({ title, total }) => (total ? [{ label: title, value: total(rows) }] : []));
  if (fields.length === 0) return null;
  return (
    <div className="mx-3 mb-3 grid gap-2.5 rounded-xl border border-line bg-well p-3">
      <div className="font-semibold text-sm">{first?.total?.(rows) ?? "Total"}</div>
      <CardFields fields={fields} />
    </div>
  );
}
