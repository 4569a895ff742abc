/*
 * Holds the symbols of the depth page and the details page, each in its own state. The action
 * sheet sets them through onDepth and onDetails, which the props type withholds from callers, and
 * a page's onClose sets its state back to undefined.
 */
import { type ComponentProps, useState } from "react";
import type { Instrument } from "@/core/symbols/instruments";
import { MarketDepthSheet } from "./MarketDepthSheet";
import { SymbolActionSheet } from "./SymbolActionSheet";
import { SymbolDetails } from "./SymbolDetails";

type SymbolSheetsProps<T extends Instrument> = Omit<
  ComponentProps<typeof SymbolActionSheet<T>>,
  "onDepth" | "onDetails"
>;

/** The action sheet of the tapped symbol, and the pages that it opens. */
export function SymbolSheets<T extends Instrument>(props: SymbolSheetsProps<T>) {
  const [depth, setDepth] = useState<T>();
  const [details, setDetails] = useState<T>();
  return (
    <>
      <SymbolActionSheet {...props} onDepth={setDepth} onDetails={setDetails} />
      <MarketDepthSheet symbol={depth} onClose={() => setDepth(undefined)} />
      <SymbolDetails symbol={details} onClose={() => setDetails(undefined)} />
    </>
  );
}
