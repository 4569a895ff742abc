/*
 * Keeps two sets of symbol cards that staff choose and their downline sees. Cards are stored per
 * account and set; for display, `sourceOf` walks from the account upwards and takes the first list
 * that is not empty, and each card is then matched with an instrument of the current market.
 * Saving goes through `saveCards` for both sets and for the starting cards, so the same checks
 * apply to all of them. Lists are never merged: an account's own cards hide all those from above.
 */
import type { OwnAnswerOf } from "../../src/core/api/contract.ts";
import type { CardFields, SymbolFields, TopSymbolFields } from "../../src/core/api/records.ts";
import { type List, num, records, text } from "../../src/core/read.ts";
import { STAFF, UserRole } from "../../src/core/roles.ts";
import type { Account } from "../accounts/account.ts";
import { hasRole } from "../accounts/levels.ts";
import type { Broker } from "../broker.ts";
import type { Feature } from "../feature.ts";
import { marketOf } from "../market/market-of.ts";
import { withFigures } from "../market/records.ts";
import { segments } from "../market/segments.ts";
import { Refused, success } from "../server/answers.ts";
import { clientsOf } from "../trading/clients.ts";

/** A symbol that an upline shows to its downline, in one of four slots. */
interface Card {
  /**
   * A whole number from 1 to `SLOTS`, checked on saving.
   */
  slot: number;
  symbol_id: number;
  /**
   * The display name without a particular contract. Together with `type` it finds a successor once
   * `symbol_id` is no longer listed.
   */
  symbol: string;
  type: string;
  expiry_date: string;
}

type ShownCard = SymbolFields & CardFields;

/** The cards above the watchlist, and those of the gold brands' phone layout. */
type CardSet = "index_cards" | "top_cards";

const SLOTS = 4;

/**
 * Indexed by the numeric account type, so the order must follow the values of `UserRole`.
 */
const roleWords = ["God", "Admin", "Super", "Master", "User", "Broker"];

const cardsOf = (broker: Broker, set: CardSet, account: Account): Card[] =>
  broker.table<Card[]>(set).get(account.id) ?? [];

/** The first account that has cards: a nearer upline's cards override those from above. */
const sourceOf = (broker: Broker, set: CardSet, accounts: readonly Account[]): Account | undefined =>
  accounts.find((account) => cardsOf(broker, set, account).length > 0);

/** An expired contract rolls over to the next one. */
const instrumentOf = (broker: Broker, { symbol_id, type, symbol }: Card) =>
  marketOf(broker).find(symbol_id) ?? marketOf(broker).named(type, symbol);

const mayEdit = (account: Account) => hasRole(account, STAFF);

function shownCards(broker: Broker, set: CardSet, account: Account): ShownCard[] {
  // The account itself comes first, so its own cards win over those of its uplines.
  const source = sourceOf(broker, set, [account, ...broker.uplinesOf(account)]);
  return (source ? cardsOf(broker, set, source) : []).flatMap((card): ShownCard[] => {
    const instrument = instrumentOf(broker, card);
    // A card whose symbol is found neither by id nor by name is dropped, so fewer cards than
    // stored may be shown.
    return instrument ? [{ ...withFigures(marketOf(broker), instrument), slot: card.slot }] : [];
  });
}

function saveCards(broker: Broker, set: CardSet, owner: Account, chosen: List<CardFields> | undefined) {
  // Checks the account that will hold the cards, which for the owner's request is the chosen admin
  // and not the caller.
  if (!mayEdit(owner)) throw new Refused("Your upline chooses these cards.");
  const cards = records(chosen).map(({ slot, symbol_id }): Card => {
    const instrument = marketOf(broker).find(symbol_id);
    const place = num(slot);
    // One invalid card refuses the whole request. Nothing has been stored by then, so the former
    // cards stay.
    if (!instrument || !Number.isInteger(place) || place < 1 || place > SLOTS)
      throw new Refused("This card cannot be shown.");
    const { symbol_display: symbol, type, expiry_date } = instrument.record;
    return { slot: place, symbol_id: instrument.record.symbol_id, symbol, type, expiry_date };
  });
  // Replaces the former list. Storing an empty one makes the account show its upline's cards
  // again, because `sourceOf` skips empty lists.
  broker.table<Card[]>(set).set(owner.id, cards);
  return success("Saved. Your accounts see these cards now.");
}

