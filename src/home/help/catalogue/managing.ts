/*
 * Holds the staff's guides to the accounts below them: the dashboard, the create forms, the client
 * list, the editor of one account and the lists across all clients. Broker, master and super have
 * the same form, so createSteps writes their four steps from a few words, while the client and the
 * admin have steps of their own. Many targets are found by the label on the screen, so renaming a
 * label there means changing it here too. The helpers are constants that run while MANAGING is
 * being built, at module load, so they must stay above it.
 */
import { marked } from "../targets";
import { type GuideContents, type GuideStep, onScreen } from "./steps";

/**
 * Not a whole step but the part that points at the user name field, to be spread into a step
 * beside its title and body. Five guides rely on it: create-user directly, and broker, master,
 * super and admin through loginFields. Each of those forms therefore needs an input with the name
 * "username", and renaming it in one form means giving that guide a target of its own. The value
 * is built once and spreading copies only its top level, so anything nested in it is shared by
 * these steps and must not be changed in place.
 */
const USERNAME = onScreen('input[name="username"]');

/**
 * Used by all six steps of the edit-user guide in place of onScreen. It adds "within", which ties
 * the targets to the element marked edit-user. Short labels such as ACTIVE, EDIT or LEDGER can
 * also stand elsewhere on the screen; the client list, for one, has its own ACTIVE filter. Several
 * arguments are alternatives for one step: inEditor("text:RESET PASSWORD", "text:ACTIVE") gives a
 * target list of two beside the same "within". That field is one string while marked gives a list,
 * hence the join, whose comma also separates alternatives in a CSS selector.
 */
const inEditor = (...target: string[]) => ({ target, within: marked("edit-user").join() });

/**
 * Gives the third step of createSteps and the second step of the create-admin guide. The level
 * goes into the middle of a sentence, so pass a lower-case noun without an article: "admin" gives
 * "The admin signs in with that user name and password." The text covers three fields, but the
 * target is the user name alone, where the typing starts. The create-user guide does not use this
 * and explains the same three fields in separate steps, so a change to how logins work has to be
 * written in both places.
 */
const loginFields = (level: string): GuideStep => ({
  title: "The login",
  body: `Enter a user name, the full name and a first password. The ${level} signs in with that user name and password.`,
  ...USERNAME,
});

/** The steps of a staff level's create form. A parent picker is shown only for the levels below the viewer. */
const createSteps = (level: string, what: string, parents: string[], afterwards: string): GuideStep[] => [
  { title: `What a ${level} is`, body: what },
  {
    title: "Choose the parent",
    body: `Pick the account that the ${level} works under. If there is nothing to pick, the ${level} goes directly under you.`,
    ...onScreen(...parents.map((label) => `text^:${label}`)),
  },
  loginFields(level),
  { title: "Afterwards", body: `Open the new account from the ${level} list to set its ${afterwards}.` },
];

