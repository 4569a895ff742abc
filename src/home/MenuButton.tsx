import { Menu } from "lucide-react";
import { toggleDrawer } from "@/core/entry-points";
import { IconButton } from "@/core/ui/controls/IconButton";

/** Opens the frame's drawer; outside a frame it goes back. */
export const MenuButton = ({ label }: { label: string }) => (
  <IconButton
    variant="brand"
    label={label}
    data-tour="menu"
    className="lg:hidden"
    onClick={() => (toggleDrawer.isProvided() ? toggleDrawer() : window.history.back())}
  >
    <Menu />
  </IconButton>
);
