/*
 * Lists the margins per lot for selling options and lets users who are not view-only change them.
 * One load brings both segments, and the chosen tab selects which is shown. Texts being typed are
 * held by the page until they are saved, while each line runs its own save. A save loads the lists
 * again, and only then is the typed text dropped in favour of the stored margin. Single strikes
 * are added in a sheet and removed from their line.
 */
import { Info, Plus, Trash2 } from "lucide-react";
import { type ReactNode, type SyntheticEvent, useState } from "react";
import { flushSync } from "react-dom";
import { useLoad } from "@/core/api/useLoad";
import { formatTime } from "@/core/format/dates";
import { numberProblem, numberText } from "@/core/format/decimal";
import { text } from "@/core/read";
import { useSession } from "@/core/session/session";
import { useOwnPlace } from "@/core/table/useOwnPlace";
import { toast } from "@/core/toast";
import { Button } from "@/core/ui/controls/Button";
import { ChipTabs } from "@/core/ui/controls/ChipTabs";
import { IconButton } from "@/core/ui/controls/IconButton";
import { cx } from "@/core/ui/cx";
import { Card } from "@/core/ui/display/Card";
import { TextField } from "@/core/ui/fields/TextField";
import { BackHeader } from "@/core/ui/page/BackHeader";
import { StyledPage } from "@/core/ui/page/StyledPage";
import { EmptyState } from "@/core/ui/states/EmptyState";
import { LoadFailed } from "@/core/ui/states/LoadFailed";
import { StaleNotice } from "@/core/ui/states/StaleNotice";
import {
  ALL_STRIKES,
  isMarginChanged,
  marginText,
  OPTION_SELL_TYPES,
  type OptionType,
  readSellMargins,
  type SellMargin,
} from "./margins";
import { StrikeMarginSheet } from "./StrikeMarginSheet";
import { useSaveMargin } from "./useSaveMargin";

const INVALID_MARGIN = "Please enter a valid margin.";
const NOT_LOADED = "Could not load option sell margin";
const TEXTS = { refused: NOT_LOADED, network: NOT_LOADED };

/** The margin per lot that a client needs to sell an option: per underlying, and per single strike. */
export default function OptionSellMargin() {
  // A view-only session gets read-only fields and no buttons to save, add or remove.
  const canEdit = useSession(({ viewOnly }) => !viewOnly);
  // The answer is read into both segments at once, so changing the tab picks another part of the
  // same data and needs no request of its own.
  const load = useLoad("option_sell_margin_get", {}, { read: readSellMargins, texts: TEXTS });
  const [type, setType] = useState<OptionType>("fo");
  /** By line, until it is saved. */
  const [typed, setTyped] = useState<Readonly<Record<string, string | undefined>>>({});
  // The sheet is mounted only while this is true, so its search, pick and margin start afresh with
  // each opening.
  const [isAdding, setAdding] = useState(false);
  // Until there is data both lists are empty and draw no lines; the notes in the sections then
  // tell loading from failure.
  const { underlyings = [], strikes = [] } = load.data?.[type] ?? {};

  return (
    <StyledPage>
      <BackHeader title="Option sell margin" />
      <div className="w-full max-w-3xl">
        <ChipTabs
          items={OPTION_SELL_TYPES.map((one) => ({
            label: one.label,
            active: one.type === type,
            onClick: () => setType(one.type),
          }))}
        />
        <div className="grid grid-cols-1 gap-4 p-4">
          <div className="flex gap-2.5 rounded-xl bg-brand/10 p-3 text-sm">
            <Info aria-hidden="true" className="mt-0.5 size-4 shrink-0 text-brand" />
            <p>
              Margin per <strong>1 lot</strong>. A user can sell an option only with this much free live
              balance per lot, and it stays blocked until the sell is bought back.{" "}
              <strong>No margin = sell not allowed.</strong>
            </p>
          </div>
          {load.data && <StaleNotice load={load} />}
          <Section title="Main symbol (all strikes)">
            {load.isFirst && <Note>Loading…</Note>}
            {!load.isFirst && !load.data && <LoadFailed message={load.problem} onRetry={load.reload} />}
            {load.data && underlyings.length === 0 && (
              <EmptyState title="No option symbols" sub="Add option symbols first" />
            )}
            {underlyings.map(({ name, margin }) => {
              // The type is part of the key because both segments could list the same name. Drafts
              // live in the page under this key, so they outlast a change of tab, which unmounts
              // the lines.
              const key = `${type}:${name}`;
              return (
                <UnderlyingLine
                  key={key}
                  type={type}
                  name={name}
                  margin={margin}
                  canEdit={canEdit}
                  typed={typed[key]}
                  onType={(value) => setTyped((all) => ({ ...all, [key]: value }))}
                  onSaved={(value) =>
                    setTyped((all) => (all[key] === value ? { ...all, [key]: undefined } : all))
                  }
                />
              );
            })}
          </Section>
          {load.data && (
            <Section
              title="Single strike (overrides main symbol)"
              action={
                canEdit && (
                  <Button
                    size="small"
                    icon={<Plus className="size-4" />}
                    disabled={underlyings.length === 0}
                    onClick={() => setAdding(true)}
                  >
                    Add strike
                  </Button>
                )
              }
            >
              {strikes.length === 0 && <Note>No single-strike margins</Note>}
              {strikes.map((strike, place) => (
                <StrikeLine key={strike.symbolId} {...{ type, strike, place, canEdit }} />
              ))}
            </Section>
          )}
        </div>
      </div>
      {isAdding && (
        <StrikeMarginSheet
          type={type}
          underlyings={underlyings.map(({ name }) => name)}
          onClose={() => setAdding(false)}
        />
      )}
    </StyledPage>
  );
}

