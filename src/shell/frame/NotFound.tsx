import { EmptyState } from "@/core/ui/EmptyState";

export const NotFound = () => <EmptyState title="Entry Missing" />;
