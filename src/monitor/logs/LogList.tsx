/*
 * Shows a loaded log as a list under a heading, for the login and trade logs alike. The caller
 * loads the data and supplies the columns, the card and the texts; useList prepares the entries,
 * and ResponsiveList renders them along with the loading and empty states.
 */
import { ScrollText } from "lucide-react";
import type { ReactNode } from "react";
import type { Load } from "@/core/api/useLoad";
import type { Column } from "@/core/table/columns";
import { type Keyed, keyOf } from "@/core/table/keyed";
import { ResponsiveList } from "@/core/table/ResponsiveList";
import { useList } from "@/core/table/useList";
import type { Breakpoint } from "@/core/ui/breakpoints";
import { HeadedList } from "@/core/ui/page/HeadedList";
import { EmptyState } from "@/core/ui/states/EmptyState";
import { type LogEntry, NO_ENTRIES } from "./entries";

interface LogListProps<Entry> {
  texts: Record<"heading" | "status" | "empty" | "emptyDetail", string>;
  load: Load<Entry[]>;
  columns: readonly Column<Entry>[];
  /**
   * Together with cardsBelow and loading, this passes through the rest spread to ResponsiveList,
   * so a prop added here without being taken out by name ends up there as well.
   */
  card?: (entry: Entry) => ReactNode;
  cardsBelow?: Breakpoint;
  loading: ReactNode;
}

/** A read-only log under its heading; it fills an audit screen or a tab of the account workspace. */
export function LogList<Entry extends Keyed<LogEntry>>({
  texts,
  load,
  columns,
  ...forms
}: LogListProps<Entry>) {
  // Before data arrives the shared empty array stands in; a literal [] would be a new array on
  // each render.
  const list = useList(load.data ?? NO_ENTRIES, columns);
  return (
    // biome-ignore lint/a11y/noNoninteractiveTabindex: the cards hold no control, yet must scroll by keyboard
    <div tabIndex={0} className="flex h-full min-h-0 overflow-y-auto -outline-offset-2">
      <HeadedList heading={texts.heading} status={texts.status} isLoading={load.isLoading}>
        <ResponsiveList
          label={texts.heading}
          list={list}
          rowKey={keyOf}
          load={load}
          {...forms}
          empty={<EmptyState icon={<ScrollText />} title={texts.empty} sub={texts.emptyDetail} />}
        />
      </HeadedList>
    </div>
  );
}