/**
 * `action` may be `false`, as it is for view-only users, and React then draws nothing in its
 * place.
 */
const Section = ({ title, action, children }: { title: string; action?: ReactNode; children: ReactNode }) => (
  <section className="grid grid-cols-1 gap-2">
    <header className="flex items-center justify-between gap-3">
      <h2 className="font-semibold text-sm">{title}</h2>
      {action}
    </header>
    <Card flush className="divide-y divide-line">
      {children}
    </Card>
  </section>
);

const Note = ({ children }: { children: string }) => (
  <p className="p-6 text-center text-muted text-sm">{children}</p>
);

const LINE = "flex items-center gap-2 px-3 py-2.5";

const LineTitle = ({ name, note, isBuy }: { name: string; note: string; isBuy?: boolean }) => (
  <div className="min-w-0 flex-1">
    <p className="wrap-anywhere font-semibold text-sm">{name}</p>
    <p className={cx("text-xs", isBuy ? "text-buy" : "text-muted")}>{note}</p>
  </div>
);

interface UnderlyingLineProps {
  type: OptionType;
  name: string;
  margin: number;
  canEdit: boolean;
  /**
   * `undefined` means untouched, so the stored margin is shown. An empty string is a draft too:
   * the user has cleared the field.
   */
  typed: string | undefined;
  onType: (typed: string) => void;
  /** The lists show what was saved. */
  onSaved: (typed: string | undefined) => void;
}

/**
 * The field shows the draft if there is one, otherwise the stored margin. A margin of 0 leaves it
 * blank, so the placeholder "Not set" appears. The Save button also stays enabled during a save,
 * which lets a second submit reach the check in `submit`.
 */
