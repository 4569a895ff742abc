/*
 * Lets the user choose the period and the symbol of the history. A preset is written to the shared
 * range as soon as it is tapped, while custom dates stay in a local draft until Done or the report
 * row applies them. The symbol belongs to the caller and changes at once through onSymbol, so
 * going back does not undo it.
 */
import { Check } from "lucide-react";
import { useState } from "react";
import { type Period, today } from "@/core/format/periods";
import { cx } from "@/core/ui/cx";
import { useTerminal } from "../../state/terminal";
import { BackButton, HeaderTextButton, SCROLLER, SectionCaption, TerminalHeader } from "../ui/bars";
import { TerminalActionSheet, TerminalScreen } from "../ui/overlays";
import { SETTINGS_PAGE, SettingsRow } from "../ui/rows";
import { customRange, HISTORY_PERIODS, presetRange, rangeLabel } from "./periods";

/**
 * The second item is the field of the period that the input reads and writes.
 */
const DATE_FIELDS = [
  ["From", "start"],
  ["To", "end"],
] as const;

const TICK = <Check role="img" aria-label="chosen" className="size-5 text-brand" />;

export interface SymbolFilter {
  /** Empty for all symbols. */
  symbol: string;
  onSymbol: (symbol: string) => void;
}

function FilterSheet({ onSymbol, onClose }: Pick<SymbolFilter, "onSymbol"> & { onClose: () => void }) {
  const { history, orders } = useTerminal();
  // The empty string stands for all symbols and sorts before other text, so its item comes first.
  // The Set drops repeats: GOLD in both the history and the orders is listed once.
  const symbols = [...new Set(["", ...[...history, ...orders].map(({ symbol }) => symbol)])].sort();
  const items = symbols.map((symbol) => ({ label: symbol || "All symbols", run: () => onSymbol(symbol) }));
  return <TerminalActionSheet title="Symbol" items={items} onClose={onClose} />;
}

interface HistoryPeriodPageProps extends SymbolFilter {
  onReport: () => void;
  onClose: () => void;
}

export function HistoryPeriodPage({ symbol, onSymbol, onReport, onClose }: HistoryPeriodPageProps) {
  const { range, setRange } = useTerminal();
  // The draft of the custom dates; undefined means that a preset is chosen. It starts filled if
  // the current range is custom, and otherwise takes over the dates of the range in force when
  // Custom is tapped.
  const [custom, setCustom] = useState<Period | undefined>(range.key === "custom" ? range : undefined);
  const [isFiltering, setFiltering] = useState(false);
  // Without a draft there is nothing left to set, as a tapped preset is already in force. The back
  // button calls onClose alone and so drops the draft.
  const apply = () => {
    if (custom) setRange(() => customRange(custom));
    onClose();
  };
  return (
    <TerminalScreen label="History period" onClose={onClose}>
      <TerminalHeader
        title="History"
        left={<BackButton label="History" onClick={onClose} />}
        right={<HeaderTextButton label="Done" className="font-semibold" onClick={apply} />}
      />
      <div className={cx(SCROLLER, SETTINGS_PAGE)}>
        <SettingsRow
          label="Symbol:"
          value={symbol || "All symbols"}
          chevron
          onClick={() => setFiltering(true)}
        />
        <div className="py-5">
          {HISTORY_PERIODS.map((period) => (
            <SettingsRow
              key={period.key}
              label={period.label}
              onClick={() => {
                // Dropping the draft moves the tick from Custom to the preset, and keeps apply
                // from replacing the preset with the old dates.
                setCustom(undefined);
                setRange(() => presetRange(period));
              }}
            >
              {!custom && period.key === range.key && TICK}
            </SettingsRow>
          ))}
          <SettingsRow label="Custom" onClick={() => setCustom(custom ?? range)}>
            {custom && TICK}
          </SettingsRow>
          {custom &&
            DATE_FIELDS.map(([label, field]) => (
              <SettingsRow key={field} label={label}>
                <input
                  type="date"
                  aria-label={label}
                  max={today()}
                  value={custom[field]}
                  onChange={({ target }) => setCustom({ ...custom, [field]: target.value })}
                  className="h-9 rounded-lg bg-well px-2 text-base"
                />
              </SettingsRow>
            ))}
        </div>
        <SettingsRow
          label="Create a trade report"
          subText={custom ? "Custom" : rangeLabel(range)}
          chevron
          onClick={() => {
            // Comes first so that a custom draft is in the shared range by the time the report is
            // asked for. It also closes this page.
            apply();
            onReport();
          }}
        />
        <SectionCaption>Dates can not be later than today</SectionCaption>
      </div>
      {isFiltering && <FilterSheet onSymbol={onSymbol} onClose={() => setFiltering(false)} />}
    </TerminalScreen>
  );
}
