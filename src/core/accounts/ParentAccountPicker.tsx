import { useMemo } from "react";
import { PickList, type PickListProps } from "../overlay/PickList";
import type { CascadeStep } from "./useParentCascade";

interface ParentAccountPickerProps
  extends Pick<PickListProps, "placeholder" | "required" | "disabled" | "emptyText"> {
  step: CascadeStep;
  label: string;
  /** The field's text while it is disabled or waits for the level above. */
  disabledMessage?: string;
  loadingMessage?: string;
  /** Offers "no account" as the first entry, under this text. */
  clearLabel?: string;
}

const noMatch = (search: string) => `No accounts found matching "${search}"`;

/** One picker of `useParentCascade`. */
export function ParentAccountPicker({
  step: { value, choose, list, waitsFor },
  label,
  disabled,
  disabledMessage,
  loadingMessage = "Loading options...",
  clearLabel,
  emptyText = noMatch,
  ...field
}: ParentAccountPickerProps) {
  const options = useMemo(
    () =>
      (list.data ?? []).map(({ id, username, name }) => ({
        value: id,
        label: name ? `${username} (${name})` : username,
      })),
    [list.data],
  );
  const first = useMemo(() => (clearLabel ? { value: "", label: clearLabel } : undefined), [clearLabel]);
  const isDisabled = disabled || waitsFor !== undefined;
  const display = () => {
    if (list.isLoading) return loadingMessage;
    if (isDisabled) return disabledMessage || "Select parent level first";
    return value ? undefined : field.placeholder;
  };
  return (
    <PickList
      {...field}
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
      disabled={isDisabled}
      busy={list.isLoading}
      display={display()}
      keepsSearch
      searchLabel="Search by name or username..."
      emptyText={list.problem || emptyText}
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
