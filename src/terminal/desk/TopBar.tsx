/*
 * Draws the desk's top bar, from the main menu and chart choices to the theme and full screen
 * buttons. Chart choices are read from chart.props and changed through chart's methods, so the bar
 * stays in step with other controls that change them. Panels are opened through sidePanel and
 * panes, while the theme, the full screen state and the selected instrument come from hooks. Local
 * state is kept just for the two dialogs, which are mounted while open.
 */
import {
  Camera,
  ChartCandlestick,
  ChartColumn,
  ChartLine,
  ChartNoAxesColumn,
  Columns3,
  FilePlus2,
  Info,
  Maximize,
  Menu,
  Minimize,
  Moon,
  SquareFunction,
  Sun,
  ZoomIn,
  ZoomOut,
} from "lucide-react";
import { useState } from "react";
import { CHART_TIMEFRAMES, ToolButton } from "@/chart";
import { setPageFullScreen, useIsPageFullScreen } from "@/core/device/useFullScreen";
import { DropdownMenu, MenuSeparator } from "@/core/overlay/DropdownMenu";
import { logOut } from "@/core/session/logout";
import { useIsDark, useTheme } from "@/core/theme/ThemeProvider";
import type { Listing } from "../model/instruments";
import { useCompanyName, useTerminal } from "../state/terminal";
import { CHART_TYPE_LABELS } from "../state/useChartChoices";
import { ContractSpecDialog, IndicatorPickerDialog } from "./dialogs";
import type { DeskChart } from "./useDeskChart";
import type { Panes } from "./usePanes";
import type { SidePanelState } from "./useSidePanel";
import { DeskMenuItem } from "./widgets";

/**
 * The order here is the order of the buttons. The const assertion keeps the type names as
 * literals, so that they can index CHART_TYPE_LABELS and go to setType as more than plain strings.
 */
const CHART_TYPES = [
  ["bars", ChartNoAxesColumn],
  ["candles", ChartCandlestick],
  ["line", ChartLine],
] as const;

const Divider = () => <span className="mx-1 h-5 w-px shrink-0 bg-line" />;

/**
 * The label names the colors that a press leads to, not the current ones: in the dark theme it
 * reads "Light colors". If useTheme gives nothing, the toggle does nothing. The menu and the bar
 * share this hook, so their wording agrees.
 */
function useThemeSwitch() {
  const theme = useTheme();
  const isDark = useIsDark();
  return { label: isDark ? "Light colors" : "Dark colors", isDark, toggle: () => theme?.toggleTheme() };
}

/**
 * F9 and F5 are passed as notes, and no key is bound here. Market Watch and Toolbox note their
 * present state, while the color item names the state it leads to.
 */
function MainMenu({ sidePanel, panes }: { sidePanel: SidePanelState; panes: Panes }) {
  const { refresh } = useTerminal();
  const theme = useThemeSwitch();
  return (
    <DropdownMenu
      trigger={
        <ToolButton title="Menu">
          <Menu />
        </ToolButton>
      }
    >
      <DeskMenuItem label="New Order" note="F9" onSelect={() => sidePanel.newOrder()} />
      <DeskMenuItem label="Depth of Market" onSelect={() => sidePanel.toggle("dom")} />
      <MenuSeparator />
      <DeskMenuItem
        label="Market Watch"
        note={panes.showsWatch ? "on" : "off"}
        onSelect={panes.toggleWatch}
      />
      <DeskMenuItem label="Toolbox" note={panes.showsToolbox ? "on" : "off"} onSelect={panes.toggleToolbox} />
      <DeskMenuItem label={theme.label} onSelect={theme.toggle} />
      <DeskMenuItem label="Refresh" note="F5" onSelect={refresh} />
      <MenuSeparator />
      <DeskMenuItem label="Log out" onSelect={logOut} />
    </DropdownMenu>
  );
}

