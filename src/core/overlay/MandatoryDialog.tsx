import type { ComponentProps } from "react";
import { Dialog } from "./Dialog";
import { BAND } from "./layers";

type MandatoryDialogProps = Pick<
  ComponentProps<typeof Dialog>,
  "label" | "fullPage" | "initialFocus" | "className" | "children"
>;

/** A modal that the user cannot dismiss: it stays until its owner unmounts it. */
export const MandatoryDialog = (props: MandatoryDialogProps) => (
  <Dialog {...props} open bare sticky passesBack priority={BAND.mandatory} onClose={() => undefined} />
);
