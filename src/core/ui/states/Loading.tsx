import { EmptyState } from "./EmptyState";
import { Spinner } from "./Spinner";

/** A spinner with words that say what is loading. */
export const Loading = ({ text, sub }: { text: string; sub?: string }) => (
  <EmptyState icon={<Spinner />} title={text} sub={sub} />
);
