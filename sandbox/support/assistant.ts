/** The support assistant: it matches keywords to an intent and answers from the account's own books. */
import type { BotFields, BotItemFields } from "../../src/core/api/records.ts";
import { num } from "../../src/core/read.ts";
import type { Account } from "../accounts/account.ts";
import type { Broker } from "../broker.ts";
import { withdrawable } from "../finance/wallet.ts";
import { timetable } from "../market/hours.ts";
import { segments } from "../market/segments.ts";
import { newestFirst } from "../server/days.ts";
import { book, heldBy, type PendingOrder } from "../trading/books.ts";
import { clientsOf } from "../trading/clients.ts";
import { freeMargin, liveResult, liveTotal, usedMargin } from "../trading/figures.ts";
import { fromCents, toCents } from "../trading/money.ts";

const MOST_ROWS = 5;

/**
 * Each entry is a key of INTENTS. "switch" has no chip and is reached by a typed question.
 */
const TOPICS = ["balance", "rejected", "pending", "positions", "timings", "deposit", "withdraw", "human"];
const FOLLOW_UPS = ["balance", "positions", "human"];

/**
 * The order decides, because intentOf takes the first entry that matches. "Why was my order
 * refused?" fits both rejected and pending and must reach rejected; "add funds" fits deposit and
 * balance and must reach deposit. Moving balance or pending upwards would swallow those questions.
 */
const KEYWORDS = Object.entries({
  human: /human|agent|person|support|talk/i,
  rejected: /reject|refus|cancel|fail/i,
  withdraw: /withdraw|payout/i,
  deposit: /deposit|add (money|fund)/i,
  balance: /balance|margin|fund/i,
  pending: /pending|order/i,
  positions: /position|profit|loss/i,
  timings: /timing|hours|market|\btime\b/i,
  switch: /switch/i,
});

/**
 * The empty string for no match is no key of INTENTS, so answerIntent turns it into the apology.
 * "start" has no keywords and is therefore never returned from here.
 */
export const intentOf = (question: string): string =>
  KEYWORDS.find(([, words]) => words.test(question))?.[0] ?? "";

/**
 * Takes cents and groups digits the Indian way: 12345678 becomes 1,23,456.78.
 */
const money = (cents: number) => fromCents(cents).toLocaleString("en-IN", { minimumFractionDigits: 2 });
const toneOf = (cents: number) => (cents < 0 ? "sell" : "buy");

const dealRow = ({
  buy_sell,
  qty,
  symbol,
}: Pick<PendingOrder, "buy_sell" | "qty" | "symbol">): BotItemFields => ({
  title: `${buy_sell === 0 ? "BUY" : "SELL"} ${qty} ${symbol}`,
  tone: buy_sell === 0 ? "buy" : "sell",
});

/**
 * Cuts the list from the front, so a caller that wants the newest rows has to sort before the
 * call. Seven items give five rows and "Showing 5 of 7."; exactly five give no note.
 */
function listAnswer(items: BotItemFields[], subject: string): BotFields {
  if (items.length === 0) return { text: `There are no ${subject}.` };
  const note = items.length > MOST_ROWS ? `Showing ${MOST_ROWS} of ${items.length}.` : undefined;
  return { text: `Here are the ${subject}:`, card: { type: "list", items: items.slice(0, MOST_ROWS) }, note };
}

/** Staff get the orders of the clients below them. */
const entriesOf = <Name extends "pending_orders" | "order_logs">(
  account: Account,
  broker: Broker,
  name: Name,
) => clientsOf(broker, account).flatMap((client) => book(broker, name).of(client));

/**
 * An intent may declare fewer parameters than these, since answerIntent passes all three to each
 * of them.
 */
type Intent = (account: Account, broker: Broker, hasWallet: boolean) => BotFields;

const NO_WALLET: BotFields = { text: "Your upline handles the funds of this account. Please contact them." };

/**
 * The answers carry no chips, because answerIntent adds them. Figures are worked out at each call,
 * so the same question can get another answer a moment later.
 */
