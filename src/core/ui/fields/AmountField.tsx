/*
 * Adds the amount in words to a decimal field. The caller owns the typed text; each render reads a
 * number from it and hands that to one of two views, showing every language together or one picked
 * by tabs. The picked language is the only state kept here.
 */
import { useState } from "react";
import { readDecimal, readWhole } from "../../format/decimal";
import { amountInWords, type WordsLanguage } from "../../format/words";
import { cx } from "../cx";
import { DecimalField, type DecimalFieldProps } from "./DecimalField";

interface AmountFieldProps extends DecimalFieldProps {
  /** Spells the amount below the field: in all three languages at once, or in one chosen by tabs. */
  words?: "all" | "tabs";
}

/** A `DecimalField` for money. */
export function AmountField({ words, className, ...field }: AmountFieldProps) {
  // When the reader yields no number the amount counts as 0, which hides the words while the field
  // keeps the typed text.
  const amount = (field.whole ? readWhole : readDecimal)(field.value) ?? 0;
  // Only the view for all languages is unmounted at 0, since it has no state to lose.
  return (
    <div className={cx("grid min-w-0 content-start gap-2", className)}>
      <DecimalField {...field} />
      {words === "all" && amount > 0 && <WordsInAllLanguages amount={amount} />}
      {words === "tabs" && <WordsWithTabs amount={amount} />}
    </div>
  );
}

/**
 * Each key indexes the result of `amountInWords`, identifies the selected tab and serves as the
 * `lang` attribute, which lets a screen reader pronounce the text properly.
 */
const LANGUAGES: readonly { key: WordsLanguage; name: string; tab: string }[] = [
  { key: "en", name: "🇬🇧 English", tab: "EN" },
  { key: "hi", name: "🇮🇳 हिंदी", tab: "हिंदी" },
  { key: "gu", name: "🇮🇳 ગુજરાતી", tab: "ગુજરાતી" },
];

function WordsInAllLanguages({ amount }: { amount: number }) {
  const words = amountInWords(amount, { currency: true });
  // The wrappers use `contents`, so each name and its words become cells of this two-column grid
  // and line up across languages.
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
  // This return must stay below `useState`, because hooks have to run in the same order on every
  // render.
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
            // Tab leads to the next field.
            tabIndex={-1}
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
