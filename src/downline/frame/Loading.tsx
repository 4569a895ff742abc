/*
 * Shows the shared empty state with a spinner and given text.
 */
import { EmptyState } from "@/core/ui/states/EmptyState";
import { Spinner } from "@/core/ui/states/Spinner";

export const Loading = ({ text }: { text: string }) => <EmptyState icon={<Spinner />} title={text} />;
