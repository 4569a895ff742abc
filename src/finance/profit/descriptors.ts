import { LEVEL, type Level, type LevelKey, type UplineKey } from "@/core/accounts/levels";
import type { RequestOf } from "@/core/api/contract";
import type { ProfitAnswer } from "@/core/api/records";
import type { FailureTexts } from "@/core/api/request";
import type { AmountRule } from "@/core/format/numbers";
import { ABOVE_BROKER, ABOVE_MASTER, ABOVE_SUPER, OWNER, STAFF, UserRole } from "@/core/roles";
import type { Value } from "@/core/table/columns";
import { toneOf } from "@/core/ui/tones";
import type { EntryFields, PlEntry } from "./entries";

/** A level as a filter, a name column or a tag, and the roles that see it; all by default. */
interface ShownLevel {
  level: Level;
  roles?: readonly number[];
}

export interface NameColumn extends ShownLevel {
  /** By default "<Level> Name". */
  title?: string;
  /** Shown for a missing name. */
  missing: string;
}

/** The chosen account's id per level. */
export type ChosenIds = Readonly<Partial<Record<UplineKey, string>>>;

interface Viewer {
  id: string;
  /** Undefined for the owner. */
  level: LevelKey | undefined;
}

/** One request per position, or one for the whole account. */
type SquareOffMethod = "each" | "all";

/**
 * Everything in which the five profit-and-loss screens differ. Operators read each one's signs as they know them, and the
 * backend gets the square-off requests that it is used to from each: do not level these out.
 */
export interface PlDescriptor {
  level: Level;
  list: keyof ProfitAnswer;
  fields: EntryFields;
  request: (chosen: ChosenIds, viewer: Viewer) => RequestOf<`${LevelKey}_pl`>;
  loadTexts: FailureTexts;
  filters: readonly ShownLevel[];
  /** The filters offer only accounts that have open positions below them. */
  offersOpenOnly?: boolean;
  /** The choices also narrow the loaded rows, and phones show them as chips. */
  narrowsRows?: boolean;
  search: { placeholder: string; fields: (entry: PlEntry) => readonly Value[] };
  empty: string;
  names: readonly NameColumn[];
  /** The uplines on a card. */
  tags: readonly ShownLevel[];
  /** The "Self Live P&L" column and the sharing brokers under the name. */
  showsShareDetails?: boolean;
  exportsOnDesktop?: boolean;
  /** `row` and `footer` are for booked, live and net in the table. */
  rules: Record<
    "row" | "footer" | "rowSelf" | "totalSelf" | "cardNet" | "cardSelf" | "cardBooked",
    AmountRule
  >;
  squareOff: { table: SquareOffMethod; card: SquareOffMethod };
}

/** Whole amounts in their colour, without a sign or with that of a loss. */
export const BARE: AmountRule = { decimals: 0, sign: "none", tone: toneOf };
export const SIGNED: AmountRule = { decimals: 0, tone: toneOf };
/** With the sign of a gain only, or of both. */
const GAIN_SIGNED: AmountRule = { decimals: 0, sign: "plusOnly", tone: toneOf };
const FULLY_SIGNED: AmountRule = { decimals: 0, sign: "plusFromZero", tone: toneOf };

const RULES: PlDescriptor["rules"] = {
  row: BARE,
  footer: SIGNED,
  rowSelf: BARE,
  totalSelf: SIGNED,
  cardNet: GAIN_SIGNED,
  cardSelf: GAIN_SIGNED,
  cardBooked: BARE,
};
const SIGNED_CARDS = { cardNet: FULLY_SIGNED, cardSelf: FULLY_SIGNED, cardBooked: SIGNED };
const LOWER_RULES = { ...RULES, ...SIGNED_CARDS, totalSelf: BARE };

const LOAD_TEXTS: FailureTexts = {
  refused: "Failed to load profit & loss details.",
  network: "Network or connection timed out.",
};

const ADMIN = { level: LEVEL.admin, roles: OWNER };
const SUPER = { level: LEVEL.super, roles: ABOVE_SUPER };
const MASTER = { level: LEVEL.master, roles: ABOVE_MASTER };

const nameAndId = ({ account }: PlEntry) => [account.username, account.id];

const chosenOrOwn = (key: UplineKey, chosen: ChosenIds, viewer: Viewer) =>
  chosen[key] ?? (viewer.level === key ? viewer.id : undefined);

