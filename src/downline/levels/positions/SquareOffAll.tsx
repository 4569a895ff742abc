/*
 * Closes many open positions of one account at once, narrowed by a criterion that the operator
 * picks. `squareOffByCriterion` opens the dialog through `ask`, waits for the choice, then hands
 * `submit` the request, the texts of the password question and the reloads. The button and the
 * request meet only in the lock key: the button starts nothing itself and reads from that key
 * whether a request is running. The dialog loads the positions for its count and for the texts of
 * the question, while the request carries just the account id, the criterion id and the password.
 */
import { Clock, Layers, type LucideIcon, MoonStar, TrendingDown, TrendingUp } from "lucide-react";
import { useState } from "react";
import type { AccountRef } from "@/core/accounts/chain";
import { reloadOperations } from "@/core/api/cache";
import type { AnswerOf } from "@/core/api/contract";
import { submit, useSubmit } from "@/core/api/submit";
import { useLoad } from "@/core/api/useLoad";
import { ask } from "@/core/overlay/ask";
import { Dialog } from "@/core/overlay/Dialog";
import { Button } from "@/core/ui/controls/Button";
import { OptionRow } from "@/core/ui/controls/OptionRow";
import { Badge } from "@/core/ui/display/Badge";
import { PulsingDot } from "@/core/ui/display/PulsingDot";
import type { Tone } from "@/core/ui/tones";
import { type Position, readPositionBook, reloadPositions } from "@/portfolio";
import { waitingOrdersNote } from "@/trading";
import { type SquareOffCriterion, squareOffAll } from "../../actions";

/**
 * One option of the dialog. `id` goes out with the request and `which` goes into the question; the
 * other members only draw the option's row.
 */
interface Criterion {
  id: SquareOffCriterion;
  /** Its words in the question before the password. */
  which: string;
  label: string;
  badge: string;
  description: string;
  tone: Tone;
  Icon: LucideIcon;
}

/**
 * The tuple type promises at least one entry, so destructuring the first one cannot give
 * undefined. The order counts: it is the order on screen, and the first entry becomes `ALL`.
 */
const CRITERIA: readonly [Criterion, ...Criterion[]] = [
  {
    id: "all",
    which: "all positions",
    label: "All Positions",
    badge: "ALL",
    description: "Square off all open positions regardless of P&L or market state.",
    tone: "blue",
    Icon: Layers,
  },
  {
    id: "profit",
    which: "only profitable positions",
    label: "Only Profit",
    badge: "PROFIT ONLY",
    description: "Square off only positions currently in profit (positive M2M).",
    tone: "buy",
    Icon: TrendingUp,
  },
  {
    id: "loss",
    which: "only losing positions",
    label: "Only Loss",
    badge: "LOSS ONLY",
    description: "Square off only positions currently in loss (negative M2M).",
    tone: "sell",
    Icon: TrendingDown,
  },
  {
    id: "active_market",
    which: "only open-market positions",
    label: "Active Market",
    badge: "OPEN MARKET",
    description: "Square off only positions whose market is currently active/open.",
    tone: "warning",
    Icon: Clock,
  },
  {
    id: "close_market",
    which: "only closed-market positions",
    label: "Close Market",
    badge: "CLOSED MARKET",
    description: "Square off only positions whose market is currently closed.",
    tone: "purple",
    Icon: MoonStar,
  },
];

/**
 * Both the preselected option and the mark for "no narrowing". It is compared by identity, so the
 * dialog has to answer with the very objects of `CRITERIA`, not with copies. Another entry in
 * first place would silently take over both roles.
 */
const [ALL] = CRITERIA;

/**
 * One key per account: id "7" gives "sq_off_all:7". A request for one account therefore leaves the
 * buttons of the others as they are.
 */
const lockOf = ({ id }: AccountRef) => `sq_off_all:${id}`;

/**
 * Takes only the busy state from `useSubmit`; the sending is left to whoever handles `onClick`. It
 * must use the same key as `squareOffByCriterion`, or the button would stay idle during the
 * request.
 */
export function SquareOffAllButton({ account, onClick }: { account: AccountRef; onClick: () => void }) {
  const [, isSending] = useSubmit(lockOf(account));
  return (
    <Button
      size="small"
      title={`Square off positions for ${account.username || account.name}`}
      icon={<PulsingDot />}
      busy={isSending}
      onClick={onClick}
      className="gap-1.5! border-sell/40! bg-[color-mix(in_srgb,var(--sell)_7%,var(--card))]! text-2xs! text-sell! hover:border-sell! lg:h-7!"
    >
      SQ ALL
    </Button>
  );
}

