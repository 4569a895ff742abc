/*
 * Puts the phone terminal together: the shared state, the tabs, the pages that cover them, and the
 * notice and dialog above. MobileTerminal creates the state and provides it by context, and
 * PhoneLayout reads it with useTerminal. PhoneLayout keeps the current tab and page and hands the
 * tabs a Navigation object, through which they open pages or change the tab. A page is drawn
 * beside the tab panel and not in its place, so the tab underneath stays mounted.
 */
import { ArrowDownUp, ChartCandlestick, History, Settings, TrendingUp } from "lucide-react";
import { useState } from "react";
import { useStoredSetting } from "@/core/platform/useStoredSetting";
import type { PendingOrder } from "@/portfolio";
import { instrumentOf, type Listing } from "../model/instruments";
import { KIT_PALETTES, usePalette } from "../palettes";
import { LoadProblem, Notice } from "../parts";
import { TerminalContext, useTerminal, useTerminalState } from "../state/terminal";
import { ChartTab } from "./ChartTab";
import { HistoryTab } from "./history/HistoryTab";
import type { Navigation, SymbolPageMode } from "./navigation";
import { OrderScreen } from "./pages/OrderScreen";
import { PhoneDepthScreen } from "./pages/PhoneDepthScreen";
import { SymbolInfoScreen } from "./pages/SymbolInfoScreen";
import { QuotesTab } from "./quotes/QuotesTab";
import { TerminalReport } from "./report/TerminalReport";
import { AccountPage } from "./settings/AccountPage";
import { SettingsTab } from "./settings/SettingsTab";
import { TradeTab } from "./trade/TradeTab";
import { TerminalAlert } from "./ui/overlays";

/**
 * The first item is the tab's text and its key in one. With as const the names stay literal, so
 * Tab is the union of exactly these names.
 */
const TABS = [
  ["Quotes", ArrowDownUp],
  ["Chart", ChartCandlestick],
  ["Trade", TrendingUp],
  ["History", History],
  ["Settings", Settings],
] as const;
type Tab = (typeof TABS)[number][0];

/**
 * The name decides which data a page carries. An order page has pending set when it comes from
 * modify; trade leaves it out.
 */
type Page =
  | { name: "order"; instrument: Listing; pending?: PendingOrder }
  | { name: "depth"; instrument: Listing }
  | { name: "symbol"; instrument: Listing; mode: SymbolPageMode }
  | { name: "report" | "account" };

/**
 * PhoneLayout is a separate component because useTerminal reads the provider above its caller, and
 * the provider is first rendered here.
 */
export default function MobileTerminal() {
  const [isRefusing, setRefusing] = useState(false);
  // The dialog is worded for staff, so a client's view-only login does not get it.
  const terminal = useTerminalState({ noticeMs: 2600, onReadOnly: ({ isStaff }) => setRefusing(isStaff) });
  return (
    <TerminalContext value={terminal}>
      <PhoneLayout />
      {isRefusing && (
        <TerminalAlert title="Read-only mode" cancelText="OK" onClose={() => setRefusing(false)}>
          You are logged in as staff. You can watch your clients' accounts here, but trading is done from the
          client's own login.
        </TerminalAlert>
      )}
      <Notice
        notice={terminal.notice}
        className="top-[calc(10px+env(safe-area-inset-top))]"
        successClass="bg-(--green-fill)"
      />
    </TerminalContext>
  );
}

/**
 * Checking the name narrows page to the fields of that case. A new member of Page needs its own
 * case, or nothing is shown for it.
 */
function PageOverTabs({ page, onClose }: { page: Page; onClose: () => void }) {
  switch (page.name) {
    case "order":
      return <OrderScreen initial={page.instrument} pending={page.pending} onClose={onClose} />;
    case "depth":
      return <PhoneDepthScreen instrument={page.instrument} onClose={onClose} />;
    case "symbol":
      return <SymbolInfoScreen instrument={page.instrument} mode={page.mode} onClose={onClose} />;
    case "report":
      return <TerminalReport onClose={onClose} />;
    case "account":
      return <AccountPage onClose={onClose} />;
  }
}

function PhoneLayout() {
  const { market, mayTrade, select } = useTerminal();
  // Called for its effect on the body too. The chart tab takes the returned colours, while the
  // class names here draw on the CSS variables.
  const palette = usePalette(KIT_PALETTES);
  const [tab, setTab] = useState<Tab>("Quotes");
  const [page, setPage] = useState<Page>();
  // Kept here because HistoryTab unmounts when another tab is shown; the symbol filter thus
  // survives a change of tab. Empty means all symbols.
  const [historySymbol, setHistorySymbol] = useState("");
  // A stored value counts as on when it is exactly true; anything else reads as off.
  const [isOneClick, setOneClick] = useStoredSetting("zr4OneClick", (stored) => stored === true);

  const open: Navigation = {
    // The checks run from left to right: without an instrument mayTrade is not asked, and without
    // its consent no page opens.
    trade: (instrument) => instrument && mayTrade() && setPage({ name: "order", instrument }),
    modify: (pending) =>
      mayTrade() && setPage({ name: "order", instrument: instrumentOf(pending, market), pending }),
    // ChartTab reads the shared selection, so the symbol is set there and not passed along. A page
    // that is open stays open, since this changes the tab alone.
    chart(instrument) {
      select(instrument);
      setTab("Chart");
    },
    depth: (instrument) => setPage({ name: "depth", instrument }),
    symbolPage: (instrument, mode) => setPage({ name: "symbol", instrument, mode }),
    // The tab changes as well, so that closing the account page leads to Settings even when it was
    // opened from another tab.
    account() {
      setTab("Settings");
      setPage({ name: "account" });
    },
    report: () => setPage({ name: "report" }),
  };

  return (
    <main className="flex min-h-0 flex-1 flex-col bg-surface text-ink">
      <LoadProblem />
      <div role="tabpanel" aria-label={tab} className="flex min-h-0 flex-1 flex-col">
        {tab === "Quotes" && <QuotesTab open={open} />}
        {tab === "Chart" && <ChartTab palette={palette} isOneClick={isOneClick} />}
        {tab === "Trade" && <TradeTab open={open} />}
        {tab === "History" && <HistoryTab open={open} symbol={historySymbol} onSymbol={setHistorySymbol} />}
        {tab === "Settings" && <SettingsTab open={open} isOneClick={isOneClick} onOneClick={setOneClick} />}
      </div>
      <div role="tablist" className="nav-fixed-size flex h-14 shrink-0 border-line border-t bg-(--head)">
        {TABS.map(([name, Icon]) => (
          <button
            key={name}
            type="button"
            role="tab"
            aria-selected={name === tab}
            onClick={() => setTab(name)}
            className="grid flex-1 place-content-center justify-items-center gap-0.5 text-2xs text-muted -outline-offset-2 aria-selected:text-brand"
          >
            <Icon className="size-5.5" strokeWidth={name === tab ? 2.4 : 1.7} />
            {name}
          </button>
        ))}
      </div>
      {page && <PageOverTabs page={page} onClose={() => setPage(undefined)} />}
    </main>
  );
}
