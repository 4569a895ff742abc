/*
 * Holds what the client tools share: a client with two amounts read from a `single_user` answer,
 * and one flat set of entries that `initialEntries` fills from that client. A tool's body receives
 * the whole set and passes back only the changed fields through `onChange`, so it never has to
 * rebuild fields it does not show.
 */
import type { ReceivedAccount } from "@/core/accounts/chain";
import type { AnswerOf, RequestName } from "@/core/api/contract";
import { lastDays, type Period } from "@/core/format/periods";
import { type ReceivedId, readAmount, record, text } from "@/core/read";

interface Funds {
  balance: number | undefined;
  netProfitLoss: number | undefined;
}

export interface ToolClient extends ReceivedAccount, Funds {}

export function readFunds({ data }: AnswerOf<"single_user">): Funds {
  const { deposit_current, net_profit_loss } = record(data);
  return { balance: readAmount(deposit_current), netProfitLoss: readAmount(net_profit_loss) };
}

/**
 * The literal keys also make up `CopyParts`, so a part added here does not compile until
 * `initialEntries` gives it a start value. The order here is the order of the words in the copy
 * tool's description.
 */
export const COPY_PARTS = [
  { key: "copy_brokerage", label: "Only Brokerage", word: "brokerage" },
  { key: "copy_margin", label: "Only Margin", word: "margin" },
  { key: "copy_symbol_qty", label: "Only Symbol Qty", word: "symbol qty" },
  { key: "copy_broker", label: "Only Broker", word: "broker" },
] as const satisfies readonly { key: RequestName<"user_copy">; label: string; word: string }[];

type CopyParts = Record<(typeof COPY_PARTS)[number]["key"], boolean>;

/** What can be entered in the client tools. Each tool shows and sends its own share of it. */
export interface Entries extends Period {
  password: string;
  parts: CopyParts;
  /** In the order in which they were chosen. */
  targetIds: readonly ReceivedId[];
  amount: string;
  remark: string;
  exchange: "NSE-FUTURE" | "MCX-FUTURE" | "NSE-OPTIONS" | "NSE-EQUITY";
  rate: string;
}

export const initialEntries = ({ balance }: ToolClient): Entries => ({
  password: "",
  parts: { copy_brokerage: false, copy_margin: false, copy_symbol_qty: false, copy_broker: false },
  targetIds: [],
  amount: text(balance),
  remark: "",
  exchange: "NSE-FUTURE",
  rate: "",
  ...lastDays(30),
});

export interface ToolBodyProps {
  client: ToolClient;
  /** The clients that the list shows. */
  candidates: readonly ReceivedAccount[];
  entries: Entries;
  onChange: (changes: Partial<Entries>) => void;
}
