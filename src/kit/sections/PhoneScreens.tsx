/*
 * Draws two phone screens side by side in fixed frames: a positions page with tabs and cards, and
 * a new-order page with options and buttons. The tab and the side are local state that changes
 * just the highlighting; the cards below the tabs stay the same. On mounting, the component also
 * provides do-nothing handlers for the drawer and help entry points.
 */
import { FileText, LogOut, SlidersHorizontal, Wallet } from "lucide-react";
import { type ReactNode, useEffect, useState } from "react";
import { openHelp, toggleDrawer } from "@/core/entry-points";
import { ChipTabs } from "@/core/ui/controls/ChipTabs";
import { IconButton } from "@/core/ui/controls/IconButton";
import { OptionRow } from "@/core/ui/controls/OptionRow";
import { StyledButton } from "@/core/ui/controls/StyledButton";
import { Chip } from "@/core/ui/display/Chip";
import { Divider } from "@/core/ui/display/Divider";
import { RowCard } from "@/core/ui/display/RowCard";
import { SideBadge } from "@/core/ui/display/SideBadge";
import { SummaryCard } from "@/core/ui/display/SummaryCard";
import { BackHeader } from "@/core/ui/page/BackHeader";
import { DrawerHeader } from "@/core/ui/page/DrawerHeader";
import { StyledPage } from "@/core/ui/page/StyledPage";
import { EmptyState } from "@/core/ui/states/EmptyState";

/**
 * A frame of fixed height that scrolls its own content, so a long screen does not stretch the
 * page. Keep it outside PhoneScreens: declared inside, it would be a new component type on every
 * render, and React would remount everything in it at each tab change.
 */
const Phone = ({ children }: { children: ReactNode }) => (
  <div className="h-[640px] w-full max-w-[360px] overflow-y-auto rounded-3xl border border-line">
    {children}
  </div>
);

/**
 * The values are ready-made text, so sign and tone are set separately and must be kept in step by
 * hand. Cells without a tone carry no gain or loss. "as const" keeps the tones as literals instead
 * of plain strings.
 */
const CELLS = [
  { label: "Balance", value: "1,25,000.00" },
  { label: "M2M", value: "+12,430.50", tone: "buy" },
  { label: "Booked", value: "-2,110.00", tone: "sell" },
  { label: "Margin used", value: "48,200.00" },
] as const;

export default function PhoneScreens() {
  // Holds the label itself, so it must match one of the tab labels exactly or no tab would be
  // active.
  const [tab, setTab] = useState("Open");
  // Compared with "buy" and "sell" by the first two option rows, so one of them is selected at a
  // time. The Statement row is fixed as unselected.
  const [side, setSide] = useState("buy");
  // The empty dependency list makes this run once after mounting rather than on each render. The
  // arrow returns whatever provide returns, so if that is a function, React calls it as the
  // cleanup on unmounting.
  useEffect(() => toggleDrawer.provide(() => {}), []);
  // Follows the same pattern for help; a separate effect gives each entry point its own cleanup.
  useEffect(() => openHelp.provide(() => {}), []);
  return (
    <div className="flex min-w-0 flex-wrap gap-6">
      <Phone>
        <StyledPage>
          <DrawerHeader
            title="Positions"
            right={
              <IconButton variant="brand" label="Filter">
                <SlidersHorizontal />
              </IconButton>
            }
          />
          <div className="px-4 pb-3">
            <SummaryCard cells={CELLS} />
          </div>
          <ChipTabs
            items={["Open", "Pending", "Closed", "Holdings"].map((label) => ({
              label,
              active: label === tab,
              // The items are rebuilt on every render, so after this call the active flag moves to
              // the pressed label.
              onClick: () => setTab(label),
            }))}
          />
          <div className="grid gap-2 p-4">
            <RowCard onClick={() => {}}>
              <div className="flex flex-wrap items-center gap-2">
                <SideBadge buy />
                <b className="text-sm">GOLD 05FEB</b>
                <Chip>MCX FUT</Chip>
                <span className="ml-auto text-sm font-semibold text-buy tabular-nums">+12,500.00</span>
              </div>
              <Divider />
              <p className="text-xs text-muted">2 lots at 71,840.00</p>
            </RowCard>
            <RowCard>
              <div className="flex flex-wrap items-center gap-2">
                <SideBadge buy={false} />
                <b className="text-sm">NIFTY 27FEB</b>
                <Chip>NSE FUT</Chip>
              </div>
            </RowCard>
          </div>
        </StyledPage>
      </Phone>
      <Phone>
        <StyledPage>
          <BackHeader title="New order" border />
          <div className="grid gap-3 p-4">
            <OptionRow
              icon={<Wallet />}
              title="Buy"
              sub="At the market price"
              tone="buy"
              selected={side === "buy"}
              onClick={() => setSide("buy")}
            />
            <OptionRow
              icon={<LogOut />}
              title="Sell"
              sub="At the market price"
              tone="sell"
              selected={side === "sell"}
              onClick={() => setSide("sell")}
            />
            <OptionRow
              icon={<FileText />}
              title="Statement"
              selected={false}
              onClick={() => {}}
              right={<Chip>PDF</Chip>}
            />
            <StyledButton>Place order</StyledButton>
            <StyledButton variant="danger">Cancel order</StyledButton>
            <StyledButton variant="outline">Back</StyledButton>
            <EmptyState icon={<FileText />} title="No trades yet" sub="Today's trades appear here." />
          </div>
        </StyledPage>
      </Phone>
    </div>
  );
}
