import { fixed } from "@/core/format/numbers";
import type { PaymentBank } from "../banks/payment-bank";

type Payee = Pick<PaymentBank, "upiId" | "accountName" | "bank">;

/** Unlike `encodeURIComponent`, this does not throw on half a surrogate pair. */
export const percentEncode = (value: string, unsafe: RegExp): string =>
  value.replace(unsafe, (character) =>
    Array.from(
      new TextEncoder().encode(character),
      (byte) => `%${byte.toString(16).toUpperCase().padStart(2, "0")}`,
    ).join(""),
  );

export const payeeName = ({ accountName, bank }: Payee): string => accountName || bank;

/** The link that UPI apps open; empty for a bank without a UPI ID. */
export function buildUpiLink(payee: Payee, amount: number): string {
  if (!payee.upiId) return "";
  const parts = [
    // Apps expect a plain "@", but an "&" or "#" in the address must not change the payee or the amount.
    `pa=${percentEncode(payee.upiId, /[^\w.@-]/gu)}`,
    `pn=${percentEncode(payeeName(payee) || "Payee", /[^\w.!~*'()-]/gu)}`,
    amount > 0 && `am=${fixed(amount)}`,
    "tn=Deposit%20to%20trading%20account",
    "cu=INR",
  ];
  return `upi://pay?${parts.filter(Boolean).join("&")}`;
}
