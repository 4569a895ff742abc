import { useMemo } from "react";
import { cx } from "../ui/cx";
import { type FittedColumn, isElastic, longestText, partsOf, rem, widthOf } from "./fit";
import { cellClass } from "./row-styles";

/** The width of so many characters, capitals included. */
const charactersWide = (count: number): string => `${Math.ceil(count * 1.12)}ch`;

/**
 * A row without height that gives each column the width of its longest text. A truncated column shrinks to its minimum
 * where the table has no room for that.
 */
export function Ruler<Row>({
  columns,
  rows,
}: {
  columns: readonly FittedColumn<Row>[];
  rows: readonly Row[];
}) {
  const cells = useMemo(
    () =>
      columns.map((column) => {
        const parts = partsOf(column).map((part) => ({ ...part, longest: longestText(part, rows) }));
        const shrinking = parts.filter(isElastic);
        return {
          column,
          texts: parts.filter((part) => !part.truncate && part.longest).map(({ longest }) => longest),
          width: charactersWide(Math.max(0, ...shrinking.map(({ longest }) => longest.length))),
          minWidth: rem(Math.max(0, ...shrinking.map(widthOf))),
        };
      }),
    [columns, rows],
  );
  return (
    <tr style={{ visibility: "hidden" }}>
      {cells.map(({ column, texts, width, minWidth }) => (
        <td
          key={column.key}
          className={cx(cellClass({ ...column, truncate: false }), "box-content h-0 py-0! leading-none")}
          style={{ width, minWidth: `min(${width}, ${minWidth})` }}
        >
          {texts.map((text) => (
            // Not text of its own, which a search in the page would find.
            <div
              key={text}
              data-text={text}
              className="h-0 overflow-hidden after:content-[attr(data-text)]"
            />
          ))}
        </td>
      ))}
    </tr>
  );
}
