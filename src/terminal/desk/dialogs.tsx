/*
 * Provides two dialogs, for picking indicators and for reading a contract's specification, on a
 * shared frame with a title bar and a close button. They hold no open flag: being mounted means
 * being open, and onClose asks the parent to unmount them. The picker keeps only its filter and
 * changes the chart with each press, so there is nothing to confirm or cancel.
 */
import { X } from "lucide-react";
import { type ReactNode, useState } from "react";
import { INDICATOR_GROUPS, indicatorsOf } from "@/chart";
import { Dialog } from "@/core/overlay/Dialog";
import { cx } from "@/core/ui/cx";
import { specificationLines } from "../model/contract";
import { contains, type Listing } from "../model/instruments";
import { TextScroller } from "../parts";
import { useLiveQuote } from "../state/live";
import type { ChartChoices } from "../state/useChartChoices";

interface DeskDialogProps {
  title: string;
  widthClass: string;
  onClose: () => void;
  children: ReactNode;
}

/**
 * The height limit covers the whole dialog and the title does not shrink, so a long body has to
 * scroll by itself; both dialogs give theirs min-h-0 and overflow-y-auto for this. The title's
 * right padding keeps its text clear of the close button, which lies over the bar.
 */
const DeskDialog = ({ title, widthClass, onClose, children }: DeskDialogProps) => (
  <Dialog open bare label={title} onClose={onClose} className={cx("max-h-[85dvh]! text-dense", widthClass)}>
    <h2 className="shrink-0 bg-brand py-2.5 pr-12 pl-4 font-semibold text-white">{title}</h2>
    {children}
    <button
      type="button"
      aria-label="Close"
      onClick={onClose}
      className="absolute top-1 right-1.5 grid size-8 place-items-center rounded-md text-white hover:bg-white/15"
    >
      <X className="size-4" />
    </button>
  </Dialog>
);

/**
 * Group and search narrow the list together: indicatorsOf takes the group, and the name filter
 * works on what is left. Inside the map, group is the indicator's own group and not the chosen
 * one, and it gives way to "✓ on chart" for an indicator in use. The footer counts the whole of
 * inds, so with 3 on the chart and one of them matching the search it still reads 3.
 */
export function IndicatorPickerDialog({ chart, onClose }: { chart: ChartChoices; onClose: () => void }) {
  const [group, setGroup] = useState<(typeof INDICATOR_GROUPS)[number]>("All");
  const [search, setSearch] = useState("");
  const { inds } = chart.props;
  return (
    <DeskDialog title="Select indicator" widthClass="max-w-[560px]" onClose={onClose}>
      <div className="flex shrink-0 items-center border-line border-b px-2">
        {INDICATOR_GROUPS.map((name) => (
          <button
            key={name}
            type="button"
            aria-pressed={name === group}
            onClick={() => setGroup(name)}
            className="whitespace-nowrap border-transparent border-b-2 px-2.5 py-2.5 text-muted -outline-offset-2 aria-pressed:border-brand aria-pressed:text-brand"
          >
            {name}
          </button>
        ))}
        <input
          type="search"
          aria-label="Search"
          placeholder="Search"
          value={search}
          onChange={({ target }) => setSearch(target.value)}
          className="mx-2 h-7 w-full min-w-0 rounded-md border border-line px-2 -outline-offset-1"
        />
      </div>
      <div className="h-[380px] min-h-0 overflow-y-auto py-1">
        {indicatorsOf(group)
          .filter(({ name }) => contains(name, search))
          .map(({ id, name, params, group }) => (
            <button
              key={id}
              type="button"
              aria-pressed={inds.includes(id)}
              onClick={() => chart.toggleIndicator(id)}
              className="flex w-full gap-1.5 px-4 py-1.5 -outline-offset-2 hover:bg-hover aria-pressed:text-brand"
            >
              {name} {params && <span className="text-muted">({params})</span>}
              <span className="ml-auto text-muted text-xs">{inds.includes(id) ? "✓ on chart" : group}</span>
            </button>
          ))}
      </div>
      {inds.length > 0 && (
        <footer className="flex shrink-0 justify-between border-line border-t px-4 py-2.5 text-muted">
          {inds.length} on the chart
          <button
            type="button"
            onClick={chart.clearIndicators}
            className="font-medium text-sell hover:underline"
          >
            Remove all
          </button>
        </footer>
      )}
    </DeskDialog>
  );
}

/**
 * The label is the key of its line, so specificationLines must not return the same label twice.
 */
export function ContractSpecDialog({ instrument, onClose }: { instrument: Listing; onClose: () => void }) {
  // Read here so that lines which depend on the price stay current while the dialog is open.
  const quote = useLiveQuote(instrument.id);
  return (
    <DeskDialog
      title={`${instrument.name} contract specification`}
      widthClass="max-w-[440px]"
      onClose={onClose}
    >
      <TextScroller className="min-h-0 overflow-y-auto">
        <dl className="divide-y divide-line">
          {specificationLines(instrument, quote).map(([label, value]) => (
            <div key={label} className="flex justify-between gap-4 px-4 py-1.5">
              <dt className="shrink-0 text-muted">{label}</dt>
              <dd className="text-right tabular-nums">{value}</dd>
            </div>
          ))}
        </dl>
      </TextScroller>
    </DeskDialog>
  );
}
