import { CircleCheck } from "lucide-react";
import { type ReactNode, useEffect, useEffectEvent } from "react";

interface SuccessPanelProps {
  title: string;
  children: ReactNode;
  /** Milliseconds until `onEnd`, which is not called once the user has left the screen. */
  duration: number;
  onEnd: () => void;
}

/** A short confirmation in place of a form that was sent. */
export function SuccessPanel({ title, children, duration, onEnd }: SuccessPanelProps) {
  const end = useEffectEvent(onEnd);
  useEffect(() => {
    const timer = setTimeout(() => end(), duration);
    return () => clearTimeout(timer);
  }, [duration]);
  return (
    <div
      role="status"
      className="grid h-full place-content-center justify-items-center gap-2 px-6 py-12 text-center"
    >
      <CircleCheck aria-hidden="true" className="mb-2 size-16 rounded-full bg-buy/10 p-3.5 text-buy" />
      <h2 className="text-lg font-semibold">{title}</h2>
      <p className="max-w-sm text-sm text-muted">{children}</p>
    </div>
  );
}
