/*
 * Shows the platform rules in a full-page dialog until the user accepts them. GateContent loads
 * the rules, falls back to built-in ones, and passes the texts, the tick and the accept callback
 * to the phone or the desktop layout.
 */
import { useEffect, useState } from "react";
import { useLoad } from "@/core/api/useLoad";
import { useKeys } from "@/core/overlay/layers";
import { MandatoryDialog } from "@/core/overlay/MandatoryDialog";
import { isPhoneApp } from "@/core/platform/platform";
import { useIsNarrow } from "@/core/ui/breakpoints";
import { readRules } from "../trading-rule";
import { RulesGateDesktop } from "./RulesGateDesktop";
import { RulesGateFrame } from "./RulesGateFrame";

/**
 * Used when the load has brought nothing yet, has failed without data, or returned an empty list.
 */
const FALLBACK_RULES = [
  "Users are strictly prohibited from sharing login credentials, session tokens, or OTPs. Multi-session automated detection will trigger security locking.",
  "Account margin levels are monitored in real time. Positions may be liquidated without prior notice if net equity falls below maintenance margin.",
  "Algorithmic manipulation, latency arbitrage, or spoofing order strategies are strictly prohibited and will lead to immediate account suspension.",
  "Market rates and order routing depend on live data feeds. The platform bears no liability for price slippage or local network connection drops.",
];

/** After this time the built-in rules can be accepted, so a slow backend locks nobody out. */
const WAIT_LIMIT = 2500;

export default function RulesGate({ onAccept }: { onAccept: () => void }) {
  return (
    <MandatoryDialog fullPage label="Platform rules" className="transition-none!">
      <GateContent onAccept={onAccept} />
    </MandatoryDialog>
  );
}

function GateContent({ onAccept }: { onAccept: () => void }) {
  const load = useLoad("rules", {}, { read: readRules });
  const [hasWaited, setWaited] = useState(false);
  const [isChecked, setChecked] = useState(false);
  // The phone app keeps the phone layout even on a wide screen.
  const isPhone = useIsNarrow() || isPhoneApp();
  // Ends with the first answer or after 2.5 seconds, whichever comes first.
  const fetching = load.isFirst && !hasWaited;

  useEffect(() => {
    // The third argument is what the timer passes to setWaited.
    const timer = setTimeout(setWaited, WAIT_LIMIT, true);
    return () => clearTimeout(timer);
  }, []);

  useKeys((event) => {
    if (event.key !== "Enter") return;
    // Stops Enter from also pressing a focused button, which could call onAccept a second time. It
    // applies during the wait as well.
    event.preventDefault();
    // A key still held down from the login form accepts nothing.
    if (!fetching && !event.repeat) onAccept();
  });

  const texts = load.data?.length
    ? load.data.map(({ msg, description }) => msg || description || "—")
    : FALLBACK_RULES;
  // Positions start at 1; the layouts use them as both the printed number and the React key.
  const rules = texts.map((text, index) => ({ text, position: index + 1 }));
  const Layout = isPhone ? RulesGateFrame : RulesGateDesktop;
  return <Layout gate={{ rules, fetching, isChecked, setChecked, onAccept }} />;
}
