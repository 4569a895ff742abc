/*
 * Lets a user close many of the shown positions at once, from a button that opens a bottom sheet.
 * The sheet has two steps, driven by one piece of state: without a criterion it lists the choices
 * with their counts, and with one it asks for confirmation and shows the footer buttons.
 * Confirming works out the matching positions again and hands them to the batch request, together
 * with the texts for the password question. Positions and tally are passed down unchanged, so
 * counting and closing work from the same input.
 */
import { ChevronRight, Layers, ListChecks, TrendingDown, TrendingUp } from "lucide-react";
import { useState } from "react";
import { BottomSheet } from "@/core/overlay/BottomSheet";
import { useSession } from "@/core/session/session";
import { Button } from "@/core/ui/controls/Button";
import { IconButton } from "@/core/ui/controls/IconButton";
import { cx } from "@/core/ui/cx";
import { TONE_TINT } from "@/core/ui/tones";
import type { Tally } from "@/core/valuation/tally";
import {
  type Criterion,
  clientLabel,
  matchingPositions,
  type Position,
  targetsText,
  useCriterionCounts,
  useSquareOffBatch,
} from "@/portfolio";
import { waitingOrdersNote } from "@/trading";
import { squareOffBatch } from "../actions";

/**
 * The sheet lists these in this order. "as const" keeps each criterion and tone as a literal type,
 * so they can be passed as a Criterion and used as a key of the tint table without a cast.
 */
const CHOICES = [
  {
    criterion: "profit",
    title: "Square Off In-Profit",
    sub: "Targets only profitable positions",
    Icon: TrendingUp,
    tone: "buy",
  },
  {
    criterion: "loss",
    title: "Square Off In-Loss",
    sub: "Targets only loss-making positions",
    Icon: TrendingDown,
    tone: "sell",
  },
  {
    criterion: "all",
    title: "Square Off All Positions",
    sub: "Closes all matching positions immediately",
    Icon: Layers,
    tone: "brand",
  },
] as const;

/**
 * Names whose positions are affected. The Set drops repeated labels: positions of A, A and B leave
 * first = A and others = [B], which gives "2 clients", while A and A alone give "A". Two clients
 * with the same label would count as one.
 */
function ownersOf(positions: readonly Position[]): string {
  const [first = "", ...others] = new Set(positions.map(clientLabel));
  return others.length === 0 ? first : `${others.length + 1} clients`;
}

interface BatchProps {
  /** The shown positions: a batch never touches what the filters or the search hide. */
  positions: readonly Position[];
  tally: Tally;
}

/** The "Batch Actions" button with its sheet. */
export function BatchSquareOff(props: BatchProps) {
  // The hooks all run before the view-only return below, because React needs the same hooks in the
  // same order on every render.
  const isViewOnly = useSession(({ viewOnly }) => viewOnly);
  const [isOpen, setOpen] = useState(false);
  const [criterion, setCriterion] = useState<Criterion>();
  if (isViewOnly) return null;

  // The criterion is cleared together with the sheet, so the next opening starts at the list of
  // choices and not at an old question.
  const close = () => {
    setOpen(false);
    setCriterion(undefined);
  };
  // The criterion switches the body and the footer together. It is also the key of ConfirmButton,
  // so another criterion mounts a new button and no state of the former one is carried over.
  return (
    <>
      <IconButton label="Batch Actions" onClick={() => setOpen(true)}>
        <ListChecks />
      </IconButton>
      <BottomSheet
        open={isOpen}
        onClose={close}
        title="Square Off Management"
        footer={
          criterion && (
            <>
              <Button size="large" onClick={() => setCriterion(undefined)}>
                Cancel
              </Button>
              <ConfirmButton {...props} key={criterion} criterion={criterion} onClose={close} />
            </>
          )
        }
      >
        {criterion ? (
          <Question {...props} criterion={criterion} />
        ) : (
          <Choices {...props} onChoose={setCriterion} />
        )}
      </BottomSheet>
    </>
  );
}

interface ChosenProps extends BatchProps {
  criterion: Criterion;
}

function ConfirmButton({ positions, tally, criterion, onClose }: ChosenProps & { onClose: () => void }) {
  const [squareOff, isSending, refuseNone] = useSquareOffBatch(criterion, onClose);
  const confirm = async () => {
    // The matches are worked out at the click, not when the criterion was chosen. The same array
    // then feeds the texts, the note and the request, so the positions described are the ones
    // sent.
    const targets = matchingPositions(positions, tally, criterion);
    // This can happen although a choice without matches is disabled: the positions or their
    // results may have changed since the choice was made.
    if (targets.length === 0) return refuseNone();
    const owners = ownersOf(targets);
    // The request is passed as a callback because it needs the transaction password, which
    // squareOff hands to it.
    await squareOff(targets, (tpassword) => squareOffBatch(targets, criterion, tpassword), {
      what: `Square off ${targetsText(targets, criterion)} of ${owners}`,
      where: `the positions of ${owners}`,
      password: { title: "Confirm Square Off", note: waitingOrdersNote(targets) },
    });
  };
  return (
    <Button size="large" variant="danger" busy={isSending} onClick={confirm}>
      Confirm
    </Button>
  );
}

function Question({ positions, tally, criterion }: ChosenProps) {
  const counts = useCriterionCounts(positions, tally);
  return (
    <div role="status" className="py-2 text-center">
      <h3 className="font-semibold">Confirm Square Off</h3>
      <p className="mt-1 text-muted text-sm">
        Are you sure you want to square off <b className="text-ink">{criterion.toUpperCase()}</b> positions (
        {counts[criterion]})?
      </p>
    </div>
  );
}

/** A component of its own, so that the positions are counted only while the sheet is open. */
function Choices({ positions, tally, onChoose }: BatchProps & { onChoose: (criterion: Criterion) => void }) {
  // A count of zero disables its choice, so a criterion can be picked only while at least one
  // position matches it.
  const counts = useCriterionCounts(positions, tally);
  return (
    <div className="grid grid-cols-1 gap-2.5">
      {CHOICES.map(({ criterion, title, sub, Icon, tone }) => (
        <button
          key={criterion}
          type="button"
          disabled={counts[criterion] === 0}
          onClick={() => onChoose(criterion)}
          className="flex items-center gap-3 rounded-xl border border-line p-3 text-left enabled:hover:bg-hover disabled:opacity-50"
        >
          <span className={cx("grid size-10 shrink-0 place-items-center rounded-lg", TONE_TINT[tone])}>
            <Icon aria-hidden="true" className="size-5" />
          </span>
          <span className="min-w-0 flex-1">
            <span className="block font-semibold text-sm">{title}</span>
            <span className="block text-muted text-xs">{sub}</span>
          </span>
          <span className="font-bold text-sm tabular-nums">{counts[criterion]}</span>
          <ChevronRight aria-hidden="true" className="-ml-2 size-4 shrink-0 text-muted" />
        </button>
      ))}
    </div>
  );
}
