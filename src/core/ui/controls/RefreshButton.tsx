import { RefreshCw } from "lucide-react";
import type { Load } from "../../api/useLoad";
import { IconButton } from "./IconButton";

interface RefreshButtonProps {
  load: Pick<Load<unknown>, "isLoading" | "reload">;
  label?: string;
  variant?: "quiet" | "brand";
  className?: string;
}

/** Reloads on click and spins while the request runs. */
export const RefreshButton = ({ load, label = "Refresh", ...button }: RefreshButtonProps) => (
  <IconButton {...button} label={label} onClick={load.reload}>
    <RefreshCw className={load.isLoading ? "animate-spin" : undefined} />
  </IconButton>
);
