import { Check, Copy } from "lucide-react";
import { type MouseEvent, useEffect, useState } from "react";
import { copyText } from "../../device/clipboard";
import { toast } from "../../toast";
import { IconButton } from "./IconButton";

interface CopyButtonProps {
  value: string;
  /** The tooltip and accessible name. */
  label?: string;
  /** A toast to show on success, besides the check mark. */
  successText?: string;
  /** How long the check mark stays, in milliseconds. */
  checkDuration?: number;
  className?: string;
}

export function CopyButton({
  value,
  label = "Copy",
  successText,
  checkDuration,
  className,
}: CopyButtonProps) {
  const [copy, isCopied] = useCopy(value, { successText, checkDuration });
  return (
    <IconButton label={label} onClick={copy} className={className}>
      {isCopied ? <Check className="size-4! text-buy" /> : <Copy className="size-4!" />}
    </IconButton>
  );
}

/** The click handler and check mark state, for a copy button with its own look. */
export function useCopy(
  value: string,
  { successText, checkDuration = 1500 }: Pick<CopyButtonProps, "successText" | "checkDuration"> = {},
) {
  const [copiedAt, setCopiedAt] = useState(0);
  useEffect(() => {
    if (!copiedAt) return;
    const timer = setTimeout(setCopiedAt, checkDuration, 0);
    return () => clearTimeout(timer);
  }, [copiedAt, checkDuration]);

  const copy = async (event: MouseEvent) => {
    // It often sits in a clickable row.
    event.stopPropagation();
    if (!(await copyText(value))) {
      toast.error("Could not copy. Please try again.");
      return;
    }
    setCopiedAt(Date.now());
    if (successText) toast.success(successText);
  };
  return [copy, copiedAt !== 0] as const;
}
