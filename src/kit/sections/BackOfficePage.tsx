/*
 * Shows a complete back-office list page over generated members: summary cards, search, column
 * choice, expandable rows and totals. `useList` takes the rows and column definitions,
 * `useColumnChoice` takes the columns it returns, and `ResponsiveList` draws the rows with the
 * chosen columns. The data is built once when the module loads and stays in memory; the edit
 * action only raises a toast.
 */
import { Pencil, Plus, Users, Wallet } from "lucide-react";
import { formatMoney } from "@/core/format/numbers";
import { ColumnChooser, useColumnChoice } from "@/core/table/ColumnChooser";
import type { Column } from "@/core/table/columns";
import { asMoney } from "@/core/table/columns";
import { useExpansion } from "@/core/table/expansion";
import { ListSearch } from "@/core/table/ListSearch";
import { ResponsiveList } from "@/core/table/ResponsiveList";
import { useList } from "@/core/table/useList";
import { toast } from "@/core/toast";
import { Button } from "@/core/ui/controls/Button";
import { IconButton } from "@/core/ui/controls/IconButton";
import { Page, Toolbar, ToolbarEnd } from "@/core/ui/page/Page";
import { SummaryCards } from "@/core/ui/page/SummaryCards";
import { EmptyState } from "@/core/ui/states/EmptyState";
import { toneOf } from "@/core/ui/tones";

interface Member {
  id: number;
  username: string;
  remark: string;
  joined: string;
  balance: number;
}

/**
 * Values follow from the index, so each load gives the same rows. Every seventh balance is
 * negative, starting with the first: index 0 gives -1250.5, index 1 gives 1560.5 and index 7 gives
 * -3420.5. Days run from 1 to 28, which keeps the dates valid, and every fourth remark is long
 * enough to try out truncation.
 */
const MEMBERS: readonly Member[] = Array.from({ length: 5000 }, (_, index) => ({
  id: index + 1,
  username: `member${index + 1}`,
  remark: index % 4 ? "Weekly settlement" : "Pays by bank transfer on the first working day of every month",
  joined: `2026-11-${String((index % 28) + 1).padStart(2, "0")} 09:15:00`,
  balance: (index % 7 ? 1 : -1) * (1250.5 + index * 310),
}));

/**
 * An empty list sums to 0.
 */
const sum = (members: readonly Member[]) => members.reduce((total, { balance }) => total + balance, 0);
const edit = ({ username }: Member) => toast.success(`Edit ${username}`);

/**
 * Defined outside the component, so the array keeps its identity from one render to the next.
 */
const COLUMNS: readonly Column<Member>[] = [
  {
    key: "user",
    title: "User",
    width: 160,
    sortAs: "text",
    value: (row) => row.username,
    total: () => "Total",
  },
  { key: "joined", title: "Joined", width: 170, value: (row) => row.joined },
  {
    key: "balance",
    title: "Balance",
    width: 160,
    align: "right",
    // The plain number, with the money text left to `format`, so that code using the value is not
    // handed formatted text.
    value: (row) => row.balance,
    format: asMoney,
    // Sums the rows it is given, not `MEMBERS`.
    total: (rows) => formatMoney(sum(rows)),
  },
  { key: "remark", title: "Remark", width: 260, truncate: true, value: (row) => row.remark },
  {
    key: "actions",
    title: "Actions",
    width: 80,
    align: "center",
    actions: true,
    cell: (row) => (
      <IconButton label="Edit" onClick={() => edit(row)}>
        <Pencil />
      </IconButton>
    ),
  },
];

/**
 * The id stays with a member when rows are sorted or filtered, which a row position would not.
 */
const keyOf = ({ id }: Member) => id;
/**
 * Only the id and the username are offered to the search; a word from a remark is not.
 */
const searchFields = ({ id, username }: Member) => [id, username];
const renderDetail = ({ remark }: Member) => <p className="text-sm">{remark}</p>;

export default function BackOfficePage() {
  const list = useList(MEMBERS, COLUMNS, { search: searchFields });
  // Works from the columns `useList` returned, and the list below must draw `choice.columns` for a
  // choice to take effect.
  const choice = useColumnChoice(null, list.columns);
  const expansion = useExpansion(renderDetail);
  // Taken from `list.rows`, like the count in the page header, whereas the Members card shows the
  // full 5000. A negative sum also changes the tone that `toneOf` is asked for.
  const total = sum(list.rows);
  return (
    <div className="h-[560px] overflow-hidden rounded-xl border border-line">
      <Page
        title="Members"
        count={list.rows.length}
        actions={
          <Button variant="primary" size="small" icon={<Plus className="size-4" />}>
            New
          </Button>
        }
      >
        <SummaryCards
          figures={[
            { label: "Members", value: MEMBERS.length, icon: <Users /> },
            { label: "Balance", value: formatMoney(total), tone: toneOf(total), icon: <Wallet /> },
          ]}
        />
        <Toolbar>
          <ListSearch list={list} placeholder="Search members..." />
          <ToolbarEnd>
            <ColumnChooser choice={choice} />
          </ToolbarEnd>
        </Toolbar>
        <ResponsiveList
          label="Members"
          list={list}
          columns={choice.columns}
          rowKey={keyOf}
          tint={({ balance }) => (balance < 0 ? "sell" : undefined)}
          expansion={expansion}
          empty={<EmptyState title="No members found" />}
        />
      </Page>
    </div>
  );
}
