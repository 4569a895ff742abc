import type { ReactNode } from "react";
import { termText } from "@/core/symbols/names";
import { type MapSymbol, segmentLabel } from "./items";
import { SymbolBadge } from "./SymbolBadge";

/** A symbol's badge and name, with its segment and expiry below. */
export const SymbolTitle = ({ symbol, children }: { symbol: MapSymbol; children?: ReactNode }) => (
  <span className="flex min-w-0 items-center gap-2">
    <SymbolBadge name={symbol.name} size="sm" />
    <span className="min-w-0 leading-4">
      <span title={symbol.name} className="line-clamp-2 font-semibold text-xs wrap-anywhere">
        {symbol.name}
      </span>
      <span className="block text-3xs text-current/75 leading-3.5">
        {segmentLabel(symbol.instrument.type)} {termText(symbol.instrument)} {children}
      </span>
    </span>
  </span>
);