/** The owner edits the cards of a chosen admin; everyone else edits their own. */
function ownerOf(broker: Broker, caller: Account, id: unknown): Account {
  if (caller.type !== UserRole.owner) return caller;
  // The owner has to name an account, and it must be an admin; a missing id ends in the same
  // refusal as a wrong type.
  const owner = text(id) ? broker.target(caller, id) : undefined;
  if (owner?.type !== UserRole.admin) throw new Refused("Please choose an admin.");
  return owner;
}

/** Per segment, the number of clients who have it disabled. */
function segmentsOff(clients: readonly Account[]): OwnAnswerOf<"index_symbols_get">["segment_off"] {
  // Any flag value other than 1 counts as disabled. With 5 clients of whom 2 have the flag at 1,
  // the segment reports 3.
  const counts = segments.map(({ flag }) => [
    flag,
    clients.filter((client) => num(client[flag]) !== 1).length,
  ]);
  return { users: clients.length, off: Object.fromEntries(counts) };
}

const firstCards: [type: string, name: string][] = [
  ["nse", "INDIA50"],
  ["nse", "BANKINDEX"],
  ["mcx", "GOLD"],
  ["crypto_future", "BTCUSD"],
];

export default {
  start(broker) {
    // The starting cards are given out only while no account has an entry, so later choices
    // survive a restart with stored data.
    if (broker.table("index_cards").size > 0) return;
    // The position in `firstCards` gives the slot: index 0 becomes slot 1.
    const chosen = firstCards.map(
      ([type, name], place): CardFields => ({
        slot: place + 1,
        symbol_id: marketOf(broker).named(type, name)?.record.symbol_id,
      }),
    );
    for (const account of broker.accounts.values()) {
      if (account.type !== UserRole.admin) continue;
      saveCards(broker, "index_cards", account, chosen);
      saveCards(broker, "top_cards", account, chosen);
    }
  },

  operations: {
    index: ({ caller }, broker) => success("", { index: shownCards(broker, "index_cards", caller) }),

    index_symbols_get({ caller, record }, broker) {
      const owner = ownerOf(broker, caller, record.owner_id);
      // Leaves out the owner itself, so the editor can show what would apply without cards of its
      // own.
      const upline = sourceOf(broker, "index_cards", broker.uplinesOf(owner));
      return success("", {
        data: cardsOf(broker, "index_cards", owner).map((card): CardFields => {
          // Unlike `shownCards`, this keeps cards that no longer match an instrument. They fall
          // back to the stored id and expiry and are marked as not `live`, so that the editor can
          // replace them.
          const instrument = instrumentOf(broker, card);
          const { symbol_id, expiry_date } = instrument?.record ?? card;
          const live = instrument !== undefined;
          return { ...card, symbol_id, expiry_date, symbol_display: card.symbol, live };
        }),
        segment_off: segmentsOff(clientsOf(broker, owner)),
        inherited:
          upline &&
          cardsOf(broker, "index_cards", upline).map(
            ({ symbol }): CardFields => ({ symbol, symbol_display: symbol }),
          ),
        inherited_from: upline && { role: roleWords[upline.type] },
      });
    },

    top_symbols_get: ({ caller, viewOnly }, broker) =>
      success("", {
        can_edit: mayEdit(caller) && !viewOnly,
        data: shownCards(broker, "top_cards", caller).map(
          ({ slot, symbol_id, symbol_display, type, expiry_date }): TopSymbolFields => ({
            slot,
            symbol_id,
            symbol: symbol_display,
            type,
            expiry_date,
          }),
        ),
      }),
  },

  changes: {
    index_symbols_set: ({ caller, record }, broker) =>
      saveCards(broker, "index_cards", ownerOf(broker, caller, record.owner_id), record.symbols),

    top_symbols_set: ({ caller, record }, broker) => saveCards(broker, "top_cards", caller, record.symbols),
  },
} satisfies Feature;
