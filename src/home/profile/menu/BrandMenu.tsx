/*
 * Gathers the device's theme, the watchlist preference and the notification settings, then renders
 * the role menu in the given skin.
 */
import { isDemoAccount } from "@/core/session/session";
import { useIsDark } from "@/core/theme/ThemeProvider";
import { useWatchlistCardsPref } from "@/market";
import type { ProfileSkin } from "../skins";
import { useNotifySettings } from "../useNotifySettings";
import { MenuSections } from "./MenuSections";
import { buildRoleMenu, type MenuInputs } from "./role-menu";

export function BrandMenu({ skin, ...inputs }: MenuInputs & { skin: ProfileSkin }) {
  const isDark = useIsDark();
  const [showCards, setShowCards] = useWatchlistCardsPref();
  // The hook is called for every account, and its argument is true only for a client outside demo
  // mode.
  const notify = useNotifySettings(inputs.account.isClient && !isDemoAccount());
  return (
    <MenuSections
      skin={skin}
      sections={buildRoleMenu({ ...inputs, isDark, showCards, setShowCards, notify })}
    />
  );
}
