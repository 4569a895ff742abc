/*
 * Turns one step of the parent cascade into a searchable pick-list field. The step supplies the
 * value, the setter and the loaded accounts; this component adds no state and only derives the
 * options and the texts for waiting, loading, failure and no match.
 */
import { useMemo } from "react";
import { PickList, type PickListProps } from "../overlay/PickList";
import type { CascadeStep } from "./useParentCascade";

interface ParentAccountPickerProps extends Pick<PickListProps, "placeholder" | "required" | "emptyText"> {
  step: CascadeStep;
  label: string;
  /** The field's text while it waits for the level above. */
  waitingMessage?: string;
  loadingMessage?: string;
  /** Offers "no account" as the first entry, under this text. */
  clearLabel?: string;
}

const noMatch = (search: string) => `No accounts found matching "${search}"`;

/** One picker of `useParentCascade`. */
export function ParentAccountPicker({
  step,
  label,
  waitingMessage = "Select parent level first",
  loadingMessage = "Loading options...",
  clearLabel,
  emptyText = noMatch,
  placeholder,
  ...field
}: ParentAccountPickerProps) {
  const { value, choose, list, waitsFor } = step;
  // An account reads "ravi (Ravi K)", or just "ravi" when its name is empty.
  const options = useMemo(
    () =>
      (list.data ?? []).map(({ id, username, name }) => ({
        value: id,
        label: name ? `${username} (${name})` : username,
      })),
    [list.data],
  );
  // Picking this entry passes "" to `choose`, the same value that stands for no choice.
  const first = useMemo(() => (clearLabel ? { value: "", label: clearLabel } : undefined), [clearLabel]);
  const waits = waitsFor !== undefined;
  // Loading outranks waiting, and either one replaces the caller's placeholder. While a status
  // exists it is displayed even over a chosen value.
  const status = list.isLoading ? loadingMessage : waits ? waitingMessage : undefined;
  const unchosen = status ?? placeholder;
  return (
    <PickList
      {...field}
      name={step.key}
      label={
        <>
          {label}
          {value && <span className="float-right text-2xs font-semibold text-buy uppercase">✓ Selected</span>}
        </>
      }
      options={options}
      first={first}
      value={value}
      onChange={choose}
      waits={waits}
      busy={list.isLoading}
      placeholder={unchosen}
      display={status || !value ? unchosen : undefined}
      keepsSearch
      searchLabel="Search by name or username..."
      emptyText={list.problem || (waits ? waitingMessage : emptyText)}
      error={
        list.problem && (
          <>
            {list.problem}{" "}
            <button type="button" onClick={list.reload} className="font-semibold underline">
              Try again
            </button>
          </>
        )
      }
    />
  );
}
