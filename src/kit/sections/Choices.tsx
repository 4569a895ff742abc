/*
 * Shows switches, a checkbox pair, a segmented control and tabs, with their values held in local
 * state. Two of the switches share one flag, and the chosen tab is written into the panel text, so
 * a change in one control can be seen elsewhere on the cards.
 */
import { useState } from "react";
import { Checkbox } from "@/core/ui/controls/Checkbox";
import { SegmentedControl } from "@/core/ui/controls/SegmentedControl";
import { Switch } from "@/core/ui/controls/Switch";
import { Tabs } from "@/core/ui/controls/Tabs";
import { Card } from "@/core/ui/display/Card";

/**
 * Without "as const" the values would widen to string and no longer fit the "buy" | "sell" state.
 */
const SIDES = [
  { value: "buy", label: "Buy" },
  { value: "sell", label: "Sell" },
] as const;
const LISTS = [
  { value: "open", label: "Open", count: 12 },
  { value: "pending", label: "Pending", count: 3 },
  { value: "closed", label: "Closed" },
] as const;

export default function Choices() {
  const [side, setSide] = useState<"buy" | "sell">("buy");
  // The type is taken from LISTS, so a new tab there is accepted here without another edit.
  const [list, setList] = useState<(typeof LISTS)[number]["value"]>("open");
  // Also drives "Close only", inverted: turning that switch on stores false here, which turns
  // "Trade sounds" off.
  const [sound, setSound] = useState(true);
  const [terms, setTerms] = useState(true);
  return (
    <div className="grid items-start gap-4 lg:grid-cols-2">
      <Card>
        <Switch label="Trade sounds" hint="When an order fills" checked={sound} onChange={setSound} />
        <Switch label="Close only" checked={!sound} onChange={(on) => setSound(!on)} />
        <Switch label="Set by the upline" checked disabled onChange={() => {}} />
        <Checkbox label="Remember this account" checked={terms} onChange={setTerms} />
        <Checkbox label="All segments" checked={false} partly onChange={() => {}} />
        <div className="mt-3">
          <SegmentedControl label="Side" value={side} onChange={setSide} options={SIDES} />
        </div>
      </Card>
      <Card flush>
        <Tabs label="Positions" value={list} onChange={setList} items={LISTS} className="px-2">
          <p className="p-4 text-sm text-muted">The {list} positions</p>
        </Tabs>
      </Card>
    </div>
  );
}
