import { Hammer } from "lucide-react";
import { EmptyState } from "@/core/ui/states/EmptyState";

/** The placeholder for a route whose screen is not built yet. */
export function ComingScreen() {
  return (
    <div className="flex h-full items-center justify-center">
      <EmptyState icon={<Hammer />} title="Not available yet" sub="This page comes with a later version." />
    </div>
  );
}