/** The staff's guides to the accounts below them. */
export const MANAGING = {
  home: {
    group: "manage",
    title: "Home dashboard",
    desc: "Live P&L and activity of your accounts",
    steps: [
      {
        title: "Your accounts, live",
        body: "This screen follows every account below you. It updates by itself as they trade and move money.",
      },
      {
        title: "Live profit and loss",
        body: "This is the total of all your clients' open positions at the current prices.",
        ...onScreen(...marked("live-pl")),
      },
      {
        title: "The latest orders",
        body: "Your clients' newest trades come first. You can filter them by buy, sell, gainers and losers.",
        ...onScreen("text:Market Orders", "text:Trades"),
      },
      {
        title: "Margin calls",
        body: "When an account comes near its margin limit, it appears on this screen under Margin Calls. Act on it before it is squared off.",
        ...onScreen("text:Margin calls"),
      },
    ],
  },
  "create-user": {
    group: "manage",
    title: "How to create a user",
    desc: "Open a new client account",
    steps: [
      {
        title: "Place the client",
        body: "Pick the accounts that the client belongs under, from the top down. If there is nothing to pick, the client goes directly under you.",
        ...onScreen(...marked("placement")),
      },
      {
        title: "User name",
        body: "The client signs in with this name. No other account may have it.",
        ...USERNAME,
      },
      {
        title: "Full name",
        body: "Enter the name by which you know the client.",
        ...onScreen('input[name="name"]'),
      },
      {
        title: "First password",
        body: "Give this password to the client, who can change it after signing in.",
        ...onScreen('input[name="password"]'),
      },
      {
        title: "Create the account",
        body: "Press Create Account. The form stays open, so you can add the next client.",
        ...onScreen('button[type="submit"]'),
      },
      {
        title: "Afterwards",
        body: "Open the new account from the user list to set its exchanges, brokerage, margin and deposit.",
      },
    ],
  },
  "create-broker": {
    group: "manage",
    title: "How to create a broker",
    desc: "A broker brings clients and earns a share",
    steps: createSteps(
      "broker",
      "A broker works under a master, brings you clients and earns a share of their business.",
      ["Master Target", "Target Super", "Parent Admin"],
      "share and limits",
    ),
  },
  "create-master": {
    group: "manage",
    title: "How to create a master",
    desc: "A master manages users and brokers",
    steps: createSteps(
      "master",
      "A master works under a super, and creates and manages users and brokers for you.",
      ["Target Super", "Parent Admin"],
      "limits",
    ),
  },
  "create-super": {
    group: "manage",
    title: "How to create a super",
    desc: "A super manages masters",
    steps: createSteps(
      "super",
      "A super works under an admin, and creates and manages masters for you.",
      ["Parent Admin"],
      "limits",
    ),
  },
  "create-admin": {
    group: "manage",
    title: "How to create an admin",
    desc: "A new admin with its own app brand",
    steps: [
      {
        title: "What an admin is",
        body: "An admin runs a whole brokerage below you, with its own supers, masters, brokers and clients.",
      },
      loginFields("admin"),
      {
        title: "The admin's own app",
        body: "With Make app for this admin ticked, pick a logo and the app takes its colour. Press this swatch to choose another.",
        ...onScreen('[title="Change colour"]'),
      },
    ],
  },
  "client-list": {
    group: "manage",
    title: "Client list",
    desc: "Edit, block and check your users",
    steps: [
      {
        title: "Your clients",
        body: "ALL lists every client below you. ACTIVE and SUSPENDED narrow the list.",
        ...onScreen('[role="radiogroup"][aria-label="Status"]'),
      },
      {
        title: "Edit a client",
        body: "This opens the account with its exchanges, brokerage, margin, limits and statements.",
        ...onScreen('[aria-label="Edit user"]', ...marked("edit-account")),
      },
      {
        title: "Suspend or activate",
        body: "Press the status to suspend a client. Press it again to activate the account.",
        ...onScreen('[title^="Status:"]'),
      },
      {
        title: "Deposit or withdraw",
        body: {
          mobile: "To change this balance, open the account and tap EDIT beside CURRENT BALANCE.",
          desktop: "Click this amount to add money to the balance or take money from it.",
        },
        ...onScreen('[title^="Click to Edit Ledger"]', "text^:Curr Balance"),
      },
      {
        title: "Block new positions",
        body: "With SQ ONLY on, the client can only close positions. Tap it again to lift the block.",
        ...onScreen('[title^="Close Only:"]'),
        only: "mobile",
      },
      {
        title: "More tools",
        body: "This menu has more tools, such as settling a balance and editing brokerage. To let a client only close positions, open the account and switch ONLY SQ on.",
        ...onScreen('[title="More Options"]'),
        only: "desktop",
      },
      {
        title: "Export the list",
        body: "Save the list as an Excel workbook here, or as a PDF with the button beside it.",
        ...onScreen('[title="Export Excel"]', "text:EXCEL", '[title="Export PDF"]'),
      },
    ],
  },
  "edit-user": {
    group: "manage",
    title: "Edit an account",
    desc: "Exchanges, brokerage, margin, limits and balance",
    steps: [
      {
        title: "The account's settings",
        body: "The EDIT tab holds everything you can set for this account, starting with its name, password and balance.",
        ...inEditor("text:EDIT"),
      },
      {
        title: "Exchanges",
        body: "Press an exchange to open or close it for this account. Green means open.",
        ...inEditor('section[aria-label="User Exchanges"]'),
      },
      {
        title: "Margin and brokerage",
        body: "Each open exchange has its own margin and commission. Press its EDIT to change them.",
        ...inEditor('section[aria-label="Exchange Settings"] li', "text:Exchange Settings"),
      },
      {
        title: "One-press switches",
        body: "This button resets the password. The switches beside it suspend the account or restrict its trading. A switch takes effect at once.",
        ...inEditor("text:RESET PASSWORD", "text:ACTIVE"),
      },
      {
        title: "Risk limits",
        body: "This row and those below it set the square-off time and the limits on prices, profit and loss. Enter a value and press SUBMIT.",
        ...inEditor('section[aria-label="User Other"] form'),
      },
      {
        title: "The other tabs",
        body: "The other tabs show this account's ledger, settlement, trades, positions and logs.",
        ...inEditor("text:LEDGER", "text:SETTLEMENT"),
      },
    ],
  },
  "all-positions": {
    group: "manage",
    title: "Positions of all clients",
    desc: "Live P&L and square off",
    steps: [
      {
        title: "Every open position",
        body: "You see your clients' open positions with their live profit or loss. Search by symbol or user, or filter by account. SQ OFF closes a position.",
      },
    ],
  },
  "all-trades": {
    group: "manage",
    title: "Trades of all clients",
    desc: "Every trade, with filters",
    steps: [
      {
        title: "Every executed trade",
        body: "You see your clients' trades with their result and commission. Search by symbol or user, or filter by dates and account.",
      },
    ],
  },
  "all-pending": {
    group: "manage",
    title: "Pending orders of all clients",
    desc: "Waiting limit and stop orders",
    steps: [
      {
        title: "Every waiting order",
        body: "You see your clients' limit and stop loss orders. Search by symbol or user, or filter by dates and account. Cancel withdraws an order that still waits.",
      },
    ],
  },
} satisfies GuideContents;