export const PL_SCREENS: Readonly<Record<LevelKey, PlDescriptor>> = {
  admin: {
    level: LEVEL.admin,
    list: "user",
    fields: { id: ["admin_id", "id"], username: "admin_username" },
    request: () => ({}),
    loadTexts: LOAD_TEXTS,
    filters: [],
    search: { placeholder: "Search admin username or ID...", fields: nameAndId },
    empty: "No active Admin entries found.",
    names: [{ level: LEVEL.admin, missing: "" }],
    tags: [],
    showsShareDetails: true,
    exportsOnDesktop: true,
    rules: { ...RULES, ...SIGNED_CARDS },
    squareOff: { table: "each", card: "all" },
  },
  super: {
    level: LEVEL.super,
    list: "user",
    fields: { id: ["super_id"], username: "super_username" },
    request: (chosen, viewer): RequestOf<"super_pl"> => ({ admin_id: chosen.admin ?? viewer.id }),
    loadTexts: {
      refused: "Failed to load Super ledger records.",
      network: "Connection error loading ledger records.",
    },
    filters: [ADMIN],
    offersOpenOnly: true,
    search: {
      placeholder: "Search super or admin...",
      fields: (entry) => [...nameAndId(entry), entry.chain.admin.username],
    },
    empty: "No Super entries found.",
    names: [
      { ...ADMIN, title: "Admin", missing: "—" },
      { level: LEVEL.super, missing: "" },
    ],
    tags: [{ level: LEVEL.admin }],
    showsShareDetails: true,
    exportsOnDesktop: true,
    rules: { ...RULES, row: SIGNED },
    squareOff: { table: "each", card: "each" },
  },
  master: {
    level: LEVEL.master,
    list: "user",
    fields: { id: ["master_id"], username: "master_username" },
    // The backend expects the viewer's own id as `admin_id`, whatever the viewer's level.
    request: (chosen, viewer): RequestOf<"master_pl"> => ({
      admin_id: chosen.admin ?? viewer.id,
      super_id: chosen.super,
    }),
    loadTexts: LOAD_TEXTS,
    filters: [ADMIN, SUPER],
    search: { placeholder: "Search master username or ID...", fields: nameAndId },
    empty: "No active Master entries found.",
    names: [
      { level: LEVEL.super, missing: "" },
      { level: LEVEL.master, missing: "" },
    ],
    tags: [{ level: LEVEL.super }],
    showsShareDetails: true,
    rules: RULES,
    squareOff: { table: "all", card: "all" },
  },
  broker: {
    level: LEVEL.broker,
    list: "broker",
    fields: { id: ["id"], username: "username" },
    request: (chosen, viewer): RequestOf<"broker_pl"> => ({
      admin_id: chosenOrOwn("admin", chosen, viewer),
      super_id: chosenOrOwn("super", chosen, viewer),
      master_id: chosenOrOwn("master", chosen, viewer),
    }),
    loadTexts: LOAD_TEXTS,
    filters: [ADMIN, SUPER, MASTER],
    narrowsRows: true,
    search: {
      placeholder: "Search broker username or ID...",
      fields: (entry) => [...nameAndId(entry), entry.account.name],
    },
    empty: "No active Broker entries found.",
    names: [SUPER, MASTER, { level: LEVEL.broker }].map((shown) => ({ ...shown, missing: "--" })),
    tags: [SUPER, MASTER],
    rules: LOWER_RULES,
    squareOff: { table: "each", card: "each" },
  },
  user: {
    level: LEVEL.user,
    list: "user",
    fields: { id: ["user_id"], username: "username" },
    request: (chosen, viewer): RequestOf<"user_pl"> => ({
      user_id: chosen.broker ?? chosen.master ?? chosen.super ?? chosen.admin ?? (viewer.level && viewer.id),
    }),
    loadTexts: LOAD_TEXTS,
    filters: [
      ADMIN,
      SUPER,
      MASTER,
      { level: LEVEL.broker, roles: STAFF.filter((role) => role !== UserRole.master) },
    ],
    search: { placeholder: "Search username or ID...", fields: nameAndId },
    empty: "No active ledger entry found.",
    names: [SUPER, MASTER, { level: LEVEL.user }, { level: LEVEL.broker, roles: ABOVE_BROKER }].map(
      (shown) => ({ ...shown, missing: "--" }),
    ),
    tags: [{ level: LEVEL.super }, { level: LEVEL.master }, { level: LEVEL.broker }],
    rules: { ...LOWER_RULES, footer: BARE },
    squareOff: { table: "each", card: "each" },
  },
};
