/*
 * Shows a page of label and value lines about one instrument, either its contract properties or
 * its statistics. The mode picks an entry of MODES, which gives the title, the caption and the
 * function that builds the lines. The lines are built again on each render from the instrument and
 * its live quote.
 */
import { cx } from "@/core/ui/cx";
import { contractLines, statisticsLines } from "../../model/contract";
import type { Listing } from "../../model/instruments";
import { TextScroller } from "../../parts";
import { useLiveQuote } from "../../state/live";
import type { SymbolPageMode } from "../navigation";
import { BackButton, SCROLLER, SectionCaption, TerminalHeader } from "../ui/bars";
import { TerminalScreen } from "../ui/overlays";
import { SETTINGS_PAGE, SettingsRow } from "../ui/rows";

/**
 * Both linesOf functions must accept the same arguments, as the screen calls them without knowing
 * the mode. A new SymbolPageMode needs an entry here, or the lookup in the screen does not
 * compile.
 */
const MODES = {
  props: { title: "Properties", caption: "Contract specification", linesOf: contractLines },
  stats: { title: "Statistics", caption: "Today", linesOf: statisticsLines },
};

interface SymbolInfoScreenProps {
  instrument: Listing;
  mode: SymbolPageMode;
  onClose: () => void;
}

/**
 * The label of a line is also its React key, so labels must be unique within a mode. An instrument
 * without a description repeats its name in that place.
 */
export function SymbolInfoScreen({ instrument, mode, onClose }: SymbolInfoScreenProps) {
  // The quote is read here by id, so callers need to pass only the instrument.
  const quote = useLiveQuote(instrument.id);
  const { title, caption, linesOf } = MODES[mode];
  return (
    <TerminalScreen label={title} onClose={onClose}>
      <TerminalHeader title={title} left={<BackButton onClick={onClose} />} />
      <TextScroller className={cx(SCROLLER, SETTINGS_PAGE)}>
        <div className="border-line border-b bg-card px-4 py-3">
          <p className="font-bold text-title">{instrument.name}</p>
          <p className="text-dense text-muted">{instrument.description || instrument.name}</p>
        </div>
        <SectionCaption>{caption}</SectionCaption>
        {linesOf(instrument, quote, "-").map(([label, value]) => (
          <SettingsRow key={label} label={label} value={value} />
        ))}
      </TextScroller>
    </TerminalScreen>
  );
}
