/*
 * Lists the market's instruments in an action sheet and hands the tapped one to onChoose; keys
 * come from ids, so equal names would not clash.
 */
import type { Listing } from "../model/instruments";
import { useTerminal } from "../state/terminal";
import { TerminalActionSheet } from "./ui/overlays";

interface SymbolSheetProps {
  onChoose: (instrument: Listing) => void;
  onClose: () => void;
}

export function SymbolSheet({ onChoose, onClose }: SymbolSheetProps) {
  const { market } = useTerminal();
  const items = market.map((one) => ({ key: one.id, label: one.name, run: () => onChoose(one) }));
  return <TerminalActionSheet title="Symbol" items={items} onClose={onClose} />;
}
