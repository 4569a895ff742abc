/*
 * Shows a form that submits, a picture field with a size limit, and two overlays opened by
 * buttons. The credit form passes its entry and a delayed reply to useSubmit, whose second value
 * keeps the button busy. The limit dialog checks its text before it allows a submit, and
 * submitting it merely closes it.
 */
import { useState } from "react";
import { useEntry } from "@/core/api/entry";
import { Refusal } from "@/core/api/request";
import { useSubmit } from "@/core/api/submit";
import { readWhole } from "@/core/format/decimal";
import { FormDialog } from "@/core/overlay/FormDialog";
import { PictureViewer } from "@/core/overlay/PictureViewer";
import { sleep } from "@/core/sleep";
import { Button } from "@/core/ui/controls/Button";
import { AmountField } from "@/core/ui/fields/AmountField";
import { PictureField } from "@/core/ui/fields/PictureField";
import { useLimitedText } from "@/core/ui/fields/useLimitedText";
import { Row } from "../Row";

/**
 * Ten crore is 10 × 10,000,000, hence the eight zeros.
 */
const TEN_CRORE = { amount: 100_000_000, message: "Amount cannot exceed 10 Crore." };

/** Stands in for the backend. */
const postSlowly = (amount: string) => async () => {
  // The wait comes before the check, so a refusal takes as long to arrive as a success.
  await sleep(2000);
  // Compares the exact text: "13" is refused, but "13.00" goes through.
  if (amount === "13") throw new Refusal({ message: "Not 13" });
  return {};
};

export default function Forms() {
  const [isOpen, setOpen] = useState(false);
  // Lives outside the dialog, so text typed there is still present after closing and reopening.
  // Submitting needs both no refusal and a non-zero whole number.
  const limit = useLimitedText("205000", TEN_CRORE);
  const cash = useEntry("");
  const [submit, isSending] = useSubmit();
  // Undefined until a picture is chosen. The limit on the field, 5,242,880 bytes, is 5 × 1024 ×
  // 1024.
  const [picture, setPicture] = useState<File>();
  // Holds the address of the picture to view; undefined means there is none, and closing the
  // viewer sets it back to that.
  const [viewed, setViewed] = useState<string>();
  return (
    <div className="grid items-start gap-4 sm:grid-cols-3">
      <form
        className="grid gap-3"
        onSubmit={(event) => {
          // Without this the browser would submit the form itself and reload the page.
          event.preventDefault();
          // The amount is read now, so typing during the two-second wait does not change what is
          // being sent.
          void submit(postSlowly(cash.value), {
            what: `Credit ${cash.value} to RAVI01`,
            where: "the ledger of RAVI01",
            entry: cash,
            done: "Credited",
          });
        }}
      >
        <AmountField label="Cash Amount" words="tabs" value={cash.value} onChange={cash.set} />
        <Button type="submit" variant="primary" busy={isSending}>
          Credit (refuses 13)
        </Button>
      </form>
      <PictureField
        label="Payment screenshot"
        prompt="Tap to upload"
        promptDetail="PNG or JPG, up to 5 MB"
        size={{ maxBytes: 5_242_880, message: "File size should be less than 5MB" }}
        value={picture}
        onChange={setPicture}
      />
      <Row title="Overlays">
        <Button onClick={() => setOpen(true)}>Form dialog</Button>
        <Button onClick={() => setViewed("./logo512.png")}>Picture viewer</Button>
      </Row>
      <FormDialog
        open={isOpen}
        title="Update Deposit Limit"
        canSubmit={!limit.refusal && Boolean(readWhole(limit.field.value))}
        onClose={() => setOpen(false)}
        onSubmit={() => setOpen(false)}
      >
        <AmountField {...limit.field} whole label="Deposit limit" words="all" />
      </FormDialog>
      <PictureViewer src={viewed} alt="Receipt" onClose={() => setViewed(undefined)} />
    </div>
  );
}
