/*
 * Describes the dashboard's blocks as data: the summary list that each one shows and its texts for
 * the two layouts. BlockList looks up its block here, so a text can change without touching the
 * rendering.
 */
import type { HomeSummary } from "./summary";

/** Stored on the device: do not rename them. */
export type BlockKey = "TRADES" | "TRANSACTIONS" | "FSQ" | "MARGIN_CALLS";
export type HomeSection = "ALL" | BlockKey;

interface BlockTexts {
  chip: string;
  /** The guided tour finds blocks by their titles. */
  title: string;
  empty: string;
  emptyHint?: string;
  /**
   * Where it is left out, BlockList falls back to "Loading…".
   */
  loading?: string;
}

/** One of the dashboard's four lists. */
interface Block {
  /**
   * Must name an array of the summary, as BlockList reads its length.
   */
  list: Exclude<keyof HomeSummary, "counts">;
  desk: BlockTexts;
  phone: BlockTexts;
}

/**
 * The Record type makes the compiler demand an entry for each BlockKey.
 */
export const BLOCKS: Readonly<Record<BlockKey, Block>> = {
  TRADES: {
    list: "trades",
    desk: {
      chip: "Only Trades",
      title: "Market Orders",
      empty: "No Trades Found",
      loading: "Loading market orders...",
    },
    phone: { chip: "Trades", title: "Trades", empty: "No trades yet", loading: "Loading trades…" },
  },
  TRANSACTIONS: {
    list: "funds",
    desk: {
      chip: "Only Deposit / Withdrawal",
      title: "Recent Transactions (Deposits / Withdrawals)",
      empty: "No transactions found",
    },
    phone: { chip: "Funds", title: "Funds", empty: "No deposits or withdrawals" },
  },
  FSQ: {
    list: "squareOffs",
    desk: { chip: "Only FSQ Logs", title: "System Logs (FSQ)", empty: "No logs found" },
    phone: { chip: "Square-offs", title: "Square-offs", empty: "No square-offs" },
  },
  MARGIN_CALLS: {
    list: "marginCalls",
    desk: {
      chip: "Only Margin Calls",
      title: "Margin Calls",
      empty: "No active margin calls",
      emptyHint: "All positions are within limits",
    },
    phone: { chip: "Margin Calls", title: "Margin calls", empty: "No margin calls" },
  },
};

/**
 * Object.keys is typed as string[], hence the cast. The keys come in the order in which BLOCKS
 * lists them.
 */
export const BLOCK_KEYS = Object.keys(BLOCKS) as BlockKey[];