function FullScreenButton() {
  // Read from the hook and not kept here, so the icon and the next request both follow what the
  // hook reports.
  const isOn = useIsPageFullScreen();
  return (
    <ToolButton title="Full screen" onClick={() => setPageFullScreen(!isOn)}>
      {isOn ? <Minimize /> : <Maximize />}
    </ToolButton>
  );
}

/**
 * The dialog is mounted only while open, so its group and search start afresh on every opening,
 * while the chosen indicators live in chart and stay.
 */
function IndicatorsButton({ chart }: { chart: DeskChart }) {
  const [isOpen, setOpen] = useState(false);
  return (
    <>
      <ToolButton title="Indicators" isOn={isOpen} onClick={() => setOpen(true)}>
        <SquareFunction />
      </ToolButton>
      {isOpen && <IndicatorPickerDialog chart={chart} onClose={() => setOpen(false)} />}
    </>
  );
}

function SpecificationButton() {
  const { selected } = useTerminal();
  // Holds the listing selected when the button was pressed, so the dialog stays on that contract
  // if the selection moves on. With nothing selected, the press stores undefined and no dialog
  // opens.
  const [specified, specify] = useState<Listing>();
  return (
    <>
      <ToolButton title="Specification" onClick={() => specify(selected)}>
        <Info />
      </ToolButton>
      {specified && <ContractSpecDialog instrument={specified} onClose={() => specify(undefined)} />}
    </>
  );
}

interface TopBarProps {
  chart: DeskChart;
  sidePanel: SidePanelState;
  panes: Panes;
}

/**
 * Volumes is toggled in the same inds list as the picker's indicators, so it is part of the count
 * shown there. The timeframe buttons get aria-pressed because their bold style depends on it. On
 * the theme button, ml-auto pushes it and the buttons after it to the right.
 */
export function TopBar({ chart, sidePanel, panes }: TopBarProps) {
  const theme = useThemeSwitch();
  return (
    <header className="flex shrink-0 flex-wrap items-center gap-px border-line border-b bg-(--head) px-1.5 py-1 standstill:pt-2 standstill:pb-0">
      <span className="px-1.5 font-bold text-brand text-md">{useCompanyName()}</span>
      <MainMenu sidePanel={sidePanel} panes={panes} />
      <Divider />
      {CHART_TYPES.map(([type, Icon]) => (
        <ToolButton
          key={type}
          title={CHART_TYPE_LABELS[type]}
          isOn={chart.props.type === type}
          onClick={() => chart.setType(type)}
        >
          <Icon />
        </ToolButton>
      ))}
      <ToolButton
        title="Volumes"
        isOn={chart.props.inds.includes("vol")}
        onClick={() => chart.toggleIndicator("vol")}
      >
        <ChartColumn />
      </ToolButton>
      <Divider />
      {CHART_TIMEFRAMES.map(({ key, label }) => (
        <ToolButton
          key={key}
          title={label}
          isOn={chart.props.tf === key}
          aria-pressed={chart.props.tf === key}
          className="aria-pressed:font-bold"
          onClick={() => chart.setTimeframe(key)}
        >
          {label}
        </ToolButton>
      ))}
      <Divider />
      <ToolButton title="New Order (F9)" onClick={() => sidePanel.newOrder()}>
        <FilePlus2 /> New Order
      </ToolButton>
      <Divider />
      <ToolButton title="Zoom in (+)" onClick={chart.zoomIn}>
        <ZoomIn />
      </ToolButton>
      <ToolButton title="Zoom out (−)" onClick={chart.zoomOut}>
        <ZoomOut />
      </ToolButton>
      <IndicatorsButton chart={chart} />
      <ToolButton title="Period separators" isOn={chart.props.separators} onClick={chart.toggleSeparators}>
        <Columns3 />
      </ToolButton>
      <SpecificationButton />
      <ToolButton title={theme.label} className="ml-auto" onClick={theme.toggle}>
        {theme.isDark ? <Sun /> : <Moon />}
      </ToolButton>
      <ToolButton title="Save chart as picture" onClick={() => chart.props.ref.current?.screenshot()}>
        <Camera />
      </ToolButton>
      <FullScreenButton />
    </header>
  );
}