const INTENTS: Record<string, Intent> = {
  start: ({ name }): BotFields => ({ text: `Hello ${name}! What can I help you with?` }),

  balance(account, broker): BotFields {
    const open = liveTotal(broker, account);
    const items: BotItemFields[] = [
      { label: "Balance", value: money(toCents(account.balance)) },
      { label: "Open P&L", value: money(open), tone: toneOf(open) },
      { label: "Margin used", value: money(usedMargin(broker, account)) },
      { label: "Free margin", value: money(freeMargin(broker, account)), tone: "accent" },
    ];
    return { text: "Your account right now:", card: { type: "stats", items } };
  },

  rejected(account, broker) {
    // Two books are read because an order refused at once stands only in the log, while one that
    // was first accepted keeps its record with status 2. Other log lines are left out, so that an
    // order does not show up twice.
    const withdrawn = entriesOf(account, broker, "pending_orders").filter(({ status }) => status === 2);
    const refused = entriesOf(account, broker, "order_logs").filter((order) => order.refused);
    return listAnswer(
      newestFirst([...withdrawn, ...refused]).map((order) => ({ ...dealRow(order), sub: order.msg })),
      "rejected or cancelled orders",
    );
  },

  pending(account, broker) {
    const waiting = entriesOf(account, broker, "pending_orders").filter(({ status }) => status === 0);
    return listAnswer(
      newestFirst(waiting).map((order) => ({ ...dealRow(order), right: `at ${order.price}` })),
      "pending orders",
    );
  },

  positions(account, broker) {
    // For staff the rows of several clients follow one another, client by client and not by date,
    // so the cut in listAnswer keeps the first clients' positions.
    const rows = clientsOf(broker, account).flatMap((client) =>
      heldBy(broker, client).map((position): BotItemFields => {
        const result = liveResult(broker, client, position);
        return {
          title: position.symbol,
          sub: `${position.buy_sell === 0 ? "Bought" : "Sold"} ${position.qty}`,
          right: money(result),
          tone: toneOf(result),
        };
      }),
    );
    return listAnswer(rows, "open positions");
  },

  timings(account, broker): BotFields {
    const days = timetable(broker, account.server);
    // The first day with status 1 stands for the whole segment. A segment without such a day, or
    // one whose flag is not 1 on the account, returns an empty array, which flatMap drops.
    const items = segments.flatMap(({ type, flag, name }): BotItemFields[] => {
      const day = days[type]?.find(({ status }) => status === 1);
      return day && num(account[flag]) === 1
        ? [{ title: name, right: `${day.start_time} – ${day.end_time}` }]
        : [];
    });
    return {
      text: "The usual hours, in exchange time:",
      card: { type: "list", items },
      note: "Single days can differ.",
    };
  },

  deposit: (_account, _broker, hasWallet): BotFields =>
    hasWallet
      ? { text: "Open Deposit, pay into the bank shown, then send the UTR and a screenshot for approval." }
      : NO_WALLET,

  withdraw: (account, broker, hasWallet): BotFields =>
    hasWallet
      ? {
          text: `Your withdrawable balance is ${money(toCents(withdrawable(broker, account)))}. Open Withdrawal to request a payout.`,
        }
      : NO_WALLET,

  switch: (): BotFields => ({ text: "Open Profile and press Switch account to pick a saved login." }),

  // The action is only a mark on the answer; no thread is opened here.
  human: (): BotFields => ({ text: "I will connect you with the support team.", action: "human" }),
};

export function answerIntent(
  intent: string,
  account: Account,
  broker: Broker,
  hasWallet: boolean,
): BotFields {
  // Asking for an own key keeps a name such as "constructor" from reaching a function that every
  // object inherits.
  const answer = Object.hasOwn(INTENTS, intent) ? INTENTS[intent]?.(account, broker, hasWallet) : undefined;
  // A real answer offers the follow-ups except the topic just answered: after "balance" come
  // positions and human. A greeting or an unknown intent offers all topics.
  const chips = answer && intent !== "start" ? FOLLOW_UPS.filter((key) => key !== intent) : TOPICS;
  // The order of the members matters: the answer's text replaces the apology, and spreading
  // undefined changes nothing, so the apology stays when no intent was found.
  return {
    text: "Sorry, I did not understand that. Pick a topic, or talk to our support team.",
    ...answer,
    chips,
  };
}
