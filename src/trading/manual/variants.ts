import { UserRole } from "@/core/roles";

/** How the manual-trade screen and the workspace's panel differ. */
export interface Variant {
  /** Offers the QTY and LOT modes and the contract limits; otherwise the quantity is sent as typed. */
  countsInLots: boolean;
  /** Limit and stop-loss orders need a price. */
  needsPrice: boolean;
  priceRoles: readonly UserRole[];
  pasteRoles: readonly UserRole[];
  /** Shows "+" before a profit. */
  signsProfit: boolean;
  texts: {
    inQueue: string;
    noSymbols?: string;
    paste: string;
    clear: string;
    pasteLabel: string;
    pasteExample: string;
    pasteTip: string;
    authorize: string;
  };
}

const EXAMPLE = "GOLD\t1\t76500\tBUY\nSILVER\t2\t93000\tBUY";

export const SCREEN: Variant = {
  countsInLots: true,
  needsPrice: true,
  priceRoles: [UserRole.admin],
  pasteRoles: [UserRole.admin],
  signsProfit: true,
  texts: {
    inQueue: "in queue",
    paste: "Bulk",
    clear: "Clear",
    pasteLabel: "Paste trades (SYMBOL\\tQTY\\tPRICE\\tSIDE per line)",
    pasteExample: EXAMPLE,
    pasteTip: "Tip: Copy cells from Excel and paste directly above.",
    authorize: "Enter password to authorize.",
  },
};

export const PANEL: Variant = {
  countsInLots: false,
  needsPrice: false,
  priceRoles: [],
  pasteRoles: [UserRole.owner, UserRole.admin],
  signsProfit: false,
  texts: {
    inQueue: "trades in queue",
    noSymbols: "No symbols found",
    paste: "Bulk Upload",
    clear: "Clear All",
    pasteLabel: "Paste trades (Format: SYMBOL\\tQUANTITY\\tPRICE\\tSIDE per line)",
    pasteExample: EXAMPLE.replaceAll("\t", "\\t"),
    pasteTip: "Tip: Copy from Excel and paste here. Each line: symbol, quantity, price, side.",
    authorize: "Please confirm your trading password.",
  },
};
