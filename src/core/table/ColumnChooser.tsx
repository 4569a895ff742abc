import { Columns3 } from "lucide-react";
import { type ReactNode, useMemo, useState } from "react";
import { DropdownMenu, MenuItem, MenuLabel } from "../overlay/DropdownMenu";
import { deviceStore } from "../platform/storage";
import { isRecord } from "../read";
import { Button } from "../ui/controls/Button";
import type { Column } from "./columns";

/** By column key; a column that it does not name is shown. */
type Shown = Readonly<Record<string, unknown>>;

export interface ColumnChoice<Row> {
  /** The columns to show, in the table and its documents. */
  columns: readonly Column<Row>[];
  /** The menu also lists stored keys of another list with the same storage key. */
  entries: readonly { key: string; label: string; isShown: boolean }[];
  toggle: (key: string) => void;
}

const allShown = (columns: readonly Column<never>[]): Shown =>
  Object.fromEntries(columns.map(({ key }) => [key, true]));

function readChoice(storageKey: string, columns: readonly Column<never>[], defaults?: Shown): Shown {
  const own = { ...allShown(columns), ...defaults };
  const stored = deviceStore.json(storageKey);
  // In the stored order, with the columns that are newer than the choice behind it.
  if (isRecord(stored)) return { ...stored, ...own, ...stored };
  if (deviceStore.get(storageKey) !== null)
    console.warn(`The choice of columns "${storageKey}" is unreadable.`);
  return own;
}

/**
 * The user's choice of columns. It is stored on the device under `storageKey`, or not at all with `null`.
 * Until one is stored, all columns are shown except those that `defaults` switches off.
 */
export function useColumnChoice<Row>(
  storageKey: string | null,
  columns: readonly Column<Row>[],
  defaults?: Shown,
): ColumnChoice<Row> {
  const [shown, setShown] = useState(() => (storageKey ? readChoice(storageKey, columns, defaults) : {}));
  const labels = new Map(columns.map(({ key, title, label }) => [key, label ?? title]));
  return {
    columns: useMemo(() => columns.filter(({ key }) => shown[key] !== false), [columns, shown]),
    entries: Object.keys(storageKey ? shown : allShown(columns)).map((key) => ({
      key,
      label: labels.get(key) ?? key,
      isShown: shown[key] !== false,
    })),
    toggle: (key) => {
      const next = { ...shown, [key]: shown[key] === false };
      setShown(next);
      if (storageKey) deviceStore.set(storageKey, JSON.stringify(next));
    },
  };
}

interface ColumnChooserProps {
  choice: ColumnChoice<never>;
  label?: ReactNode;
  /** The tooltip of the button. */
  title?: string;
  /** The first line of the menu. */
  heading?: string;
}

export function ColumnChooser({
  choice,
  label = "Columns",
  title,
  heading = "Toggle Columns",
}: ColumnChooserProps) {
  return (
    <DropdownMenu
      align="end"
      trigger={
        <Button title={title} icon={<Columns3 className="size-4" />}>
          {label}
        </Button>
      }
    >
      <MenuLabel>{heading}</MenuLabel>
      {choice.entries.map(({ key, label, isShown }) => (
        <MenuItem key={key} checked={isShown} onSelect={() => choice.toggle(key)}>
          {label}
        </MenuItem>
      ))}
    </DropdownMenu>
  );
}
