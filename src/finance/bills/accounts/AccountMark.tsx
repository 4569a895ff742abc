import { User } from "lucide-react";
import { cx } from "@/core/ui/cx";

/** The round mark before an account: the first two of `letters`, or else an icon. */
export function AccountMark({ letters, isFilled }: { letters?: string; isFilled?: boolean }) {
  return (
    <span
      aria-hidden="true"
      className={cx(
        "grid size-9 shrink-0 place-items-center rounded-full font-semibold text-xs uppercase",
        isFilled ? "bg-brand text-on-brand" : "bg-well text-muted",
      )}
    >
      {letters === undefined ? <User className="size-4" /> : [...letters].slice(0, 2).join("")}
    </span>
  );
}
