/*
 * Asks for confirmation and then deletes one rule, in a bottom sheet on narrow screens and a
 * dialog elsewhere. The confirm button sends deleteRule through useSubmit, and the status that
 * comes back decides how the list is updated and whether the window closes.
 */
import { reloadOperations } from "@/core/api/cache";
import { useSubmit } from "@/core/api/submit";
import { BottomSheet } from "@/core/overlay/BottomSheet";
import { CancelButton } from "@/core/overlay/CancelButton";
import { Dialog } from "@/core/overlay/Dialog";
import { useCloseWhenSent } from "@/core/overlay/useCloseWhenSent";
import { useIsNarrow } from "@/core/ui/breakpoints";
import { Button } from "@/core/ui/controls/Button";
import { deleteRule } from "./actions";
import { quoteRule, type TradingRule } from "./trading-rule";

interface DeleteRuleDialogProps {
  rule: TradingRule;
  onClose: () => void;
  onDeleted: () => void;
}

export function DeleteRuleDialog({ rule, onClose, onDeleted }: DeleteRuleDialogProps) {
  const isPhone = useIsNarrow();
  // The key contains the rule's id, which sets this deletion apart from those of other rules.
  const [submit, isDeleting] = useSubmit(`rule:${rule.id}`);
  const closeWhenSent = useCloseWhenSent(onClose, rule.id);

  async function executeConfirmedDelete() {
    // Taken before the request starts and called after the answer.
    const close = closeWhenSent();
    const { status } = await submit(() => deleteRule(rule.id), {
      what: `Delete rule #${rule.id} ${quoteRule(rule.msg)}`,
      where: "the list of rules",
      done: () => "Rule deleted successfully",
      refused: "Failed to complete data node removal",
      network: "Engine Error: Could not connect to clearance registers.",
      // After a success onDeleted removes the row from the loaded list, which saves a second load.
      // Any other status loads the rules again, because the list on screen may no longer match the
      // backend's.
      reload: ({ status }) => (status === "done" ? onDeleted() : reloadOperations(["rules"])),
      // A colleague may have deleted it already.
      reloadIfRefused: true,
    });
    // With other statuses the window stays open, so the user can try again or cancel.
    if (status === "done" || status === "unknown") close();
  }

  // Both frames take the same props here. The submit state belongs to this component, so it
  // outlasts a switch from one frame to the other.
  const Frame = isPhone ? BottomSheet : Dialog;
  const footer = (
    <>
      <CancelButton busy={isDeleting} onClick={onClose} />
      <Button variant="danger" busy={isDeleting} onClick={executeConfirmedDelete}>
        {isPhone ? "Delete" : "Purge Rule"}
      </Button>
    </>
  );
  return (
    <Frame open sticky={!isPhone} onClose={onClose} title="Confirm Deletion" footer={footer}>
      <p className="text-sm">
        {isPhone
          ? `Delete rule #${rule.id}?`
          : `Are you absolutely sure you want to permanently purge compliance entry #${rule.id} from the active workspace registers?`}
      </p>
      {rule.msg && (
        <blockquote className="mt-3 rounded-lg bg-well p-3 text-sm text-muted">
          <p className="line-clamp-3 whitespace-pre-wrap wrap-anywhere">"{rule.msg}"</p>
        </blockquote>
      )}
    </Frame>
  );
}
