/*
 * Holds the texts and targets of the guides to the app's frame, for clients, for staff and for the
 * desktop layout. The steps stand in reading order, and the catalogue later drops those that do
 * not fit the layout or the login. One step often serves both layouts, with a body for each and
 * with the marks of the phone tab and the desktop menu side by side. Staff get "Everything else"
 * in two versions, split by role, so a change to one usually belongs in the other. CREATE_BY_GUIDE
 * quotes the title of the create-user guide and must change with it.
 */
import { ABOVE_BROKER, UserRole } from "@/core/roles";
import { marked } from "../targets";
import type { GuideContents, GuideStep } from "./steps";

/**
 * Closes the welcome text of both the client and the staff basics, so one edit changes both. It is
 * joined on after a full sentence and a space, and therefore starts with a capital and has no
 * space of its own. Those bodies are plain strings without a version for each layout, so the
 * wording has to be true on a phone and on a desktop alike. It also names controls of the bubble:
 * the button that reads "Next" until the last step, where it turns into "Done", and the cross in
 * the corner. If those change, this sentence must follow.
 */
const HOW_TO_GO_ON = "Press Next to go on, or the cross to close it. The help button brings any guide back.";

/**
 * Builds the closing step that the three guides here share; only the list of topics differs. The
 * topics land between a colon and a full stop, so pass a lower-case list without an end mark:
 * "prices, orders, bills and more" becomes "lists every guide: prices, orders, bills and more."
 * The step sets no "only", so it appears in both layouts, and the body is split because the phone
 * text also has to mention the menu. Keep the call last in a guide, since the text sends the
 * reader on to the other guides.
 */
const help = (topics: string): GuideStep => ({
  title: "Help is always here",
  body: {
    mobile: `The question mark, which is also in the menu, lists every guide: ${topics}. You can switch these tips off there.`,
    desktop: `This button lists every guide: ${topics}. You can also switch these tips off there.`,
  },
  // Some phone headers have no help button.
  target: marked("help", "menu"),
});

/** A broker's menus have no entry for it. */
const CREATE_BY_GUIDE = "For a new client, choose “How to create a user” in the help: it opens the form.";

/** The guides to the frame: its tabs and menus. */
export const BASICS = {
  "client-basics": {
    group: "start",
    title: "App basics",
    desc: "The main tabs and where everything is",
    steps: [
      { title: "Welcome", body: `This short guide shows you where everything is. ${HOW_TO_GO_ON}` },
      {
        title: "Live prices",
        body: {
          mobile: "Quotes lists your symbols with their live prices.",
          desktop: "Watchlist lists your symbols with their live prices.",
        },
        action: "You start every trade there.",
        target: marked("tab-Watchlist", "nav-Watchlist"),
      },
      {
        title: "Open positions",
        body: {
          mobile: "Standing shows what you hold now, with its live profit or loss.",
          desktop: "Position shows what you hold now, with its live profit or loss.",
        },
        target: marked("tab-Position", "nav-Position"),
      },
      {
        title: "Executed trades",
        body: {
          mobile: "History lists your executed trades with their result and brokerage.",
          desktop: "Trade lists your executed trades with their result and brokerage.",
        },
        target: marked("tab-Trade", "nav-Trade"),
      },
      {
        title: "Waiting orders",
        body: "Pending holds your limit and stop loss orders until the market reaches their price.",
        target: marked("tab-Pending", "nav-Pending"),
      },
      {
        title: "Your account",
        body: {
          mobile: "Profile has your balance, your details and your settings.",
          desktop:
            "Open this to switch to a saved account or change the font size. Your Profile is under Menu in the watchlist panel.",
        },
        target: marked("tab-Profile", "user-menu"),
      },
      {
        title: "Everything else",
        body: {
          mobile:
            "This menu leads to your ledger, settlement, the rules and the market times. You change your password under Profile.",
          desktop:
            "Reports has your ledger and settlement. Tools has the rules, the market times and your password.",
        },
        target: marked("menu", "nav-Reports"),
      },
      help("prices, orders, bills and more"),
    ],
  },
  "staff-basics": {
    group: "start",
    title: "App basics",
    desc: "The main tabs and menus for your panel",
    steps: [
      {
        title: "Welcome to your panel",
        body: `This short guide shows you where everything is. ${HOW_TO_GO_ON}`,
      },
      {
        title: "Your dashboard",
        body: "Home sums up the accounts below you: live profit and loss, orders, funds and margin calls.",
        target: marked("tab-Home", "nav-Home"),
      },
      {
        title: "Your accounts",
        body: "The accounts below you are listed here.",
        action: "Open one to change its settings or its balance.",
        target: marked(
          "tab-UserList",
          "tab-MasterList",
          "tab-SuperList",
          "tab-AdminList",
          "nav-User",
          "nav-Master",
        ),
      },
      {
        title: "All positions",
        body: "See the open positions of all your clients here, with their live profit or loss.",
        target: marked("tab-PositionAll", "nav-Position"),
      },
      {
        title: "All trades",
        body: "See every executed trade of your clients here, for the dates you choose.",
        target: marked("tab-TradeAll", "nav-Trade"),
      },
      {
        title: "Everything else",
        body: {
          mobile: "Menu leads to the ledger, settlement, reports, symbols and rules.",
          desktop: "Reports has the ledger and your other statements, and Tools the symbols and rules.",
        },
        action: "You create an account from the menu of its level.",
        target: marked("tab-__menu__", "nav-Reports"),
        roles: ABOVE_BROKER,
      },
      {
        title: "Everything else",
        body: {
          mobile: `Menu leads to the ledger, settlement, reports, symbols and rules. ${CREATE_BY_GUIDE}`,
          desktop: `Reports has the ledger and your other statements, and Tools the symbols and rules. ${CREATE_BY_GUIDE}`,
        },
        target: marked("tab-__menu__", "nav-Reports"),
        roles: [UserRole.broker],
      },
      {
        title: "Alert everybody",
        body: "Global Alert puts your message on the screens of the accounts below you.",
        target: [...marked("nav-Global Alert"), "text:Global Alert"],
        only: "desktop",
        noInvestor: true,
      },
      help("accounts, positions, trades and more"),
    ],
  },
  "desktop-app": {
    group: "desktop",
    title: "Desktop app",
    desc: "Menus, watchlist panel and shortcuts",
    steps: [
      {
        title: "The top menu",
        body: "You open the screens from this row. An arrow beside a name opens more choices.",
        target: ['nav:has([data-tour^="nav-"])', '[data-tour^="nav-"]'],
      },
      {
        title: "The watchlist panel",
        body: "This handle opens and closes the watchlist panel. It keeps your prices in view beside any screen.",
        target: ['[aria-label="Open Watchlist"]', '[aria-label="Close Watchlist"]'],
      },
      {
        title: "The bottom tabs",
        body: "The screens you use most are one click away in this strip.",
        target: ['nav:has([data-tour^="tab-"])', '[data-tour^="tab-"]'],
      },
      {
        title: "Keyboard shortcuts",
        body: "On the watchlist, Shift + S searches, Shift + A adds a symbol and the arrow keys select a row. Clients buy it with + and sell it with -. In the order window, Tab and then Enter submits, and Esc closes.",
      },
      help("one for each main screen"),
    ],
  },
} satisfies GuideContents;
