import { PageTitle } from "../ui/page/PageTitle";
import { Drawer } from "./Drawer";
import type { OverlayTexts } from "./OverlayFrame";
import type { OverlayProps } from "./useOverlay";

/** Rises from the bottom edge; `className` may widen it. */
export const BottomSheet = ({ title, ...props }: OverlayProps & OverlayTexts) => (
  <Drawer from="bottom" {...props} title={title && <PageTitle as="span">{title}</PageTitle>} />
);
