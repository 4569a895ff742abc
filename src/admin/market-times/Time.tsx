/*
 * Loads the weekly timetable and shows the hours of one exchange at a time, as a table on wide
 * screens and as a list with a status card on narrow ones. `Time` owns the loaded data, the chosen
 * exchange and the right to edit, and passes them to whichever layout fits. The layouts only
 * report a choice back through `onSelect`. Editing itself happens inside the row components, each
 * of which keeps its own draft.
 */
import { Clock } from "lucide-react";
import { type ReactNode, useState } from "react";
import { useLoad } from "@/core/api/useLoad";
import { exchangeNow, formatTime } from "@/core/format/dates";
import { UserRole } from "@/core/roles";
import { useSession } from "@/core/session/session";
import { useBrandStyle } from "@/core/ui/brand-style";
import { useIsNarrow } from "@/core/ui/breakpoints";
import { ChipTabs } from "@/core/ui/controls/ChipTabs";
import { cx } from "@/core/ui/cx";
import { Card } from "@/core/ui/display/Card";
import { PageBody } from "@/core/ui/page/Page";
import { EmptyState } from "@/core/ui/states/EmptyState";
import { LoadFailed } from "@/core/ui/states/LoadFailed";
import { Loading } from "@/core/ui/states/Loading";
import { StaleNotice } from "@/core/ui/states/StaleNotice";
import { BrandedOnPhones } from "../BrandedOnPhones";
import { TimingsListRow, TimingsTableRow } from "./rows";
import { type Exchange, isOnDay, marketState, readTimetable } from "./timetable";

const NOT_LOADED = "Failed to connect to market server";
const TEXTS = { refused: NOT_LOADED, network: NOT_LOADED };

/**
 * Both layouts take the same props, so that `Time` can swap one for the other. `selected` is
 * undefined only when there are no exchanges.
 */
interface ViewProps {
  exchanges: readonly Exchange[];
  selected: Exchange | undefined;
  onSelect: (key: string) => void;
  canEdit: boolean;
}

/** The weekly trading hours of each exchange. Only the owner edits them. */
export default function Time() {
  const isNarrow = useIsNarrow();
  // A view-only session gets no edit controls, even with the owner role.
  const canEdit = useSession(({ role, viewOnly }) => role === UserRole.owner && !viewOnly);
  const load = useLoad("market_time", {}, { read: readTimetable, texts: TEXTS });
  // Holds the key and not the exchange itself, so that the selection picks up fresh hours after a
  // reload.
  const [chosen, onSelect] = useState<string>();
  const exchanges = load.data;
  // The two layouts are different components, so crossing the width limit remounts the rows and
  // drops a draft in them. The chosen exchange survives, because it is kept here.
  const View = isNarrow ? PhoneTimings : DeskTimings;

  // The three cases overwrite each other in rising priority: failure, first load, data. Data comes
  // last so that a failed refresh leaves the timetable on screen, under `StaleNotice`, and does
  // not replace it with an error.
  let content: ReactNode = <LoadFailed message={load.problem} onRetry={load.reload} />;
  if (load.isFirst) content = <Loading text="Loading Operational Hours..." />;
  if (exchanges) {
    // Falls back to the first exchange before anything is chosen, and also when the chosen key is
    // gone after a reload. With an empty list this gives undefined, which both layouts handle.
    const selected = exchanges.find(({ key }) => key === chosen) ?? exchanges[0];
    content = (
      <>
        <StaleNotice load={load} />
        <View exchanges={exchanges} selected={selected} onSelect={onSelect} canEdit={canEdit} />
      </>
    );
  }
  return <BrandedOnPhones title="Timings">{content}</BrandedOnPhones>;
}

/**
 * The key on the table body remounts the rows when another exchange is selected, so no open edit
 * carries over. Rows are keyed by id and day together, the same pair by which `saveHours` finds a
 * row again. The extra header cell keeps the columns aligned with the controls that `canEdit` adds
 * to each row.
 */
