export const capitalise = (words: string): string => words.charAt(0).toUpperCase() + words.slice(1);

/** "1 trade", "3 trades". */
export const counted = (count: number, one: string, many = `${one}s`): string =>
  `${count} ${count === 1 ? one : many}`;

export const twoDigits = (value: number): string => String(value).padStart(2, "0");

/** Alphabetical order in the device's language, for sorting. */
export const compareText = new Intl.Collator().compare;
