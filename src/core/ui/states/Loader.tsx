import { Spinner } from "./Spinner";

/** A centred spinner for content that is loading. */
export function Loader({ label = "Loading" }: { label?: string }) {
  return (
    <div className="grid h-full min-h-40 place-items-center text-muted">
      <Spinner label={label} className="size-6" />
    </div>
  );
}
