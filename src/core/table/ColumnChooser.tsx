import { Columns3 } from "lucide-react";
import { useMemo, useState } from "react";
import { DropdownMenu, MenuItem, MenuLabel } from "../overlay/DropdownMenu";
import { deviceStore } from "../platform/storage";
import { isRecord } from "../read";
import { Button } from "../ui/controls/Button";
import type { Column } from "./columns";

/** By column key; a column that it does not name is shown. */
type Shown = Readonly<Record<string, unknown>>;

export interface ColumnChoice<Row> {
  /** The columns to show: for the table and its documents. */
  columns: readonly Column<Row>[];
  /** What can be chosen: the stored keys, which lists that share a choice may have written for each other. */
  entries: readonly { key: string; label: string; isShown: boolean }[];
  toggle: (key: string) => void;
}

function readChoice(storageKey: string, columns: readonly Column<never>[]): Shown {
  const stored = deviceStore.json(storageKey);
  if (isRecord(stored)) return stored;
  if (deviceStore.get(storageKey) !== null)
    console.warn(`The choice of columns "${storageKey}" is unreadable.`);
  return Object.fromEntries(columns.map(({ key }) => [key, true]));
}

/** The user's choice of columns, kept on the device under the screen's own key. */
export function useColumnChoice<Row>(storageKey: string, columns: readonly Column<Row>[]): ColumnChoice<Row> {
  const [shown, setShown] = useState(() => readChoice(storageKey, columns));
  const labels = new Map(columns.map(({ key, title, label }) => [key, label ?? title]));
  return {
    columns: useMemo(() => columns.filter(({ key }) => shown[key] !== false), [columns, shown]),
    entries: Object.keys(shown).map((key) => ({
      key,
      label: labels.get(key) ?? key,
      isShown: shown[key] !== false,
    })),
    toggle: (key) => {
      const next = { ...shown, [key]: shown[key] === false };
      setShown(next);
      deviceStore.set(storageKey, JSON.stringify(next));
    },
  };
}

interface ColumnChooserProps {
  choice: ColumnChoice<never>;
  label?: string;
}

export function ColumnChooser({ choice, label = "Columns" }: ColumnChooserProps) {
  return (
    <DropdownMenu align="end" trigger={<Button icon={<Columns3 className="size-4" />}>{label}</Button>}>
      <MenuLabel>Toggle Columns</MenuLabel>
      {choice.entries.map(({ key, label, isShown }) => (
        <MenuItem key={key} checked={isShown} onSelect={() => choice.toggle(key)}>
          {label}
        </MenuItem>
      ))}
    </DropdownMenu>
  );
}
