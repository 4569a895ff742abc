import { Spinner } from "./Spinner";

/** A spinner with a line of text, in place of content that is loading. */
export const LoadingText = ({ children }: { children: string }) => (
  <p role="status" className="flex min-h-40 items-center justify-center gap-2 text-muted text-sm">
    <Spinner />
    {children}
  </p>
);
