/*
 * Shows the help dialog: the guides open to this login in the current layout, sorted into groups,
 * above a switch for the automatic tips. Choosing a guide only reports its id through `onStart`;
 * starting it is the caller's work. The one piece of state here is the switch's copy of the stored
 * setting.
 */
import { ChevronRight, CircleQuestionMark, X } from "lucide-react";
import { useState } from "react";
import { Dialog } from "@/core/overlay/Dialog";
import { BAND } from "@/core/overlay/layers";
import { IconButton } from "@/core/ui/controls/IconButton";
import { Switch } from "@/core/ui/controls/Switch";
import { GUIDE_CATALOGUE, type GuideDefinition } from "./catalogue/catalogue";
import { GUIDE_GROUPS } from "./catalogue/steps";
import { type GuideId, isAllowed, type Layout } from "./guides";
import { areTipsOn, setTipsOn } from "./progress";
import { TOUR_ROOT } from "./targets";

/**
 * Serves as the dialog's label and as its visible title, so the two stay the same.
 */
const HEADING = "Help: how this app works";

/**
 * `onStart` is not followed by `onClose`. `HelpGuideHost` leaves its centre phase when it starts a
 * guide or puts it off, and that removes the dialog.
 */
interface HelpCentreProps {
  layout: Layout;
  onClose: () => void;
  onStart: (id: GuideId) => void;
}

/** Lists the guides that this login may take. */
export default function HelpCentre({ layout, onClose, onStart }: HelpCentreProps) {
  // The groups appear in the order of `GUIDE_GROUPS`, and the guides inside each keep the order of
  // the catalogue. A guide whose group is not a key of `GUIDE_GROUPS` would not be listed at all.
  const allowed = GUIDE_CATALOGUE.filter((guide) => isAllowed(guide, layout));
  return (
    <Dialog
      bare
      open
      sheetOnPhones
      darkBackdrop
      id={TOUR_ROOT}
      label={HEADING}
      priority={BAND.guide}
      onClose={onClose}
      className="max-h-[88dvh]! max-w-130"
    >
      <header className="flex shrink-0 items-center gap-2.5 border-line border-b py-2.5 pr-2 pl-5 lg:pr-3">
        <CircleQuestionMark aria-hidden="true" className="size-5 shrink-0 text-brand" />
        <h2 className="flex-1 font-semibold text-base">{HEADING}</h2>
        <IconButton label="Close help" onClick={onClose}>
          <X />
        </IconButton>
      </header>
      <div className="min-h-0 overflow-y-auto overscroll-contain px-2 pb-2">
        {Object.entries(GUIDE_GROUPS).map(([id, title]) => (
          <Group
            key={id}
            title={title}
            guides={allowed.filter(({ group }) => group === id)}
            onStart={onStart}
          />
        ))}
      </div>
      <footer className="shrink-0 border-line border-t px-5 py-3">
        <TipsSwitch />
      </footer>
    </Dialog>
  );
}

interface GroupProps extends Pick<HelpCentreProps, "onStart"> {
  title: string;
  guides: readonly GuideDefinition[];
}

function Group({ title, guides, onStart }: GroupProps) {
  // A login may be barred from every guide of a group; the heading then has to go too, or it would
  // stand above nothing.
  if (guides.length === 0) return null;
  return (
    <section>
      <h3 className="px-3 pt-4 pb-1 font-semibold text-2xs text-muted uppercase tracking-wide">{title}</h3>
      {guides.map((guide) => (
        <button
          key={guide.id}
          type="button"
          onClick={() => onStart(guide.id)}
          className="flex w-full items-center gap-3 rounded-lg px-3 py-2 text-left -outline-offset-2 hover:bg-hover"
        >
          <span className="min-w-0 flex-1 *:block *:truncate">
            <span className="font-medium text-sm">{guide.title}</span>
            <span className="text-muted text-xs">{guide.desc}</span>
          </span>
          <ChevronRight aria-hidden="true" className="size-4 shrink-0 text-muted" />
        </button>
      ))}
    </section>
  );
}

function TipsSwitch() {
  // The function itself is passed, so the stored setting is read once when the switch mounts and
  // not at each render.
  const [isOn, setOn] = useState(areTipsOn);
  const change = (next: boolean) => {
    // Both writes are needed: the stored value is what `areTipsOn` reads when the dialog is next
    // opened, and the state redraws the switch now.
    setTipsOn(next);
    setOn(next);
  };
  return (
    <Switch
      label="Show tips on new screens"
      hint="A short guide the first time you open a screen"
      checked={isOn}
      onChange={change}
    />
  );
}
