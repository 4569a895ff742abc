/*
 * Lays out the full chart screen: a toolbar, the candle chart, messages about trading outcomes
 * and, for traders, an order bar. State that toolbar and chart share, such as the active tool,
 * crosshair and object visibility, lives here and flows down as props, while the chart reports
 * back through callbacks. Timeframe, type and indicators come from useChartSettings, and the
 * symbol from useScreenSymbol. Actions with no matching state, deleting all objects and saving a
 * picture, go through the chart's ref.
 */
import { ArrowLeft, Camera, Crosshair, Maximize, Minimize, PanelLeft, Search } from "lucide-react";
import { useRef, useState } from "react";
import { useLocation, useNavigate } from "react-router";
import { useFullScreen } from "@/core/device/useFullScreen";
import { toggleDrawer } from "@/core/entry-points";
import { useBackHandler } from "@/core/overlay/back-button";
import { useKeys } from "@/core/overlay/layers";
import { text } from "@/core/read";
import { UserRole } from "@/core/roles";
import { useSession } from "@/core/session/session";
import { SymbolPicker } from "@/core/symbols/SymbolPicker";
import { setChartSymbol } from "@/core/symbols/symbols";
import { cx } from "@/core/ui/cx";
import { isDrawerOpen } from "@/core/ui/drawer-state";
import { StaleNotice } from "@/core/ui/states/StaleNotice";
import CandleChart, { type ChartHandle } from "../CandleChart";
import { useClientOrders } from "../data/useOrderLists";
import type { DrawingTool } from "../engine/objects";
import { HeaderPrice, OrderBar, TimeframeButtons } from "./bars";
import { IndicatorMenu, ToolMenu, TypeMenu } from "./menus";
import { OutcomeMessage, useOutcome } from "./outcome";
import { useChartSettings } from "./settings";
import { ToolButton } from "./ToolButton";
import { useChartPalette } from "./useChartPalette";
import { useScreenSymbol } from "./useScreenSymbol";

