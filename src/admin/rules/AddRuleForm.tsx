/*
 * Renders the form for a new rule, both as a card on the desktop page and inside the phone's
 * sheet. The text lives in the entry passed in; submitting hands that entry and the request to
 * useSubmit, then calls onSent without waiting for the answer.
 */
import type { RefObject, SyntheticEvent } from "react";
import type { Entry } from "@/core/api/entry";
import { useSubmit } from "@/core/api/submit";
import { Button } from "@/core/ui/controls/Button";
import { TextAreaField } from "@/core/ui/fields/TextAreaField";
import { addRule } from "./actions";
import { quoteRule } from "./trading-rule";

interface AddRuleFormProps {
  /** The screen owns the text, so it survives a change of layout. */
  entry: Entry<string>;
  field: RefObject<HTMLTextAreaElement | null>;
  inSheet?: boolean;
  /** The rule is on its way, or there was none. */
  onSent?: () => void;
}

export function AddRuleForm({ entry, field, inSheet, onSent }: AddRuleFormProps) {
  const { value, set } = entry;
  const [submit, isSending] = useSubmit("new-rule");

  function handleSubmitRule(event: SyntheticEvent) {
    // Keeps the browser from submitting the form itself, which would reload the page.
    event.preventDefault();
    // The required attribute accepts a text of mere spaces, so blank input is caught here and
    // sends nothing.
    if (value.trim()) {
      void submit(() => addRule(value), {
        what: `Add the rule ${quoteRule(value.trim())}`,
        where: "the list of rules",
        entry,
        done: "Rule added successfully",
        refused: "Failed to add rule",
        network: "Network error: Transaction failed.",
        reload: ["rules"],
      });
    }
    // Also runs for a blank text, so the sheet closes either way.
    onSent?.();
  }

  return (
    <form onSubmit={handleSubmitRule} className="grid gap-4">
      <TextAreaField
        ref={field}
        required
        unmarked
        label="Rule Message"
        autoFocus={inSheet}
        rows={inSheet ? 4 : 12}
        placeholder={inSheet ? "Enter policy rule text..." : "Enter policy configuration notes..."}
        value={value}
        onChange={set}
      />
      <Button type="submit" variant="primary" size={inSheet ? "large" : "medium"} busy={isSending}>
        Save Rule
      </Button>
    </form>
  );
}
