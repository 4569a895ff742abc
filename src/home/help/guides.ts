import {
  ABOVE_BROKER,
  ABOVE_MASTER,
  ABOVE_SUPER,
  BELOW_OWNER,
  CLIENT,
  isOneOf,
  OWNER,
  STAFF,
  type UserRole,
} from "@/core/roles";
import { getSession } from "@/core/session/session";
import { marked } from "./targets";

export type Layout = "mobile" | "desktop";

/** Who gets a guide, and when. The texts are in `catalogue/`, which is downloaded only when one is shown. */
export interface GuideRules {
  /** Without the leading slash. */
  route?: string;
  /** Starts by itself on any screen, on its route, or when its trigger is visible. Otherwise only by hand. */
  auto?: "start" | "route" | "trigger";
  /** A CSS selector. */
  trigger?: string;
  roles?: readonly UserRole[];
  layout?: Layout;
  /** Hidden from view-only logins. */
  noInvestor?: boolean;
}

const on = (route: string, roles?: readonly UserRole[]): GuideRules => ({ route, auto: "route", roles });
const watchlistHowTo = (roles?: readonly UserRole[]): GuideRules => ({
  route: "Watchlist",
  roles,
  noInvestor: true,
});
const createForm = (route: string, roles: readonly UserRole[]): GuideRules => ({
  ...on(route, roles),
  noInvestor: true,
});

/** The order is that of the help centre, and of automatic starts when several are due. */
const RULES = {
  "client-basics": { auto: "start", roles: CLIENT },
  "staff-basics": { auto: "start", roles: STAFF },
  watchlist: on("Watchlist"),
  "add-symbol": watchlistHowTo(),
  "remove-symbol": watchlistHowTo(),
  "buy-sell": watchlistHowTo(CLIENT),
  "pending-howto": watchlistHowTo(CLIENT),
  "order-window": {
    auto: "trigger",
    trigger: marked("order-buy", "order-submit").join(", "),
    roles: CLIENT,
    noInvestor: true,
  },
  chart: on("Chart"),
  standing: on("Position", CLIENT),
  history: on("Trade", CLIENT),
  pending: on("Pending", CLIENT),
  profile: on("Profile", CLIENT),
  // The owner has no settlement screen.
  settlement: on("Settlement", [...BELOW_OWNER, ...CLIENT]),
  ledger: on("Ledger"),
  home: on("Home", STAFF),
  "create-user": createForm("CreateUser", STAFF),
  "create-broker": createForm("CreateBroker", ABOVE_BROKER),
  "create-master": createForm("CreateMaster", ABOVE_MASTER),
  "create-super": createForm("CreateSuper", ABOVE_SUPER),
  "create-admin": createForm("CreateAdmin", OWNER),
  "client-list": on("UserList", STAFF),
  "edit-user": { auto: "trigger", trigger: marked("edit-user").join(), roles: STAFF },
  "all-positions": on("PositionAll", STAFF),
  "all-trades": on("TradeAll", STAFF),
  "all-pending": on("PendingAll", STAFF),
  "desktop-app": { auto: "start", layout: "desktop" },
} satisfies Record<string, GuideRules>;

export type GuideId = keyof typeof RULES;

export interface Guide extends GuideRules {
  id: GuideId;
}

export const GUIDES: readonly Guide[] = Object.entries<GuideRules>(RULES).map(([id, rules]) => ({
  id: id as GuideId,
  ...rules,
}));

/** Whether a guide or a step is for the current login. Without a list, every role qualifies. */
export const isForMe = ({ roles, noInvestor }: Pick<GuideRules, "roles" | "noInvestor">): boolean => {
  const { role, viewOnly } = getSession();
  return (!roles || isOneOf(role, roles)) && !(noInvestor && viewOnly);
};

export const isAllowed = (guide: GuideRules, layout: Layout): boolean =>
  isForMe(guide) && (guide.layout ?? layout) === layout;

/** In lower case, without the leading slash and the query; empty for the root. */
export const currentRoute = (): string => window.location.hash.replace(/^#\/?|\?.*/g, "").toLowerCase();
