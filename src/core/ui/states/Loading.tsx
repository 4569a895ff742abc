import { cx } from "../cx";
import { Spinner } from "./Spinner";

interface LoadingProps {
  /** What is loading, shown under the spinner. */
  text?: string;
  sub?: string;
  /** The accessible name, when there is no text. */
  label?: string;
}

/** Shown in place of content that is loading. What takes only a moment does so without a flash of the spinner. */
export const Loading = ({ text, sub, label = "Loading" }: LoadingProps) => (
  <div
    role="status"
    aria-label={text ? undefined : label}
    className={cx(
      "grid min-h-40 animate-[appear_150ms_150ms_backwards] place-content-center justify-items-center gap-1 px-6 text-center text-muted text-sm",
      !text && "h-full",
    )}
  >
    <Spinner className="size-6" />
    {text && <p className="mt-2 font-medium">{text}</p>}
    {sub && <p className="text-xs">{sub}</p>}
  </div>
);
