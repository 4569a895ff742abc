/*
 * Shows a loaded log under a heading inside a scrolling tab. The entries pass from load through
 * useList to ResponsiveList, while the same load also tells the heading whether loading is under
 * way. It takes its loading message as plain text and wraps it itself, where LogList expects a
 * finished element.
 */
import { ScrollText } from "lucide-react";
import type { ReactNode } from "react";
import type { Load } from "@/core/api/useLoad";
import type { Column } from "@/core/table/columns";
import { ResponsiveList } from "@/core/table/ResponsiveList";
import { useList } from "@/core/table/useList";
import { HeadedList } from "@/core/ui/page/HeadedList";
import { EmptyState } from "@/core/ui/states/EmptyState";
import { LoadingText } from "@/core/ui/states/LoadingText";
import type { LogEntry } from "./entries";

interface LogTabProps<Entry> {
  texts: Record<"heading" | "status" | "loading" | "empty" | "emptyDetail", string>;
  load: Load<Entry[]>;
  columns: readonly Column<Entry>[];
  /**
   * Required, so each log that uses this tab must say how an entry looks as a card.
   */
  card: (entry: Entry) => ReactNode;
}

/**
 * One constant array, so renders without data hand useList the same reference; its never type fits
 * a list of whichever entry type.
 */
const NO_ENTRIES: never[] = [];
const placeOf = ({ place }: LogEntry) => place;

/** A read-only log as a tab of the account workspace. */
export function LogTab<Entry extends LogEntry>({ texts, load, columns, card }: LogTabProps<Entry>) {
  const list = useList(load.data ?? NO_ENTRIES, columns);
  return (
    <div className="flex h-full min-h-0 overflow-y-auto">
      <HeadedList heading={texts.heading} status={texts.status} isLoading={load.isLoading}>
        <ResponsiveList
          label={texts.heading}
          list={list}
          rowKey={placeOf}
          load={load}
          card={card}
          loading={<LoadingText>{texts.loading}</LoadingText>}
          empty={<EmptyState icon={<ScrollText />} title={texts.empty} sub={texts.emptyDetail} />}
        />
      </HeadedList>
    </div>
  );
}
