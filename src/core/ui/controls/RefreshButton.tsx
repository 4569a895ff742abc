/*
 * Wraps `IconButton` around a load object, whose `isLoading` turns the icon and whose `reload`
 * handles the click.
 */
import { RefreshCw } from "lucide-react";
import { IconButton } from "./IconButton";

interface RefreshButtonProps {
  load: { isLoading: boolean; reload: () => unknown };
  label?: string;
  variant?: "quiet" | "brand";
  /**
   * Without it the button stays enabled, and a click during loading calls `reload` again.
   */
  disabledWhileLoading?: boolean;
  className?: string;
}

/** Reloads on click and spins while the request runs. */
export const RefreshButton = ({
  load,
  label = "Refresh",
  disabledWhileLoading,
  ...button
}: RefreshButtonProps) => (
  <IconButton
    {...button}
    label={label}
    disabled={disabledWhileLoading && load.isLoading}
    onClick={load.reload}
  >
    <RefreshCw className={load.isLoading ? "animate-spin" : undefined} />
  </IconButton>
);
