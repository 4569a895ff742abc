import { X } from "lucide-react";
import { useState } from "react";
import { flushSync } from "react-dom";
import { isTextField, selectText } from "@/core/device/text-selection";
import { IconButton } from "@/core/ui/controls/IconButton";
import { Card } from "@/core/ui/display/Card";
import { TextAreaField } from "@/core/ui/fields/TextAreaField";
import type { ManualTradeState } from "./useManualTrade";

/** The queue takes the form's place under a press on a field there, which then means the queue's field of that name. */
function followField(pressed: EventTarget | null, form: HTMLFormElement | null): void {
  if (!isTextField(pressed) || pressed.isConnected) return;
  const field = form?.elements.namedItem(pressed.name);
  if (!isTextField(field)) return;
  field.focus();
  selectText(field);
}

/** Lines copied from a spreadsheet are queued when the field loses the focus. */
export function PastePanel({
  trade: { variant, queuePaste, setPasting, isPasting, queue },
}: {
  trade: ManualTradeState;
}) {
  const [pasted, setPasted] = useState("");
  if (!isPasting || queue.isRunning) return null;
  const { pasteLabel, pasteExample, pasteTip } = variant.texts;
  return (
    <Card className="relative">
      <TextAreaField
        label={<span className="block pr-8">{pasteLabel}</span>}
        hint={pasteTip}
        placeholder={pasteExample}
        rows={2}
        spellCheck={false}
        value={pasted}
        onChange={setPasted}
        onBlur={({ relatedTarget, currentTarget: { form } }) => {
          flushSync(() => setPasted(queuePaste(pasted)));
          followField(relatedTarget, form);
        }}
      />
      <IconButton label="Close" className="absolute top-1 right-1" onClick={() => setPasting(false)}>
        <X />
      </IconButton>
    </Card>
  );
}
