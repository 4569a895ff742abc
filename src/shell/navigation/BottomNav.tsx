/*
 * Chooses between two forms of the main navigation and draws the wide one itself. Both take the
 * same props: the active tab comes in from outside and a press only reports back through openTab,
 * so no selection is kept here.
 */
import { isMobileView } from "@/core/device/view-mode";
import { isDesktopShell } from "@/core/platform/platform";
import { useIsPhoneLayout } from "@/core/ui/breakpoints";
import { cx } from "@/core/ui/cx";
import { stripTabs } from "./menus";
import { PhoneTabBar } from "./PhoneTabBar";
import { ScrollingNav } from "./ScrollingNav";
import { TabButton } from "./TabButton";
import type { TabBarProps } from "./tabs";
import { useViewer } from "./useViewer";

/** The main screens at the foot of the frame: five tabs on phones, a strip of texts on wide windows. */
export function BottomNav(props: TabBarProps) {
  // The mobile view setting brings the phone tabs to a wide window too, except in the desktop
  // shell. The layout hook stands first, so that it runs on every render, as hooks must.
  const isPhone = useIsPhoneLayout() || (isMobileView && !isDesktopShell());
  return isPhone ? <PhoneTabBar {...props} /> : <TabStrip {...props} />;
}

function TabStrip({ activeTab, openTab }: TabBarProps) {
  return (
    <div className="shrink-0 border-line border-t bg-surface">
      <ScrollingNav aria-label="Main screens" className="h-8">
        {stripTabs(useViewer()).map(({ label, value }) => {
          // Both looks have a top border of the same width, transparent when inactive, so the
          // labels do not move when the tab changes.
          const isActive = value === activeTab;
          return (
            <TabButton
              key={value}
              value={value}
              isActive={isActive}
              onClick={() => openTab(value)}
              className={cx(
                "shrink-0 border-t-2 px-2.5 pb-0.5 font-semibold text-2xs uppercase tracking-wide whitespace-nowrap -outline-offset-2 min-[1440px]:px-3.5",
                isActive
                  ? "border-brand bg-brand/8 text-brand"
                  : "border-transparent text-muted hover:bg-hover hover:text-ink",
              )}
            >
              {label}
            </TabButton>
          );
        })}
      </ScrollingNav>
    </div>
  );
}
