import { PageTitle } from "../ui/page/PageTitle";
import { Drawer, type DrawerProps } from "./Drawer";

/** A drawer at the bottom edge. `className` can widen it. */
export const BottomSheet = ({ title, ...props }: Omit<DrawerProps, "from" | "bare">) => (
  <Drawer from="bottom" {...props} title={title && <PageTitle as="span">{title}</PageTitle>} />
);
