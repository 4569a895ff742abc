/*
 * Draws the phone's bottom navigation from three sources: the viewer's role gives the tabs, the
 * brand family gives the skin, and the brand style gives the colours. The active tab is held by
 * the parent, which learns of a press through openTab.
 */
import { useBrandConfig } from "@/core/brand/brand";
import {
  findFamily,
  isGoldBrand,
  STYLED_TOKENS,
  type StyledFamily,
  startParameter,
  styledFamily,
} from "@/core/brand/families";
import { toggleDrawer } from "@/core/entry-points";
import { useBrandStyle } from "@/core/ui/brand-style";
import { DRAWER_TAB, phoneTabs } from "./menus";
import { TabButton } from "./TabButton";
import { TAB_SKINS } from "./tab-skins";
import type { TabBarProps } from "./tabs";
import { useViewer } from "./useViewer";

/** The URL parameter selects the skin, if it names one. */
function useBarFamily(): StyledFamily {
  const { SERVER } = useBrandConfig();
  // A start parameter that matches a styled family wins; otherwise, also when it names an unknown
  // one, the configured server decides.
  return findFamily(startParameter(), STYLED_TOKENS) ?? styledFamily(SERVER);
}

/** The five phone tabs, in the brand's skin. */
export function PhoneTabBar({ activeTab, openTab }: TabBarProps) {
  const { bar, Tab } = TAB_SKINS[useBarFamily()];
  const style = useBrandStyle();
  return (
    <nav
      aria-label="Main screens"
      data-nav-lock="true"
      className={`nav-fixed-size relative z-10 flex h-[54px] shrink-0 ${bar}`}
      style={{
        background: isGoldBrand(style.brand) ? style.page : "var(--surface)",
        borderColor: style.line,
      }}
    >
      {phoneTabs(useViewer().role).map(({ label, value, icon: Icon }) => {
        // A press on the drawer tab toggles the drawer and does not call openTab, so the tab of
        // the current screen stays highlighted behind it.
        const isActive = value === activeTab;
        return (
          <TabButton
            key={value}
            value={value}
            isActive={isActive}
            onClick={() => (value === DRAWER_TAB ? toggleDrawer() : openTab(value))}
            className="relative flex min-w-0 flex-1 flex-col items-center justify-center gap-0.5 -outline-offset-2"
          >
            <Tab label={label} icon={Icon && <Icon className="size-5" />} isActive={isActive} style={style} />
          </TabButton>
        );
      })}
    </nav>
  );
}
