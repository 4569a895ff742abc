import { rateText } from "@/portfolio";

/** A rate in a document: two decimals, or all that it has, as a forex rate does. */
export const plainRate = (rate: number): string => rateText(rate).replaceAll(",", "");
