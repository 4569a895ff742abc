import type { SyntheticEvent } from "react";
import { useSubmit } from "@/core/api/submit";
import { Button } from "@/core/ui/controls/Button";
import { TextAreaField } from "@/core/ui/fields/TextAreaField";
import { addRule } from "./actions";

interface AddRuleFormProps {
  /** The screen owns the text, so it survives a change of layout. */
  value: string;
  onChange: (value: string) => void;
  inSheet?: boolean;
  /** Called after every attempt, whatever its outcome. */
  onFinished?: () => void;
}

export function AddRuleForm({ value, onChange, inSheet, onFinished }: AddRuleFormProps) {
  const [submit, isSending] = useSubmit("add-rule");

  async function handleSubmitRule(event: SyntheticEvent) {
    event.preventDefault();
    if (value.trim()) {
      const { status } = await submit(() => addRule(value), {
        done: "Rule added successfully",
        refused: "Failed to add rule",
        network: "Network error: Transaction failed.",
        reload: ["rules"],
      });
      if (status === "done") onChange("");
    }
    onFinished?.();
  }

  return (
    <form onSubmit={handleSubmitRule} className="grid gap-4">
      <TextAreaField
        required
        unmarked
        label="Rule Message"
        autoFocus={inSheet}
        rows={inSheet ? 4 : 12}
        placeholder={inSheet ? "Enter policy rule text..." : "Enter policy configuration notes..."}
        value={value}
        onChange={onChange}
      />
      <Button type="submit" variant="primary" size={inSheet ? "large" : "medium"} busy={isSending}>
        Save Rule
      </Button>
    </form>
  );
}