function UnderlyingLine({ type, name, margin, canEdit, typed, onType, onSaved }: UnderlyingLineProps) {
  // With `ALL_STRIKES` as its symbol, the line saves the margin of the whole underlying. Type,
  // name and symbol together make the submit key, so saving one line does not make the others
  // busy.
  const [save, isSaving] = useSaveMargin({ type, underlying: name, symbolId: ALL_STRIKES });
  const [isEditing, setEditing] = useState(false);
  const isChanged = isMarginChanged(typed, margin);
  // An untouched line is checked as empty text; the stored margin itself is not judged.
  const problem = numberProblem(typed ?? "");
  /** The text without grouping would lose the selection. */
  const startEditing = (input: HTMLInputElement) => {
    // `flushSync` puts the ungrouped text into the input before the next line selects it.
    // `onFocus` defers this to a microtask, since React cannot flush while it is still rendering.
    // For a view-only user the state stays false, and the grouped text is selected as it stands.
    flushSync(() => setEditing(canEdit));
    input.select();
  };
  const submit = (event: SyntheticEvent) => {
    // Keeps the browser from sending the form itself and loading the page anew.
    event.preventDefault();
    // Without a draft the stored margin is taken, so 30000 becomes "30000". That matters only
    // while another save runs; otherwise an unchanged line sends nothing. `undefined` marks a text
    // that is no number. A margin of 0 has an empty `marginText`, so the message says "none".
    const changed = numberText(typed ?? text(margin));
    if (changed === undefined) toast.error(INVALID_MARGIN);
    // Whoever types the old value back while another is being saved hears that it was not sent.
    else if (isChanged || isSaving)
      void save({
        what: `Set the sell margin per lot of ${name} to ${marginText(Number(changed)) || "none"}`,
        margin: changed,
        // `typed` is the text as it was when the form was submitted. The page clears the draft
        // only if it still equals this: with "500" saved and "600" typed meanwhile, "600" stays.
        onLoaded: () => onSaved(typed),
      });
  };
  return (
    <form
      className={cx(LINE, "flex-wrap max-[379px]:gap-y-1 max-[379px]:*:first:basis-full")}
      onSubmit={submit}
    >
      <LineTitle name={name} note={margin > 0 ? "Sell allowed" : "Sell off (not set)"} isBuy={margin > 0} />
      <TextField
        label={`${name} sell margin per lot`}
        labelHidden
        inputMode="decimal"
        autoComplete="off"
        placeholder="Not set"
        readOnly={!canEdit}
        className={cx(
          "relative w-24 max-[379px]:flex-1 sm:w-36 [&_input]:text-right",
          isChanged && "[&>span]:border-brand",
        )}
        // It has room under the line.
        noteHidden
        error={problem}
        // Without grouping while it is edited: "30,000" less one digit would be "30,00", which is no number.
        value={typed ?? (isEditing && margin > 0 ? text(margin) : marginText(margin))}
        onChange={onType}
        onFocus={({ target }) => queueMicrotask(() => startEditing(target))}
        onBlur={() => setEditing(false)}
      />
      {canEdit && (
        <Button type="submit" variant="primary" className="w-14 px-0!" disabled={!isChanged && !isSaving}>
          {isSaving ? "…" : "Save"}
        </Button>
      )}
      {problem && (
        <p aria-hidden="true" className="basis-full text-right text-sell text-xs">
          {problem}
        </p>
      )}
    </form>
  );
}

interface StrikeLineProps {
  type: OptionType;
  strike: SellMargin;
  /**
   * Index of the strike in its segment's list, counted from 0.
   */
  place: number;
  canEdit: boolean;
}

function StrikeLine({ type, strike, place, canEdit }: StrikeLineProps) {
  const { underlying, symbolId, symbol, expiry, margin } = strike;
  const [save, isSaving] = useSaveMargin({ type, underlying, symbolId });
  // Removal is an ordinary save with the margin "0". No `onLoaded` is passed, because this line
  // has no draft to clear.
  const remove = () =>
    save({
      what: `Remove the sell margin of ${marginText(margin)} per lot from ${symbol}`,
      margin: "0",
    });
  // A strike without an expiry shows its underlying in the second line instead.
  return (
    <div ref={useOwnPlace(place)} className={LINE}>
      <LineTitle name={symbol} note={expiry ? `Expiry ${formatTime(expiry, "DD MMM")}` : underlying} />
      <span className="font-semibold text-sm tabular-nums">{marginText(margin)}</span>
      {canEdit && (
        <IconButton label="Remove strike margin" disabled={isSaving} onClick={remove}>
          <Trash2 className="text-sell" />
        </IconButton>
      )}
    </div>
  );
}
