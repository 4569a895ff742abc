import { Badge } from "./Badge";

/** Marks a page whose figures are fixed samples, which would otherwise pass for real ones. */
export const SampleDataBadge = () => <Badge tone="warning">Sample data</Badge>;
