/*
 * Writes a price in three sizes, as trading terminals do, with a dash where there is no price.
 * `priceParts` splits the written number and `BigPrice` styles the pieces.
 */
import { fixed } from "@/core/format/numbers";
import { cx } from "@/core/ui/cx";

/** The two pip digits are large; with decimals, the digit after them is raised. */
export function priceParts(price: number, digits: number): [head: string, large: string, raised: string] {
  const written = fixed(price, digits);
  // With 5 digits, "1.23456" gives the body "1.2345" and so "1.23", "45" and "6". With 0 digits,
  // "350" gives "3", "50" and an empty raised part.
  const body = digits > 0 ? written.slice(0, -1) : written;
  return [body.slice(0, -2), body.slice(-2), written.slice(body.length)];
}

interface BigPriceProps {
  price: number | undefined;
  digits: number;
  /** Its colour. */
  className: string;
  size?: number;
}

export function BigPrice({ price = 0, digits, className, size = 22 }: BigPriceProps) {
  // In rem, so nested spans don't multiply: at size 22 the whole is 1.375rem and the head 0.88rem.
  const fontSize = (part: number) => ({ fontSize: `${(size * part) / 16}rem` });
  if (price <= 0) {
    return (
      <span style={fontSize(1)} className="text-muted leading-tight">
        -
      </span>
    );
  }
  const [head, large, raised] = priceParts(price, digits);
  return (
    <span style={fontSize(1)} className={cx("whitespace-nowrap tabular-nums leading-tight", className)}>
      <span style={fontSize(0.64)}>{head}</span>
      <span className="font-semibold">{large}</span>
      <span style={fontSize(0.5)} className="relative -top-[0.75em] font-semibold">
        {raised}
      </span>
    </span>
  );
}
