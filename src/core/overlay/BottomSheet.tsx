import { PageTitle } from "../ui/page/PageTitle";
import { Drawer } from "./Drawer";
import type { OverlayTexts } from "./OverlayFrame";
import type { OverlayProps } from "./useOverlay";

/** A drawer at the bottom edge. `className` can widen it. */
export const BottomSheet = ({ title, ...props }: OverlayProps & OverlayTexts) => (
  <Drawer from="bottom" {...props} title={title && <PageTitle as="span">{title}</PageTitle>} />
);
