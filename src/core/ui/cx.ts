/** Joins style classes; what is empty or false is left out. */
export const cx = (...classes: (string | false | undefined)[]): string => classes.filter(Boolean).join(" ");
