import { Clock, Layers, type LucideIcon, MoonStar, TrendingDown, TrendingUp } from "lucide-react";
import { useState } from "react";
import type { AccountRef } from "@/core/accounts/chain";
import { type Outcome, submit, useSubmit } from "@/core/api/submit";
import { ask } from "@/core/overlay/ask";
import { Dialog } from "@/core/overlay/Dialog";
import { Button } from "@/core/ui/controls/Button";
import { OptionRow } from "@/core/ui/controls/OptionRow";
import { Badge } from "@/core/ui/display/Badge";
import { PulsingDot } from "@/core/ui/display/PulsingDot";
import type { Tone } from "@/core/ui/tones";
import { type SquareOffCriterion, squareOffAll } from "../../actions";

interface Criterion {
  id: SquareOffCriterion;
  label: string;
  badge: string;
  description: string;
  tone: Tone;
  Icon: LucideIcon;
}

const CRITERIA: readonly Criterion[] = [
  {
    id: "all",
    label: "All Positions",
    badge: "ALL",
    description: "Square off all open positions regardless of P&L or market state.",
    tone: "brand",
    Icon: Layers,
  },
  {
    id: "profit",
    label: "Only Profit",
    badge: "PROFIT ONLY",
    description: "Square off only positions currently in profit (positive M2M).",
    tone: "buy",
    Icon: TrendingUp,
  },
  {
    id: "loss",
    label: "Only Loss",
    badge: "LOSS ONLY",
    description: "Square off only positions currently in loss (negative M2M).",
    tone: "sell",
    Icon: TrendingDown,
  },
  {
    id: "active_market",
    label: "Active Market",
    badge: "OPEN MARKET",
    description: "Square off only positions whose market is currently active/open.",
    tone: "warning",
    Icon: Clock,
  },
  {
    id: "close_market",
    label: "Close Market",
    badge: "CLOSED MARKET",
    description: "Square off only positions whose market is currently closed.",
    tone: "purple",
    Icon: MoonStar,
  },
];

const lockOf = ({ id }: AccountRef) => `sq_off_all:${id}`;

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

interface CriteriaDialogProps {
  isOpen: boolean;
  /** The dialog's second line. */
  target: string;
  answer: (criterion?: SquareOffCriterion) => void;
}

function CriteriaDialog({ isOpen, target, answer }: CriteriaDialogProps) {
  const [criterion, setCriterion] = useState<SquareOffCriterion>("all");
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
      subtitle={target}
      footer={
        <>
          <Button onClick={() => answer()}>Cancel</Button>
          <Button variant="danger" onClick={() => answer(criterion)}>
            Proceed
          </Button>
        </>
      }
    >
      <fieldset className="grid min-w-0 gap-2">
        <legend className="mb-2 text-2xs font-semibold tracking-wide text-muted uppercase">
          Select Positions Criteria:
        </legend>
        {CRITERIA.map(({ id, label, badge, description, tone, Icon }) => (
          <OptionRow
            key={id}
            icon={<Icon />}
            tone={tone}
            title={
              <span className="flex flex-wrap items-center justify-between gap-x-2">
                {label} <Badge tone={tone}>{badge}</Badge>
              </span>
            }
            sub={description}
            selected={id === criterion}
            onClick={() => setCriterion(id)}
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
export async function squareOffByCriterion(target: AccountRef, word: string): Promise<Outcome["status"]> {
  const name = target.username || target.name || word;
  const criterion = await ask<SquareOffCriterion>((isOpen, answer) => (
    <CriteriaDialog isOpen={isOpen} target={`Target ${word}: ${name}`} answer={answer} />
  ));
  if (!criterion) return "cancelled";
  const { status } = await submit(
    lockOf(target),
    (tpassword) => squareOffAll(target.id, criterion, tpassword),
    {
      password: true,
      done: `Square off for ${name} executed successfully`,
      refused: "Failed to square off positions",
      network: "Square off execution failed",
    },
  );
  return status;
}
