import { Check, Pencil, X } from "lucide-react";
import { useState } from "react";
import { useSubmit } from "@/core/api/submit";
import { IconButton } from "@/core/ui/controls/IconButton";
import { cx } from "@/core/ui/cx";
import { Badge } from "@/core/ui/display/Badge";
import { TextField } from "@/core/ui/fields/TextField";
import { Spinner } from "@/core/ui/states/Spinner";
import type { Tone } from "@/core/ui/tones";
import { saveHours } from "./actions";
import { type Hours, type MarketTimeRow, toMinutes } from "./timetable";

interface RowProps {
  row: MarketTimeRow;
  canEdit: boolean;
}

const FAILED = "Failed to update market server";

function useRowEditor(row: MarketTimeRow) {
  /** Defined while the row is being edited. */
  const [copy, setCopy] = useState<Hours>();
  const [submit, isSaving] = useSubmit(`market-time:${row.id}`);
  const save = async () => {
    if (!copy) return;
    const { status } = await submit(() => saveHours(row, copy), {
      done: "Market time updated successfully",
      refused: FAILED,
      network: FAILED,
      reload: ["market_time"],
    });
    if (status === "done") setCopy(undefined);
  };
  return {
    row,
    copy,
    isSaving,
    start: () => setCopy({ opens: toMinutes(row.opens), closes: toMinutes(row.closes), trades: row.trades }),
    change: (changes: Partial<Hours>) => setCopy(copy && { ...copy, ...changes }),
    cancel: () => setCopy(undefined),
    save,
  };
}

type Editor = ReturnType<typeof useRowEditor>;

const TimeInput = ({ editor, of }: { editor: Editor; of: "opens" | "closes" }) => (
  <TextField
    type="time"
    label={`${editor.row.day} ${of === "opens" ? "open" : "close"} time`}
    labelHidden
    className="relative max-w-36 flex-1 dark:scheme-dark max-xl:[&_::-webkit-calendar-picker-indicator]:hidden [&>span]:px-2"
    disabled={editor.isSaving}
    value={editor.copy?.[of] ?? ""}
    onChange={(time) => editor.change({ [of]: time })}
  />
);

interface StatusToggleProps {
  editor: Editor;
  on: string;
  off: string;
  offTone: Tone;
}

function StatusToggle({ editor: { row, copy, isSaving, change }, on, off, offTone }: StatusToggleProps) {
  const { trades } = copy ?? row;
  const badge = <Badge tone={trades ? "buy" : offTone}>{trades ? on : off}</Badge>;
  // Today's row is tinted, and the badge is translucent.
  if (!copy) return <span className="inline-flex rounded bg-card">{badge}</span>;
  return (
    <button
      type="button"
      aria-pressed={trades}
      disabled={isSaving}
      onClick={() => change({ trades: !trades })}
      className="inline-flex h-10 items-center rounded-lg border border-line bg-surface px-2 align-middle lg:h-9"
    >
      {badge}
    </button>
  );
}

function RowControls({
  editor,
  labels,
}: {
  editor: Editor;
  labels: [edit: string, save: string, cancel: string];
}) {
  const [edit, save, cancel] = labels;
  if (editor.isSaving) return <Spinner label="Saving" className="m-2 text-muted" />;
  if (!editor.copy) {
    return (
      <IconButton label={edit} onClick={editor.start}>
        <Pencil />
      </IconButton>
    );
  }
  return (
    <div className="flex">
      <IconButton label={save} onClick={editor.save}>
        <Check className="text-buy" />
      </IconButton>
      <IconButton label={cancel} onClick={editor.cancel}>
        <X />
      </IconButton>
    </div>
  );
}

export function TimingsTableRow({ row, canEdit }: RowProps) {
  const editor = useRowEditor(row);
  const time = (of: "opens" | "closes") => {
    if (editor.copy) return <TimeInput editor={editor} of={of} />;
    return row.trades ? row[of] : "--:--";
  };
  return (
    <tr className="h-13 border-line border-t tabular-nums *:px-4">
      <th scope="row" className="font-semibold">
        {row.day}
      </th>
      <td>{time("opens")}</td>
      <td>{time("closes")}</td>
      <td>
        <StatusToggle editor={editor} on="ACTIVE" off="INACTIVE" offTone="sell" />
      </td>
      {canEdit && (
        <td>
          <div className="flex justify-end">
            <RowControls editor={editor} labels={["Edit Row", "Save changes", "Cancel editing"]} />
          </div>
        </td>
      )}
    </tr>
  );
}

export function TimingsListRow({ row, canEdit, isToday }: RowProps & { isToday: boolean }) {
  const editor = useRowEditor(row);
  return (
    <li
      className={cx(
        "flex min-h-13 flex-wrap items-center gap-x-2 gap-y-1 px-3 py-1.5 text-sm max-[359px]:gap-x-1.5 max-[359px]:text-xs",
        isToday && "bg-brand/10",
      )}
    >
      <span className="flex-1 font-semibold lowercase first-letter:uppercase">{row.day}</span>
      {editor.copy ? (
        <div className="order-last flex basis-full items-center gap-2 pb-1.5">
          <TimeInput editor={editor} of="opens" />–<TimeInput editor={editor} of="closes" />
        </div>
      ) : (
        <span className={cx("tabular-nums", !row.trades && "text-muted")}>
          {row.trades ? `${row.opens} – ${row.closes}` : "—"}
        </span>
      )}
      <StatusToggle editor={editor} on="OPEN" off="CLOSED" offTone="neutral" />
      {canEdit && (
        <div className="-mr-2 -ml-1.5 flex">
          <RowControls editor={editor} labels={["Edit", "Save", "Cancel"]} />
        </div>
      )}
    </li>
  );
}
