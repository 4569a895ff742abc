import { useState } from "react";
import { readDecimal } from "../../format/decimal";
import { amountInWords, type WordsLanguage } from "../../format/words";
import { toast } from "../../toast";
import { cx } from "../cx";
import { TextField, type TextFieldProps } from "./TextField";

/**
 * The field's text after an edit, or undefined to ignore the edit. Stray characters are never just dropped, since that
 * turns "12.50" into 1250 and "Rs. 500" into .500. For whole rupees the point stays in the field and blocks further digits.
 */
export function editedAmount(edit: string, whole: boolean, allowZero = false): string | undefined {
  const typed = readDecimal(edit) === undefined ? edit.trim() : edit.trim().replaceAll(",", "");
  if (!/^-?\d*\.?\d*$/.test(typed)) return undefined;
  if (!whole) return typed;
  if (typed.startsWith("-")) return undefined;
  return !allowZero && /^0+$/.test(typed) ? "" : typed.replace(/\..*/, ".");
}

/** The same for a count or a whole percentage, so that "8.5" never becomes 85. */
export const editedWholeNumber = (edit: string) => editedAmount(edit, true, true);

interface AmountFieldProps extends Omit<TextFieldProps, "type" | "max"> {
  /** Accepts whole rupees only. */
  whole?: boolean;
  /** Whole rupees may be 0, as a limit may. */
  allowZero?: boolean;
  /** An edit above `amount` is ignored and `message` is shown as a toast. */
  limit?: { amount: number; message: string };
  /** Spells the amount below the field: in all three languages at once, or in one chosen by tabs. */
  words?: "all" | "tabs";
}

/** A money input. The value stays text while it is edited; read it with `readDecimal`. */
export function AmountField({
  whole = false,
  allowZero,
  limit,
  words,
  onChange,
  className,
  ...field
}: AmountFieldProps) {
  const amount = readDecimal(field.value) ?? 0;
  const change = (edit: string) => {
    const next = editedAmount(edit, whole, allowZero);
    if (next === undefined) return;
    const nextAmount = readDecimal(next) ?? 0;
    // A stored value above the limit can still be edited downwards.
    if (limit && nextAmount > limit.amount && nextAmount > amount) toast.error(limit.message);
    else onChange(next);
  };
  return (
    <div className={cx("grid min-w-0 content-start gap-2", className)}>
      <TextField autoComplete="off" inputMode="decimal" {...field} onChange={change} />
      {words === "all" && amount > 0 && <WordsInAllLanguages amount={amount} />}
      {words === "tabs" && <WordsWithTabs amount={amount} />}
    </div>
  );
}

const LANGUAGES: readonly { key: WordsLanguage; name: string; tab: string }[] = [
  { key: "en", name: "🇬🇧 English", tab: "EN" },
  { key: "hi", name: "🇮🇳 हिंदी", tab: "हिंदी" },
  { key: "gu", name: "🇮🇳 ગુજરાતી", tab: "ગુજરાતી" },
];

function WordsInAllLanguages({ amount }: { amount: number }) {
  const words = amountInWords(amount, { currency: true });
  return (
    <dl className="grid grid-cols-[auto_1fr] gap-x-3 gap-y-1.5 rounded-lg bg-well p-3 text-xs">
      {LANGUAGES.map(({ key, name }) => (
        <div key={key} lang={key} className="contents">
          <dt className="text-muted">{name}</dt>
          <dd className="font-medium">{words[key]}</dd>
        </div>
      ))}
    </dl>
  );
}

/** Stays mounted without an amount, so the chosen language survives a cleared field. */
function WordsWithTabs({ amount }: { amount: number }) {
  const [language, setLanguage] = useState<WordsLanguage>("en");
  if (amount <= 0) return null;
  const words = amountInWords(amount)[language];
  return (
    <div className="grid min-w-0 gap-2 rounded-lg bg-well p-2 text-xs">
      <div className="flex gap-1">
        {LANGUAGES.map(({ key, tab }) => (
          <button
            key={key}
            type="button"
            lang={key}
            aria-pressed={key === language}
            onClick={() => setLanguage(key)}
            className="h-8 flex-1 rounded-md font-semibold text-muted aria-pressed:bg-card aria-pressed:text-brand aria-pressed:shadow-sm lg:h-7"
          >
            {tab}
          </button>
        ))}
      </div>
      <p lang={language} title={words} className="truncate py-0.5 text-center font-medium">
        {words}
      </p>
    </div>
  );
}
