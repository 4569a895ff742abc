import { Spinner } from "./Spinner";

/** Fills the place of content that is on its way. */
export function Loader({ label = "Loading" }: { label?: string }) {
  return (
    <div className="grid h-full min-h-40 place-items-center text-muted">
      <Spinner label={label} className="size-6" />
    </div>
  );
}