function DeskTimings({ exchanges, selected, onSelect, canEdit }: ViewProps) {
  return (
    <PageBody className="items-start lg:grid-cols-4">
      <Card title="Exchanges" flush>
        {exchanges.length === 0 && <EmptyState title="No exchanges configured" />}
        <div className="grid gap-0.5 p-2">
          {exchanges.map(({ key, label }) => (
            <button
              key={key}
              type="button"
              aria-pressed={key === selected?.key}
              onClick={() => onSelect(key)}
              className="h-9 truncate rounded-lg px-3 text-left font-semibold text-muted text-sm hover:bg-hover aria-pressed:bg-brand/10 aria-pressed:text-brand"
            >
              {label}
            </button>
          ))}
        </div>
      </Card>
      <Card
        title="Operational Schedule"
        actions={
          selected && <span className="font-semibold text-brand text-sm">{selected.name} Timings</span>
        }
        flush
        className="col-span-3"
      >
        <table aria-label="Operational Schedule" className="w-full table-fixed text-left text-sm">
          <thead>
            <tr className="h-9 text-2xs text-muted uppercase tracking-wide *:px-4 *:font-semibold">
              <th scope="col">Day</th>
              <th scope="col" className="w-1/4">
                Open Time
              </th>
              <th scope="col" className="w-1/4">
                Close Time
              </th>
              <th scope="col">Status</th>
              {canEdit && <td className="w-24" />}
            </tr>
          </thead>
          <tbody key={selected?.key}>
            {selected?.schedule.map((row) => (
              <TimingsTableRow
                key={`${row.id}:${row.day}`}
                exchange={selected.label}
                row={row}
                canEdit={canEdit}
              />
            ))}
          </tbody>
        </table>
        {!selected?.schedule.length && <EmptyState title="Select an exchange to view schedule" />}
      </Card>
    </PageBody>
  );
}

function PhoneTimings({ exchanges, selected, onSelect, canEdit }: ViewProps) {
  // Read once per render and shared, so that the status card and the highlighted row agree on
  // which day is today, even around midnight. It is exchange time, not the device's local time.
  const now = exchangeNow();
  const chips = exchanges.map(({ key, label }) => ({
    key,
    label,
    active: key === selected?.key,
    onClick: () => onSelect(key),
  }));
  return (
    <div className="grid grid-cols-1 gap-3 py-3">
      <ChipTabs items={chips} />
      {selected && <StatusCard exchange={selected} now={now} />}
      {selected?.schedule.length ? (
        <Card flush className="mx-4">
          <ul key={selected.key} className="divide-y divide-line">
            {selected.schedule.map((row) => (
              <TimingsListRow
                key={`${row.id}:${row.day}`}
                exchange={selected.label}
                row={row}
                canEdit={canEdit}
                isToday={isOnDay(row, now)}
              />
            ))}
          </ul>
        </Card>
      ) : (
        <EmptyState icon={<Clock />} title="No timings" sub="No schedule set for this exchange" />
      )}
    </div>
  );
}

/**
 * `marketState` works out from the whole week whether the market is open and what line to show
 * beneath; without such a line the paragraph is left out.
 */
function StatusCard({ exchange, now }: { exchange: Exchange; now: Date }) {
  const { summary, accent, onAccent, card } = useBrandStyle();
  const { isOpen, next } = marketState(exchange.schedule, now);
  // A solid style fills the card with the accent colour and sets the text to `onAccent`. The green
  // for an open market is then left off, so the headline keeps the colour meant for that
  // background.
  const isFilled = summary === "solid";
  return (
    <section
      className="mx-4 rounded-xl border p-4"
      style={{
        borderColor: accent,
        background: isFilled ? accent : card,
        color: isFilled ? onAccent : undefined,
      }}
    >
      <p className="text-xs">Today · {formatTime(now.getTime(), "dddd")}</p>
      <p className={cx("font-bold text-title", isOpen && !isFilled && "text-buy")}>
        {isOpen ? "Market open" : "Market closed"}
      </p>
      {next && <p className="text-sm">{next}</p>}
    </section>
  );
}