/**
 * What the dialog answers on "Proceed". Cancelling answers undefined instead of a `Choice`.
 */
interface Choice {
  criterion: Criterion;
  /** All open positions of the account; undefined while they are not known. */
  positions: readonly Position[] | undefined;
}

interface CriteriaDialogProps {
  isOpen: boolean;
  target: AccountRef;
  /** How the dialog names the account. */
  name: string;
  /**
   * Ends the dialog. Called without an argument, it means that the operator backed out.
   */
  answer: (choice?: Choice) => void;
}

/**
 * Stands outside the component, so that each render passes the same function to `useLoad`.
 */
const readPositions = (answer: AnswerOf<"load_position">) => readPositionBook(answer).positions;

/**
 * Does not wait for its load: "Proceed" works at once, and `positions` is then undefined in the
 * answer. The list is never narrowed by the chosen criterion, so the subtitle counts all open
 * positions whichever option is selected.
 */
function CriteriaDialog({ isOpen, target, name, answer }: CriteriaDialogProps) {
  // Proceeding without touching the options squares off everything.
  const [criterion, setCriterion] = useState(ALL);
  const { data: positions } = useLoad("load_position", { user_id: target.id }, { read: readPositions });
  return (
    <Dialog
      open={isOpen}
      onClose={() => answer()}
      sticky
      sheetOnPhones
      title={
        <span className="flex items-center gap-2">
          <PulsingDot className="text-sell" />
          Square Off Positions
        </span>
      }
      subtitle={positions ? `${name} · ${positions.length} open` : name}
      footer={
        <>
          <Button onClick={() => answer()}>Cancel</Button>
          <Button variant="danger" onClick={() => answer({ criterion, positions })}>
            Proceed
          </Button>
        </>
      }
    >
      <fieldset className="grid min-w-0 gap-2">
        <legend className="mb-2 text-2xs font-semibold tracking-wide text-muted uppercase">
          Select Positions Criteria:
        </legend>
        {CRITERIA.map((one) => (
          <OptionRow
            key={one.id}
            icon={<one.Icon />}
            tone={one.tone}
            title={
              <span className="flex flex-wrap items-center justify-between gap-x-2">
                {one.label} <Badge tone={one.tone}>{one.badge}</Badge>
              </span>
            }
            sub={one.description}
            selected={one === criterion}
            onClick={() => setCriterion(one)}
          />
        ))}
      </fieldset>
    </Dialog>
  );
}

/**
 * Asks which positions of an account to close, then for the password, and closes them. `word` is the word for the
 * account's level, and its name if it has none.
 */
export async function squareOffByCriterion(target: AccountRef, word: string): Promise<void> {
  // An empty string falls through as well: username "" with name "Ravi" gives "Ravi", and with
  // both empty the level's word stands in.
  const name = target.username || target.name || word;
  const choice = await ask<Choice>((isOpen, answer) => (
    <CriteriaDialog isOpen={isOpen} target={target} name={`Target ${word}: ${name}`} answer={answer} />
  ));
  // Cancelled: no password is asked for and nothing is sent.
  if (!choice) return;
  const { criterion, positions } = choice;
  // With "Only Loss" for RAVI and 12 loaded positions, the question reads "Square off only losing
  // positions of RAVI (12 open)". The 12 are all his open positions, not just the losing ones. If
  // the positions had not loaded, the bracket is left out.
  await submit(lockOf(target), (tpassword) => squareOffAll(target.id, criterion.id, tpassword), {
    what: `Square off ${criterion.which} of ${name}${positions ? ` (${positions.length} open)` : ""}`,
    where: `the positions of ${name}`,
    password: {
      title: "Confirm Square Off",
      note: waitingOrdersNote(criterion === ALL ? undefined : positions, target.id),
    },
    done: `Square off for ${name} executed successfully`,
    refused: "Failed to square off positions",
    network: "Square off execution failed",
    // Both reloads start together, and the promise settles as fulfilled only when both are done.
    reload: () => Promise.all([reloadPositions(), reloadOperations(["load_users"])]),
    // It can still have closed some of the positions.
    reloadIfRefused: true,
  });
}
