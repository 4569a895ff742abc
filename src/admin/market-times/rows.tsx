/*
 * Draws one day of an exchange's timetable, as a table row or a list item, and lets it be edited
 * in place. Both forms call `useRowEditor`, which holds only the fields the user has changed and
 * lays them over the loaded row. The inputs, the status badge and the buttons all work through
 * that one editor object. Saving passes the changed fields to `saveHours`, reloads the timetable,
 * and then closes the row.
 */
import { Check, Pencil, X } from "lucide-react";
import { useRef, useState } from "react";
import { reloadOperations } from "@/core/api/cache";
import { useSubmit } from "@/core/api/submit";
import { IconButton } from "@/core/ui/controls/IconButton";
import { cx } from "@/core/ui/cx";
import { Badge } from "@/core/ui/display/Badge";
import { TextField } from "@/core/ui/fields/TextField";
import { Spinner } from "@/core/ui/states/Spinner";
import type { Tone } from "@/core/ui/tones";
import { saveHours } from "./actions";
import { describeHours, type Hours, hoursOf, type MarketTimeRow } from "./timetable";

interface RowProps {
  /**
   * Used only in labels and messages; the request identifies the day by the row's id and name.
   */
  exchange: string;
  row: MarketTimeRow;
  canEdit: boolean;
}

const FAILED = "Failed to update market server";

/**
 * Fields the user has not touched keep following `row`, so a reload during an edit updates them.
 * With 09:15 to 15:30 loaded and `{ opens: "09:00" }` changed, `hours` reads 09:00 to 15:30.
 */
function useRowEditor({ exchange, row }: RowProps) {
  /** What the user has changed himself; undefined while the row is not being edited. */
  const [changes, setChanges] = useState<Partial<Hours>>();
  const [submit, isSaving] = useSubmit(`market-time:${row.id}`);
  const cancel = () => setChanges(undefined);
  const save = () => {
    // Saving an untouched row just closes it, without a request.
    if (!changes || Object.keys(changes).length === 0) return cancel();
    // Only the changes are passed on, not the merged hours, so that `saveHours` can tell what the
    // user meant from what he merely saw.
    return submit(() => saveHours(row, changes), {
      what: `Set ${row.day} of ${exchange}: ${describeHours(changes)}`,
      where: `the times of ${exchange}`,
      done: "Market time updated successfully",
      refused: FAILED,
      network: FAILED,
      // The row closes after the timetable has been reloaded, or it would briefly show the old
      // hours. `change` builds a new object each time, so the comparison fails when the user has
      // typed since saving, and the row then stays open with his input.
      async reload() {
        await reloadOperations(["market_time"]);
        setChanges((now) => (now === changes ? undefined : now));
      },
    });
  };
  return {
    row,
    hours: { ...hoursOf(row), ...changes },
    isEditing: changes !== undefined,
    isSaving,
    // An empty object means editing with nothing changed yet; undefined would mean not editing.
    start: () => setChanges({}),
    change: (more: Partial<Hours>) => setChanges({ ...changes, ...more }),
    cancel,
    save,
  };
}

type Editor = ReturnType<typeof useRowEditor>;

/**
 * `of` names both the label and the field of `Hours` that is written, so the two inputs cannot be
 * crossed.
 */
const TimeInput = ({ editor, of }: { editor: Editor; of: "opens" | "closes" }) => (
  <TextField
    type="time"
    label={`${editor.row.day} ${of === "opens" ? "open" : "close"} time`}
    labelHidden
    autoFocus={of === "opens"}
    className="relative max-w-36 flex-1 dark:scheme-dark max-xl:[&_::-webkit-calendar-picker-indicator]:hidden [&>span]:px-2"
    value={editor.hours[of]}
    onChange={(time) => editor.change({ [of]: time })}
  />
);

interface StatusToggleProps {
  editor: Editor;
  on: string;
  off: string;
  offTone: Tone;
}

/**
 * Shows a plain badge, or the same badge as a button during an edit. Pressing it only flips
 * `trades` in the draft; nothing is sent before Save.
 */
function StatusToggle({ editor: { hours, isEditing, change }, on, off, offTone }: StatusToggleProps) {
  const { trades } = hours;
  const badge = <Badge tone={trades ? "buy" : offTone}>{trades ? on : off}</Badge>;
  // Today's row is tinted, and the badge is translucent.
  if (!isEditing) return <span className="inline-flex rounded bg-card">{badge}</span>;
  return (
    <button
      type="button"
      aria-pressed={trades}
      onClick={() => change({ trades: !trades })}
      className="inline-flex h-10 items-center rounded-lg border border-line bg-surface px-2 align-middle lg:h-9"
    >
      {badge}
    </button>
  );
}

/**
 * Cancelling during a save closes the row but does not stop the request. The first button then
 * stays disabled until the request ends, so that no new edit starts under it.
 */
function RowControls({
  editor: { isEditing, isSaving, start, save, cancel },
  labels,
}: {
  editor: Editor;
  labels: [edit: string, save: string, cancel: string];
}) {
  const [editLabel, saveLabel, cancelLabel] = labels;
  const icon = isEditing ? <Check className="text-buy" /> : <Pencil />;
  const first = useRef<HTMLButtonElement>(null);
  return (
    <div className="flex">
      {/* One button for both, so that it keeps the focus. */}
      <IconButton
        ref={first}
        label={isEditing ? saveLabel : editLabel}
        disabled={isSaving && !isEditing}
        onClick={isEditing ? save : start}
      >
        {isSaving ? <Spinner label="Saving" className="text-muted" /> : icon}
      </IconButton>
      {isEditing && (
        <IconButton
          label={cancelLabel}
          onClick={() => {
            // Focus moves first, because cancelling removes the button that was pressed and
            // keyboard users would lose their place.
            first.current?.focus();
            cancel();
          }}
        >
          <X />
        </IconButton>
      )}
    </div>
  );
}

export function TimingsTableRow(props: RowProps) {
  const { row, canEdit } = props;
  const editor = useRowEditor(props);
  // A day without trading shows dashes although its hours are still stored; an edit brings them
  // back into the inputs.
  const time = (of: "opens" | "closes") => {
    if (editor.isEditing) return <TimeInput editor={editor} of={of} />;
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

/**
 * `isToday` is only for the tint, so it is split off before the remaining props go to the editor.
 * During an edit the inputs take a full line below the day, which leaves room for them on narrow
 * phones.
 */
export function TimingsListRow({ isToday, ...props }: RowProps & { isToday: boolean }) {
  const { row, canEdit } = props;
  const editor = useRowEditor(props);
  return (
    <li
      className={cx(
        "flex min-h-13 flex-wrap items-center gap-x-2 gap-y-1 px-3 py-1.5 text-sm max-[359px]:gap-x-1.5 max-[359px]:text-xs",
        isToday && "bg-brand/10",
      )}
    >
      <span className="flex-1 font-semibold lowercase first-letter:uppercase">{row.day}</span>
      {editor.isEditing ? (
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
