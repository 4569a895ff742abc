import type { ComponentProps } from "react";
import { Button } from "../ui/controls/Button";

/** A dialog can be closed while its change is being sent, but that does not cancel the change. */
export const CancelButton = ({ busy, children = "Cancel", ...button }: ComponentProps<typeof Button>) => (
  <Button {...button}>{busy ? "Close" : children}</Button>
);
