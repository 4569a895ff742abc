/*
 * Asks for the transaction password, and for some jobs a rate file, before one of the admin jobs
 * is sent. The job object supplies the texts, the icon and the send function, so the dialog itself
 * knows no particular job. Password and file are held in the dialog; a submit checks the password,
 * sends both with the segment's sheet type, and closes or stays open by the resulting status.
 */
import { FileSpreadsheet, TriangleAlert, Upload } from "lucide-react";
import { useRef, useState } from "react";
import { useSubmit } from "@/core/api/submit";
import { fixed } from "@/core/format/numbers";
import { FormDialog } from "@/core/overlay/FormDialog";
import { useCloseWhenSent } from "@/core/overlay/useCloseWhenSent";
import type { Segment } from "@/core/segments";
import { Button } from "@/core/ui/controls/Button";
import { Field } from "@/core/ui/fields/Field";
import { PasswordField } from "@/core/ui/fields/PasswordField";
import { TONE_TINT } from "@/core/ui/tones";
import type { AdminJob } from "./jobs";

interface JobDialogProps {
  job: AdminJob;
  /**
   * May be undefined; the dialog then works on FIRST_SEGMENT.
   */
  segment: Segment | undefined;
  onDone: () => void;
  onClose: () => void;
}

const FIRST_SEGMENT = { exchangeLabel: "NSE-FUTURE", sheetType: "nse_future" };

export function JobDialog({ job, segment, onDone, onClose }: JobDialogProps) {
  // Fixed on opening: a reload underneath must not move the job to another segment.
  const [{ exchangeLabel, sheetType }] = useState(segment ?? FIRST_SEGMENT);
  const [password, setPassword] = useState("");
  const [error, setError] = useState("");
  // Held here and not in SheetField, because the submit sends the file and names it in its report.
  const [sheet, setSheet] = useState<File>();
  const passwordField = useRef<HTMLInputElement>(null);
  // The lock's name includes the job's wording for this segment, so it is tied to that job and not
  // to this dialog instance.
  const [submit, isRunning] = useSubmit(`job:${job.what(exchangeLabel)}`);
  const closeWhenSent = useCloseWhenSent(onClose, [password, sheet?.name]);

  const run = async () => {
    // A password of spaces alone counts as empty and stops here, before anything is sent.
    const tpassword = password.trim();
    if (!tpassword) return setError("Transaction password is required");
    const close = closeWhenSent();
    // The label joins the job and the file name, such as "Rates: may.csv". Without a file, filter
    // drops the undefined name and no colon is left over.
    const { status } = await submit(() => job.send({ symbolType: sheetType, tpassword, sheet }), {
      what: [job.what(exchangeLabel), sheet?.name].filter(Boolean).join(": "),
      where: job.where(exchangeLabel),
      done: job.done,
      refused: job.refused,
      reload: onDone,
    });
    // An unknown outcome closes the dialog too, because the job may have run and an open form
    // would invite a second send. After any other status it stays open, with its input kept.
    if (status === "done" || status === "unknown") close();
  };

  return (
    <FormDialog
      open
      onClose={onClose}
      title={job.title}
      initialFocus={passwordField}
      busy={isRunning}
      onSubmit={run}
      submitLabel={job.confirmLabel}
      submitVariant={job.confirmVariant}
      busyLabel="Processing..."
    >
      <div className="flex items-start gap-3">
        <span className={`grid size-9 shrink-0 place-items-center rounded-lg ${TONE_TINT[job.tone]}`}>
          <job.Icon aria-hidden="true" className="size-5" />
        </span>
        <p className="text-sm">{job.description(exchangeLabel)}</p>
      </div>
      {job.takesSheet && <SheetField sheet={sheet} onChange={setSheet} />}
      <PasswordField
        ref={passwordField}
        label="Transaction Password"
        required
        placeholder="Enter transaction password"
        error={error}
        value={password}
        onChange={(typed) => {
          setPassword(typed);
          // The message belongs to the previous attempt, so the first keystroke removes it.
          setError("");
        }}
      />
      <p className={`flex gap-2 rounded-lg p-3 text-xs ${TONE_TINT.warning}`}>
        <TriangleAlert aria-hidden="true" className="size-4 shrink-0" />
        Please review this action before confirming. The changes will be applied immediately.
      </p>
    </FormDialog>
  );
}

/**
 * The browser uses this list to filter its file picker. It does not guarantee the type of the
 * chosen file.
 */
const SHEET_TYPES =
  ".csv,application/vnd.openxmlformats-officedocument.spreadsheetml.sheet,application/vnd.ms-excel";

interface SheetFieldProps {
  sheet: File | undefined;
  onChange: (sheet: File | undefined) => void;
}

/**
 * The native input stays hidden and the button clicks it through the ref. The parent owns the
 * file; this component only reports a choice or, on removal, undefined.
 */
function SheetField({ sheet, onChange }: SheetFieldProps) {
  const picker = useRef<HTMLInputElement>(null);
  return (
    <Field label="Rate File (.xlsx, .csv)">
      {({ id }) => (
        <>
          <input
            ref={picker}
            id={id}
            type="file"
            hidden
            accept={SHEET_TYPES}
            onChange={({ target }) => {
              // A picker closed without a choice may report no file, and the earlier one is then
              // kept. The file must be read before the reset below, which empties the input's
              // list.
              onChange(target.files?.[0] ?? sheet);
              // Otherwise picking the same file again would fire no change.
              target.value = "";
            }}
          />
          {sheet ? (
            <div className="flex min-w-0 items-center gap-2 rounded-lg border border-line py-1 pr-1 pl-3 text-sm">
              <FileSpreadsheet aria-hidden="true" className="size-4 shrink-0 text-buy" />
              <span className="truncate font-medium">{sheet.name}</span>
              <span className="mr-auto shrink-0 text-muted text-xs">{fixed(sheet.size / 1024, 1)} KB</span>
              <Button size="small" variant="quiet" onClick={() => onChange(undefined)}>
                Remove
              </Button>
            </div>
          ) : (
            <Button
              className="border-dashed"
              icon={<Upload className="size-4" />}
              onClick={() => picker.current?.click()}
            >
              Choose Rates Sheet
            </Button>
          )}
        </>
      )}
    </Field>
  );
}
