import { type ReactNode, useMemo, useState } from "react";
import { BottomSheet } from "../../overlay/BottomSheet";
import { type PickListOptions, SearchList } from "../../overlay/PickList";
import { Tabs } from "../../ui/controls/Tabs";
import { Avatar } from "../../ui/display/Avatar";
import type { LevelKey } from "../levels";
import type { LevelFilter } from "./model";
import { useLevelLists } from "./useLevelLists";

interface LevelTabsProps {
  filter: LevelFilter;
  /** By default the topmost level. */
  firstTab?: LevelKey;
  /** Ends the text "No masters ..." that is shown in place of the options. */
  noMatch?: "match search" | "available";
}

interface LevelFilterSheetProps extends LevelTabsProps {
  open: boolean;
  onClose: () => void;
  title: string;
  subtitle: string;
  /** Shown above the tabs, such as a timeframe. */
  children?: ReactNode;
  footer: ReactNode;
}

/** The level filter on phones: one tab per level over a searchable list. A choice takes effect at once. */
export function LevelFilterSheet({ filter, firstTab, noMatch, children, ...sheet }: LevelFilterSheetProps) {
  const [tab, setTab] = useState(firstTab);
  return (
    <BottomSheet {...sheet}>
      {children}
      <LevelTabs filter={filter} noMatch={noMatch} tab={tab} onTab={setTab} />
    </BottomSheet>
  );
}

/** A component of its own, so that the options are collected only while the sheet is open. */
function LevelTabs({
  filter,
  noMatch = "match search",
  tab,
  onTab,
}: Omit<LevelTabsProps, "firstTab"> & { tab: LevelKey | undefined; onTab: (tab: LevelKey) => void }) {
  const lists = useLevelLists(filter);
  const current = lists.find(({ level }) => level.key === tab) ?? lists[0];
  if (!current) return null;
  const { level, ...list } = current;
  const emptyText = `No ${level.key}s ${noMatch}`;
  if (lists.length === 1)
    return <InitialsList {...list} searchLabel={`Search ${level.key}...`} emptyText={emptyText} />;
  const items = lists.map(({ level: { key, word }, options, value }) => ({
    value: key,
    count: options.length,
    label: (
      <>
        {value && <span role="img" aria-label="Filtered" className="size-1.5 rounded-full bg-buy" />}
        {word}
      </>
    ),
  }));
  return (
    <Tabs
      label="Levels"
      value={level.key}
      onChange={onTab}
      items={items}
      className="gap-3 **:[[role=tab]]:grow **:[[role=tab]]:justify-center **:[[role=tab]]:gap-1 **:[[role=tab]]:px-1 **:[[role=tab]]:text-xs **:[[role=tablist]]:flex-wrap"
    >
      <InitialsList {...list} searchLabel={`Search ${level.word}...`} emptyText={emptyText} />
    </Tabs>
  );
}

/** A filter sheet's searchable list, each option behind its first letter. */
export function InitialsList({ options, ...list }: PickListOptions) {
  const withInitials = useMemo(
    () =>
      options.map((option) => ({
        ...option,
        lead: <Avatar name={option.label} className="size-7! text-xs!" />,
      })),
    [options],
  );
  return <SearchList {...list} options={withInitials} className="max-h-[35dvh] min-h-35" />;
}
