/** Joins class names, skipping empty and false ones. */
export const cx = (...classes: (string | false | undefined)[]): string => classes.filter(Boolean).join(" ");
