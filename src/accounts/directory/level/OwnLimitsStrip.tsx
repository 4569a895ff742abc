/*
 * Reads the viewer's own limits from the `profile` answer and shows them as a strip of figures.
 * `form` picks a label from `FIGURES` and the classes from `STYLES`, so a new form needs entries
 * in both.
 */
import type { AnswerOf } from "@/core/api/contract";
import { formatTrimmed } from "@/core/format/numbers";
import { isRecord, num } from "@/core/read";

/** A limit of 0 or less is no limit. */
export interface OwnLimits {
  users: number;
  deposit: number;
  depositTotal: number;
}

/**
 * Without a record in `data` the result is `undefined`, and the strip then shows "--" for each
 * figure.
 */
export const readOwnLimits = ({ data }: AnswerOf<"profile">): OwnLimits | undefined =>
  isRecord(data)
    ? {
        users: num(data.user_limit),
        deposit: num(data.deposit_limit),
        depositTotal: num(data.deposit_limit_total),
      }
    : undefined;

const FIGURES = [
  { key: "users", wide: "User Limit:", compact: "User Limit" },
  { key: "deposit", wide: "Deposit Limit:", compact: "Deposit Limit" },
  { key: "depositTotal", wide: "Deposit Limit Total:", compact: "Total Dep Limit" },
] as const;

function limitText(limit: number | undefined): string {
  // Keeps unknown apart from unlimited: `undefined` reads "--", while 0 reads "No Limit".
  if (limit === undefined) return "--";
  return limit > 0 ? formatTrimmed(limit) : "No Limit";
}

const STYLES = {
  wide: { list: "flex flex-wrap gap-x-4 text-xs", item: "flex gap-1" },
  compact: {
    list: "flex shrink-0 flex-wrap justify-between gap-x-3 border-line border-b bg-card px-3 py-2 text-xs sm:px-5",
    item: "",
  },
};

export function OwnLimitsStrip({
  limits,
  form,
}: {
  limits: OwnLimits | undefined;
  form: "wide" | "compact";
}) {
  return (
    <dl className={STYLES[form].list}>
      {FIGURES.map((figure) => (
        <div key={figure.key} className={STYLES[form].item}>
          <dt className="text-muted">{figure[form]}</dt>
          <dd className="font-semibold tabular-nums">{limitText(limits?.[figure.key])}</dd>
        </div>
      ))}
    </dl>
  );
}