export default function Chart() {
  const navigate = useNavigate();
  // The router gives each navigation its own key, so returning to the same address still changes
  // the value handed to the chart as `visit`.
  const { key: visit } = useLocation();
  // A client with view-only access does not count as a trader. This one flag feeds the order
  // lists, the chart's readOnly prop and the order bar, which keeps the three in agreement.
  const isTrader = useSession(({ role, viewOnly }) => role === UserRole.client && !viewOnly);
  const symbol = useScreenSymbol();
  // Hooks must run on every render, so the flag is passed in and the call is not made conditional.
  const orders = useClientOrders(isTrader);
  const palette = useChartPalette();
  const settings = useChartSettings();
  // The chart reports through notify, and OutcomeMessage shows the outcome above it.
  const [outcome, notify] = useOutcome();
  const [isFullScreen, toggleFullScreen] = useFullScreen();
  // Null while no symbol is selected, as the chart is not mounted then, hence the optional calls
  // in the toolbar.
  const chart = useRef<ChartHandle>(null);
  const [isPicking, setPicking] = useState(false);
  const [crosshair, setCrosshair] = useState(true);
  // Undefined means that no tool is active. Escape, the back handler and the chart's onToolDone
  // all end in that state.
  const [tool, setTool] = useState<DrawingTool>();
  const [showObjects, setShowObjects] = useState(true);
  // A copy of the number of objects the chart last reported, kept for the tool menu. The objects
  // themselves are not held here.
  const [objectCount, setObjectCount] = useState(0);

  // The drawer lies beneath the full-screen chart, so showing it ends full screen.
  const toggleWatchlist = () => {
    // Both tests see the isFullScreen of this render, even after the toggle. Outside full screen
    // the drawer simply toggles. In full screen with the drawer closed, full screen ends and the
    // drawer opens; with it already open beneath, only full screen ends, because a toggle would
    // close the drawer just as it came into view.
    if (isFullScreen) toggleFullScreen();
    if (!isFullScreen || !isDrawerOpen()) toggleDrawer();
  };

  const clearTool = () => setTool(undefined);
  // Clearing when no tool is active sets the same undefined again and changes nothing, so Escape
  // needs no check.
  useKeys(({ key }) => key === "Escape" && clearTool());
  // Registered as active only while a tool is chosen, so that going back drops the tool first.
  useBackHandler(tool !== undefined, clearTool);

  // Full screen only swaps the classes of the same outer div, so the chart stays mounted and keeps
  // its state. The arrow button leaves full screen first and goes back in history only when
  // outside it. CandleChart has no key, so a new symbol reaches the same instance as a changed
  // prop, while having no symbol at all unmounts it. SymbolPicker passes the choice to
  // setChartSymbol and not to state in this component.
  return (
    <div
      className={cx(
        "@container flex flex-col bg-surface",
        isFullScreen
          ? "fixed inset-0 top-(--title-bar,0px) z-1000 pt-[env(safe-area-inset-top)] pb-[env(safe-area-inset-bottom)]"
          : "h-full",
      )}
    >
      <h1 className="sr-only">Chart</h1>
      <header className="flex shrink-0 flex-wrap items-center gap-x-0.5 gap-y-1 border-line border-b px-1.5 py-1.5">
        <ToolButton
          title={isFullScreen ? "Exit full screen" : "Back"}
          onClick={isFullScreen ? toggleFullScreen : () => navigate(-1)}
        >
          <ArrowLeft />
        </ToolButton>
        <ToolButton title="Watchlist" className="max-lg:hidden" onClick={toggleWatchlist}>
          <PanelLeft />
        </ToolButton>
        <div className="flex min-w-0 flex-1 basis-0 items-center gap-1.5">
          <button
            type="button"
            data-tour="chart-symbol"
            onClick={() => setPicking(true)}
            className="flex h-9 min-w-0 items-center gap-1.5 rounded-md bg-well px-2.5 font-semibold text-dense hover:bg-off/50 lg:h-8"
          >
            <Search aria-hidden="true" className="size-3.5 shrink-0 text-muted" />
            <span className="truncate">{symbol?.name || "Select symbol"}</span>
          </button>
          {symbol && <HeaderPrice symbol={symbol} />}
        </div>
        <TimeframeButtons timeframe={settings.timeframe} onChange={settings.setTimeframe} />
        <TypeMenu type={settings.type} onChange={settings.setType} />
        <IndicatorMenu ids={settings.indicators} onChange={settings.setIndicators} />
        <ToolMenu
          tool={tool}
          onTool={setTool}
          areShown={showObjects}
          onToggleShown={() => setShowObjects(!showObjects)}
          count={objectCount}
          onDeleteAll={() => chart.current?.deleteObject("all")}
        />
        <ToolButton
          title="Crosshair"
          className="@max-xl:hidden"
          isOn={crosshair}
          aria-pressed={crosshair}
          onClick={() => setCrosshair(!crosshair)}
        >
          <Crosshair />
        </ToolButton>
        <ToolButton
          title="Save picture"
          className="@max-xl:hidden"
          onClick={() => chart.current?.screenshot()}
        >
          <Camera />
        </ToolButton>
        <ToolButton
          title={isFullScreen ? "Exit full screen" : "Full screen"}
          isOn={isFullScreen}
          onClick={toggleFullScreen}
        >
          {isFullScreen ? <Minimize /> : <Maximize />}
        </ToolButton>
      </header>
      <StaleNotice title="Positions and orders are not up to date" load={orders} />

      <div className="relative min-h-0 flex-1">
        {symbol ? (
          <CandleChart
            ref={chart}
            c={palette}
            d={orders}
            symbol={symbol}
            tf={settings.timeframe}
            type={settings.type}
            inds={settings.indicators}
            crosshair={crosshair}
            tool={tool}
            onToolDone={clearTool}
            showObjects={showObjects}
            onObjects={({ length }) => setObjectCount(length)}
            readOnly={!isTrader}
            notify={notify}
            oneClickKey="velmoOneClick"
            oneClickDefault={false}
            visit={visit}
            compact
          />
        ) : (
          <p className="grid h-full place-items-center text-muted text-sm">
            Select a symbol to see its chart
          </p>
        )}
        <OutcomeMessage outcome={outcome} />
      </div>
      {symbol && isTrader && <OrderBar symbol={symbol} />}
      <SymbolPicker
        isOpen={isPicking}
        onClose={() => setPicking(false)}
        currentSymbolId={text(symbol?.symbolId)}
        onSelectSymbol={setChartSymbol}
      />
    </div>
  );
}
